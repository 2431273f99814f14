// What other folders use of the model runtime: values, model instances, features and the binding to the page.
export { createBaseLibrary } from './baseLibrary'
export type { RenderModel, RenderRecord } from './binding/binding'
export { componentElement, createFeskSiteElement, IsolatedRenderer, Renderer } from './binding/binding'
export { contentOf, isStandIn, Latecomer, WithoutClass } from './binding/latecomer'
export { renderClientSide } from './binding/renderClientSide'
export {
  ComponentStyleNode,
  StylesContainer,
  scopeCss,
  styleElement,
  UploadedFontsStyleNode,
} from './binding/styleNode'
export * from './constants'
export type { EventsManager } from './events'
export { createEventsManager } from './events'
export type {
  ErrorContext,
  Feature,
  FeatureContext,
  FeatureFunctions,
  Features,
  SetterPaths,
  ViewerLogger,
} from './features'
export { buildDefaultModel, buildFuncLib, buildInstance, settersOf } from './features'
export * from './kernel/define'
export { copyDeep, dictionary, isAlike, isPlainRecord, mergeDeep, mergeRecords, pickItems } from './kernel/dictionary'
export { modelParts } from './kernel/inputs'
export type { BatchingStrategy, FunctionLibrary, ModelBase } from './kernel/model'
export { createModel, shareFunctions } from './kernel/model'
export type { SettersOf } from './kernel/setters'
export { assign, push, set, splice } from './kernel/setters'
export * from './runtimeIds'
