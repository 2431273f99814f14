// What other folders use of the model runtime: values, model instances, features and the binding to the page.
export * from './define'
export { copyDeep, dictionary, isAlike, isPlainRecord, mergeDeep, mergeRecords, pickItems } from './dictionary'
export { createModel, shareFunctions } from './model'
export type { AnyModel, BatchingStrategy, FunctionLibrary, ModelBase, ModelInstance, Published } from './model'
export { modelParts } from './inputs'
export { assign, push, set, splice } from './setters'
export type { Setter, SettersOf, SetterTable, ValueAt } from './setters'
export { IsolatedRenderer, Renderer, componentElement } from './binding'
export { Latecomer } from './latecomer'
export type { RenderModel, RenderRecord, Site } from './binding'
export { buildDefaultModel, buildFuncLib, buildInstance, settersOf } from './features'
export type {
  ErrorContext,
  Feature,
  FeatureContext,
  FeatureFunctions,
  Features,
  SetterPaths,
  ViewerLogger,
} from './features'
export { createBaseLibrary } from './baseLibrary'
export * from './runtimeIds'
export { createEventsManager } from './events'
export type { EventsManager } from './events'
export * from './constants'
export { createFeskSiteElement, renderClientSide } from './renderClientSide'
export type { RenderedSite } from './renderClientSide'
export { ComponentStyleNode, StylesContainer, UploadedFontsStyleNode, scopeCss, styleElement } from './styleNode'
