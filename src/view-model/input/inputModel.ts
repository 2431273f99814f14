// The type of the viewer's input model: the records that the viewer gets at the start, and the states of all features.
// Only setters change it. Features and values read it with the functions at the end of this file.
import type { BsiInstanceWrapper } from '../../features/reports/host'
import type * as features from '../../fesk-main/features'
import type { Device } from '../../helpers/visitor/device'
import type { RequestModel } from '../../host-model/state'
import type { MeshResults } from '../../layout/mesh/meshResults'
import {
  type Features as AnyFeatures,
  type DataMapName,
  type Feature,
  type ModelBase,
  modelParts,
  type SettersOf,
} from '../../model-runtime'
import type { RenderRecord } from '../../model-runtime/binding/binding'
import type { Setter } from '../../model-runtime/kernel/setters'
import type { QuvBiSession } from '../../page/globals'
import type {
  ClientSpecMap,
  CommonConfig,
  DataItem,
  NavigationInfos,
  ParsedUrl,
  PublicModel,
  RendererModel,
  ServiceTopology,
  SiteTags,
  StructureNode,
} from '../../page/records'
import type { Part } from '../joints'
import type { Library } from './library'
import type { setters } from './setters'

type Items = Record<string, DataItem>
type DataMaps = Record<DataMapName, Items>
/** The data items and behaviors that site code has changed, and the component states that it can read. */
export interface RuntimeStore {
  data: DataMaps
  state: Record<string, object>
  behaviors?: unknown[]
}

/** A container's grid as the server sends it. Older page documents hold its CSS as one text. */
interface ServerGrid extends Partial<Omit<MeshResults, 'css'>> {
  css?: string | Record<string, string>
}

export interface CoreModel extends SiteTags {
  /** Every component of the loaded pages, flat, by id. */
  structure: Record<string, StructureNode>
  /** The thirteen data maps of the loaded pages. */
  data: DataMaps
  /** By language. */
  translations: Record<string, { data: { document_data: Items } }>
  /** The server's grids, by container. */
  meshResults: Record<string, ServerGrid>
  /** Component classes by type. */
  compClasses: Record<string, RenderRecord['type']>
  rendererModel: RendererModel
  /** The table of applications as it was at the start. */
  initialClientSpecMap: ClientSpecMap
  /** The published site's record; in preview the editor's equivalent. */
  viewerModel: PublicModel
  /** Absent in preview. */
  publicModel: PublicModel | undefined
  documentServicesModel: object | undefined
  serviceTopology: ServiceTopology
  commonConfig: CommonConfig
  requestModel: RequestModel & { language?: string }
  quvBiSession: QuvBiSession | undefined
  /** The manager of the visitor's session, or null without consent. */
  bsiInstanceWrapper: BsiInstanceWrapper | null
  ssrModel: {
    isInSSR?: boolean
    isClientAfterSSR?: boolean
    isFirstRenderAfterSSR?: boolean
    isWarmupDone?: boolean
    /** The visitor has gone back or forward from the page that the server rendered. */
    isPageLeft?: boolean
  }
  navigationInfos: NavigationInfos
  currentUrl: ParsedUrl
  currentLanguage: string

  isMobileView: boolean
  formFactor: string
  isDS: boolean
  isQA: boolean
  /** Flags of the page or host. They win over all others. */
  renderFlags: Record<string, unknown>
  feskBase: string
  dorvoBase: string
  getWindowObject: () => Window | undefined
  device: Device
  reportBeatEvent: (beatNumber: number, eventName: string, details?: object) => void

  rootCompIds: string[]
  rootStyleIds: string[]
  rootId: string
  afterFirstClientRender: boolean
  viewModeSwitchCount: { count: number }
  loadedFonts: Record<string, boolean>
  uploadedFonts: Record<string, string>
  activeModes: Record<string, boolean>
  activeVariants: Record<string, unknown>
  /** The id of the template that each reference shows. */
  templatesRefs: Record<string, string>

  /** Changes that site code and components have asked for and that aren't made yet, by data map and component. */
  runtimeEvents: { data: Record<string, Record<string, object[]>> & { handleBehavior?: object[] } }
  runtime: RuntimeStore
  ssrRuntime: RuntimeStore | undefined
  runtimeDataResolvers: readonly ((compId: string, item: Record<string, any>) => Record<string, any>)[]
  platformModel: PlatformModel

  /** All features. This record never changes. */
  features: AnyFeatures
  /**
   * The loaded parts with which features extend the view model. A part that failed to load is null.
   */
  parts: Record<string, Part | null>
  /** Requirements that the page no longer waits for. */
  settledRequirements: Record<string, boolean>
}
interface PlatformModel {
  contextsMap: Record<string, unknown>
  contextsResetMap: Record<string, boolean>
  currentContexts?: Record<string, string>
  quvCodeAppApi?: Record<string, object>
  hasPlatform?: boolean
  isWidgetReady?: boolean
  /** Whether the server has drawn the page, so that it needn't wait for its code. */
  isDrawn?: boolean
  shouldResetMasterPageContext?: boolean
}

type Features = typeof features
type Name = keyof Features & string
type States = { [N in Name]: Features[N] extends { state: infer S extends object } ? S : unknown }
type AllStates = CoreModel & States
/**
 * `ViewerModel`, `ViewerSetters` and `ViewerSite` are interfaces, because TypeScript works those out later than type
 * aliases. Features use them while their own types are still being worked out.
 */
interface ViewerModel extends AllStates {}

type AllOf<U> = (U extends unknown ? (one: U) => void : never) extends (all: infer I) => void ? I : never
type Below<N extends string, S> =
  S extends Setter<infer K, infer P>
    ? Setter<K, P extends '' ? N : `${N}/${P}`>
    : S extends string
      ? Setter<'set', `${N}/${S}`>
      : never
type SettersIn<N extends Name> = Features[N] extends { setters: infer T }
  ? SettersOf<ViewerModel, { [K in keyof T]: Below<N, T[K]> }>
  : {}
type FeatureSetters = AllOf<{ [N in Name]: SettersIn<N> }[Name]>
export type FeatureLibrary = AllOf<{ [N in Name]: Features[N] extends { functions: infer F } ? F : {} }[Name]>

type AllSetters = SettersOf<ViewerModel, typeof setters> & FeatureSetters
export interface ViewerSetters extends AllSetters {}
/**
 * The instance as effects, callbacks and features see it: with values to read, setters, and functions to call by name.
 */
export interface ViewerSite extends ModelBase<ViewerModel, Library>, ViewerSetters {
  /** Loads the late part of a feature before the page wants it. */
  readonly $load: (feature: Feature) => Promise<void>
}

export const { input, items, kept, callback, callbacks, effect } = modelParts<ViewerModel, ViewerSite>()

export const structureNodes = items('structure')
export const rendererModel = input('rendererModel')
export const viewerModel = input('viewerModel')
export const serviceTopology = input('serviceTopology')
export const isMobileView = input('isMobileView')
export const navigationInfos = input('navigationInfos')
export const currentUrl = input('currentUrl')
