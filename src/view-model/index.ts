// The view model: it turns page documents and state into one render tree. Other folders read its values through an
// instance.
//
//   input -> data -> site -> structure -> styles, props -> tree
//
// Each of these is a folder, and imports only from those before it. Code that few pages need is loaded later, in parts:
// see `joints.ts`.
import {
  type BatchingStrategy,
  createModel,
  type Effect,
  type Feature,
  type Features,
  type FunctionLibrary,
  type RenderModel,
  type Source,
  settersOf,
  value,
} from '../model-runtime'
import { data, mergedData, nonTranslatedData, runtime, translatedData, wholeOf } from './data/data'
import { notices } from './hostNotices'
import { input, type ViewerSite } from './input/inputModel'
import { setters } from './input/setters'
import { fromPart, load, partLoads, partsAtStart } from './joints'
import * as missing from './missing'
import { compProps } from './props'
import * as requirements from './requirements'
import { primaryPageId } from './site/site'
import {
  actionBehaviorsAllEvents,
  actionBehaviorsForComponent,
  actionsForComponentWithRuntime,
  combinedActionBehaviorsForComponent,
  combinedBehaviorsForComponentAction,
  runtimeActionBehaviorsForComponent,
} from './structure/behaviors'
import { compClasses } from './structure/classes'
import { activeModes } from './structure/modes'
import {
  compsToExcludeFromRMI,
  leftPages,
  structureWithoutRefs,
  structureWithRefs,
  templateChildrenToInflatedRefIds,
} from './structure/pageStructure'
import { repeatersData } from './structure/repeaters'
import {
  aspectsStructures,
  displayedStructureWithOverrides,
  originalStructure,
  renderedStructure,
  rootCompIds,
  rootStyleIds,
  structure,
} from './structure/structure'
import * as translations from './structure/translations'
import * as fonts from './styles/fonts'
import * as shapes from './styles/shapes'
import * as tree from './tree'

const [untranslated, translated, unresolved] = [nonTranslatedData, translatedData, mergedData].map(wholeOf)

/** Values that other code reads by name from the instance. */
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
  content: tree.content,
  contextsMap: input('platformModel/contextsMap'),
  contextsResetMap: input('platformModel/contextsResetMap'),
  data: wholeOf(data),
  dataRequirementCheckers: requirements.dataRequirementCheckers,
  dataRequirementsState: requirements.dataRequirementsState,
  displayedStructureWithOverrides,
  fontRulersContainer: fonts.fontRulersContainer,
  full: value($ => ({
    nonTranslatedData: $(untranslated!),
    data: $(translated!),
    structureWithoutRefs: $(structureWithoutRefs),
    structure: $(structureWithRefs),
  })),
  fullWithReffered: value($ => ({ data: $(unresolved!) })),
  htmlClasses: input('FullScreenAspect/htmlClasses'),
  meshResults: input('meshResults'),
  originalStructure,
  render: tree.render,
  renderedStructure,
  repeatersData,
  resetRuntimeOverrides: fromPart(part => part.resetRuntimeOverrides),
  rootCompIds,
  rootId: input('rootId'),
  rootStyleIds,
  runtime,
  runtimeActionBehaviorsForComponent,
  /** Undefined until its late part is loaded, like `warmupData` below. */
  seo: fromPart(part => part.seo),
  structure,
  templateChildrenToInflatedRefIds,
  templatesRefs: input('templatesRefs'),
  updateRuntime: fromPart(part => part.updateRuntime),
  updateUploadedFonts: fonts.recordUploadedFonts,
  uploadedFontsStyleNode: fonts.uploadedFontsStyleNode,
  viewModeSwitchCount: input('viewModeSwitchCount/count'),
  /** Undefined until `$load(warmup)` has loaded its part. */
  warmupData: fromPart(part => part.warmupData),
}

const renderModel: RenderModel = {
  render: tree.render,
  content: tree.content,
  isReady: requirements.dataRequirementsState,
  leftPages,
  pageId: primaryPageId,
}

/** Functions of the view model that other code calls by name. */
export const ownLibrary = { handleFetchedSvg: shapes.handleFetchedSvg }
// Were these modules themselves in a list, the bundler would keep all of their exports, with their names.
const effects: readonly Effect<unknown>[] = [
  ...fonts.effects,
  ...missing.effects,
  ...requirements.effects,
  ...shapes.effects,
  ...translations.effects,
  ...tree.effects,
]

type PublishedValues = {
  readonly [N in keyof typeof published]: (typeof published)[N] extends Source<infer T> ? T : never
}
declare global {
  interface Window {
    /** For the console and for external packages. */
    feskInstance: FeskInstance
  }
}
export interface FeskInstance extends ViewerSite, PublishedValues {
  readonly renderModel: RenderModel
}

interface FactoryOptions {
  model: Record<string, unknown>
  features: Features
  library: FunctionLibrary
  strategy?: BatchingStrategy | undefined
  /** Called with every error that a value, an effect or a listener throws. */
  onError?: ((error: unknown, where: string) => void) | undefined
  /** Starts the effects for which the host doesn't wait. By default they start at once. */
  later?: (start: () => void) => void
}
export function feskModelFactory(options: FactoryOptions): FeskInstance {
  const { model, features, library, strategy, onError, later = start => start() } = options
  const parts = partsAtStart(features)
  Object.assign(model, { features, parts })
  const instance = createModel({
    model,
    setters: { ...setters, ...settersOf(features) },
    published,
    effects: [...notices, ...partLoads(features)],
    library: { ...ownLibrary, ...library } as FunctionLibrary,
    strategy,
    ...(onError && { onError }),
  })
  const own = Object.values(parts).flatMap(part => part.effects ?? [])
  later(() => instance.$startEffects([...effects, ...own]))
  const site = Object.assign(instance, { renderModel }) as unknown as FeskInstance
  return Object.assign(site, { $load: (feature: Feature) => load(site, feature) })
}
