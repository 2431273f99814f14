// The parts of the model runtime that the host uses. The host is the first code on the page, so it must not import the
// rendering.

export { type DataMapName, dataMapNames } from '../model-runtime/constants'
export * from '../model-runtime/define'
export { dictionary, isAlike, mergeDeep } from '../model-runtime/dictionary'
export { modelParts } from '../model-runtime/inputs'
export type { BatchingStrategy, FunctionLibrary, ModelBase, ModelInstance } from '../model-runtime/model'
export { createModel } from '../model-runtime/model'
export { type SettersOf, set } from '../model-runtime/setters'
