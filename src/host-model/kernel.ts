// The parts of the model runtime that the host uses. The host is the first code on the page, so it must not import the
// rendering.
export * from '../model-runtime/define'
export { dictionary, isAlike, mergeDeep } from '../model-runtime/dictionary'
export { createModel } from '../model-runtime/model'
export type { BatchingStrategy, FunctionLibrary, ModelBase, ModelInstance } from '../model-runtime/model'
export { modelParts } from '../model-runtime/inputs'
export { set, type SettersOf } from '../model-runtime/setters'
export { dataMapNames, type DataMapName } from '../model-runtime/constants'
