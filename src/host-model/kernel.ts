// The parts of the model runtime that the host uses. The host is the first code on the page, so it must not import the
// rendering.
export { type DataMapName, dataMapNames } from '../model-runtime/constants'
export * from '../model-runtime/kernel/define'
export { dictionary, isAlike, mergeDeep } from '../model-runtime/kernel/dictionary'
export { modelParts } from '../model-runtime/kernel/inputs'
export type { BatchingStrategy, FunctionLibrary, ModelBase, ModelInstance } from '../model-runtime/kernel/model'
export { createModel } from '../model-runtime/kernel/model'
export { type SettersOf, set } from '../model-runtime/kernel/setters'
