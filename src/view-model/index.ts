// The view model: from page documents and state to one render tree. Other rooms read its values through an instance.
import { createModel, effectsOf, value, type BatchingStrategy, type FunctionLibrary, type ModelInstance, type RenderModel } from '../model-runtime'
import { compClasses } from './classes'
import { data, wholeOf } from './data'
import { input, type ViewerModel } from './inputModel'
import * as fonts from './fonts'
import { compProps } from './props'
import { dataRequirementsState } from './requirements'
import { setters } from './setters'
import * as structures from './structure'
import { content, render } from './tree'

const { aspectsStructures, originalStructure, renderedStructure, rootCompIds, rootStyleIds, structure } = structures

/** What others read by name on the instance. */
export const published = {
  aspectsStructures,
  compClasses,
  compProps,
  content,
  data: wholeOf(data),
  dataRequirementsState,
  initMethodsData: value((): Record<string, unknown> => ({})),
  meshResults: input('meshResults'),
  originalStructure,
  render,
  renderedStructure,
  rootCompIds,
  rootStyleIds,
  structure,
}

const renderModel: RenderModel = { render, content, isReady: dataRequirementsState }

export type FeskInstance = ModelInstance<ViewerModel, typeof setters, typeof published> & { readonly renderModel: RenderModel }

export function feskModelFactory(model: ViewerModel, library: FunctionLibrary, strategy?: BatchingStrategy, onError?: (error: unknown, where: string) => void): FeskInstance {
  const instance = createModel({ model, setters, published, effects: effectsOf(structures, fonts), library, strategy, ...(onError && { onError }) })
  return Object.assign(instance, { renderModel })
}
