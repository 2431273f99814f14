// The viewer's input model: what start-up hands over, what aspects keep, and what only setters change.
import { modelParts, type ModelBase, type SettersOf } from '../../model-runtime'
import type { DataMapName } from '../../model-runtime/constants'
import type { RenderRecord } from '../../model-runtime/binding'
import type {
  CommonConfig, DataItem, NavigationInfos, ParsedUrl, PublicModel, RendererModel, ServiceTopology, StructureNode,
} from '../../page/records'
import { setters } from './setters'

export interface ViewerModel {
  /** Every component of the loaded pages, flat, by id. */
  structure: Record<string, StructureNode>
  /** The thirteen data maps of the loaded pages. */
  data: Record<DataMapName, Record<string, DataItem>>
  /** Component classes by type. */
  compClasses: Record<string, RenderRecord['type']>
  rendererModel: RendererModel
  /** The published site's record; in preview the editor's equivalent. */
  viewerModel: PublicModel
  serviceTopology: ServiceTopology
  commonConfig: CommonConfig
  navigationInfos: NavigationInfos
  currentUrl: ParsedUrl
  isMobileView: boolean
  rootCompIds: string[]
  rootStyleIds: string[]
  rootId: string
  loadedFonts: Record<string, boolean>
  currentLanguage: string
  /** The states of the aspects, by name, and whatever else start-up adds. */
  [name: string]: any
}

export type ViewerSetters = SettersOf<ViewerModel, typeof setters>
/** What effects and callbacks are given: they read values, call setters and the function library. */
export type ViewerSite = ModelBase<ViewerModel> & ViewerSetters

export const { input, items, callback, callbacks } = modelParts<ViewerModel, typeof setters>()

export const structureNodes = items('structure')
export const rendererModel = input('rendererModel')
export const viewerModel = input('viewerModel')
export const serviceTopology = input('serviceTopology')
export const isMobileView = input('isMobileView')
export const navigationInfos = input('navigationInfos')
export const currentUrl = input('currentUrl')
