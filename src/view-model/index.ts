// The view model: from page documents and state to one render tree. Other rooms read its values through an instance.
//
//   input -> data -> site -> structure -> styles, props -> tree
//
// Each is a folder of topics, and imports from those before it. What few pages need comes late, in parts of its own: see
// `lateParts.ts`.
import { createModel, effectsOf, value, type BatchingStrategy, type FunctionLibrary, type ModelInstance, type RenderModel } from '../model-runtime'
import { data, mergedData, nonTranslatedData, runtime, translatedData, wholeOf } from './data/data'
import { notices } from './hostNotices'
import { input, type ViewerModel } from './input/inputModel'
import { setters } from './input/setters'
import { fromPart, loadPart } from './lateParts'
import { partLoads } from './partsWanted'
import { compProps } from './props'
import * as requirements from './requirements'
import {
  actionBehaviorsAllEvents, actionBehaviorsForComponent, actionsForComponentWithRuntime, combinedActionBehaviorsForComponent,
  combinedBehaviorsForComponentAction, runtimeActionBehaviorsForComponent,
} from './structure/behaviors'
import { compClasses } from './structure/classes'
import { activeModes } from './structure/modes'
import {
  compsToExcludeFromRMI, structureWithoutRefs, structureWithRefs, templateChildrenToInflatedRefIds,
} from './structure/pageStructure'
import { repeatersData } from './structure/repeaters'
import {
  aspectsStructures, displayedStructureWithOverrides, originalStructure, renderedStructure, rootCompIds, rootStyleIds, structure,
} from './structure/structure'
import * as translations from './structure/translations'
import * as fonts from './styles/fonts'
import * as shapes from './styles/shapes'
import * as tree from './tree'

const { content, render } = tree
const { dataRequirementCheckers, dataRequirementsState } = requirements

const [untranslated, translated, unresolved] = [nonTranslatedData, translatedData, mergedData].map(wholeOf)

/** What others read by name on the instance. */
export const published = {
  actionBehaviorsAllEvents,
  actionBehaviorsForComponent,
  actionsForComponentWithRuntime,
  activeModes,
  activeVariants: input('activeVariants'),
  aspectsStructures,
  bodyClasses: input('FullScreenAspect/bodyClasses'),
  combinedActionBehaviorsForComponent,
  combinedBehaviorsForComponentAction,
  compClasses,
  compProps,
  compsToExcludeFromRMI,
  content,
  contextsMap: input('platformModel/contextsMap'),
  contextsResetMap: input('platformModel/contextsResetMap'),
  data: wholeOf(data),
  dataRequirementCheckers,
  dataRequirementsState,
  displayedStructureWithOverrides,
  fontRulersContainer: fonts.fontRulersContainer,
  full: value($ => ({
    nonTranslatedData: $(untranslated!), data: $(translated!), structureWithoutRefs: $(structureWithoutRefs), structure: $(structureWithRefs),
  })),
  fullWithReffered: value($ => ({ data: $(unresolved!) })),
  htmlClasses: input('FullScreenAspect/htmlClasses'),
  meshResults: input('meshResults'),
  originalStructure,
  render,
  renderedStructure,
  repeatersData,
  resetRuntimeOverrides: fromPart('siteCode', part => part.resetRuntimeOverrides),
  rootCompIds,
  rootId: input('rootId'),
  rootStyleIds,
  runtime,
  runtimeActionBehaviorsForComponent,
  /** Comes with a part of its own, like `warmupData` below. */
  seo: fromPart('seo', part => part.seo),
  structure,
  templateChildrenToInflatedRefIds,
  templatesRefs: input('templatesRefs'),
  updateRuntime: fromPart('siteCode', part => part.updateRuntime),
  updateUploadedFonts: fonts.recordUploadedFonts,
  uploadedFontsStyleNode: fonts.uploadedFontsStyleNode,
  viewModeSwitchCount: input('viewModeSwitchCount/count'),
  /** It comes with a part of its own: `$call('loadPart', 'warmup')` brings it. */
  warmupData: fromPart('warmup', part => part.warmupData),
}

const renderModel: RenderModel = { render, content, isReady: dataRequirementsState }

/** What others may call by name. */
const ownLibrary = { handleFetchedSvg: shapes.handleFetchedSvg, loadPart } as FunctionLibrary
const effects = effectsOf(notices, partLoads, fonts, requirements, shapes, translations, tree)

export type FeskInstance = ModelInstance<ViewerModel, typeof setters, typeof published> & { readonly renderModel: RenderModel }

export function feskModelFactory(
  model: ViewerModel, library: FunctionLibrary, strategy?: BatchingStrategy, onError?: (error: unknown, where: string) => void,
): FeskInstance {
  const instance = createModel({ model, setters, published, effects, library: { ...ownLibrary, ...library }, strategy, ...(onError && { onError }) })
  return Object.assign(instance, { renderModel })
}
