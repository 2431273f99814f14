// What other folders use of the model runtime: values, model instances, features and the binding to the page.

export { createBaseLibrary } from './baseLibrary'
export type { RenderModel, RenderRecord, Site } from './binding'
export { componentElement, IsolatedRenderer, Renderer } from './binding'
export * from './constants'
export * from './define'
export { copyDeep, dictionary, isAlike, isPlainRecord, mergeDeep, mergeRecords, pickItems } from './dictionary'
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
export { modelParts } from './inputs'
export { Latecomer } from './latecomer'
export type { AnyModel, BatchingStrategy, FunctionLibrary, ModelBase, ModelInstance, Published } from './model'
export { createModel, shareFunctions } from './model'
export type { RenderedSite } from './renderClientSide'
export { createFeskSiteElement, renderClientSide } from './renderClientSide'
export * from './runtimeIds'
export type { Setter, SettersOf, SetterTable, ValueAt } from './setters'
export { assign, push, set, splice } from './setters'
export { ComponentStyleNode, StylesContainer, scopeCss, styleElement, UploadedFontsStyleNode } from './styleNode'
