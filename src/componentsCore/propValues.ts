// The types of prop values that have no better place.
import type { Background } from '../components/background/picture'
import type { MeshResults } from '../layout/mesh/meshResults'
import type { MeshContainer } from '../layout/mesh/structure2mesh'

export type ById<T> = Readonly<Record<string, T>>

/** An action that the site's owner has bound to an event of a component. */
export interface Action {
  name?: string
  sourceId?: string
  pageId?: string | null
  type?: string
}
export type SwitchMode = (compId: string, rootId: string | null, modeId: string) => void
export type ChangeItem = (compId: string, fields: object) => void

export interface ScrollEvents {
  registerToScroll(component: object): void
  unregisterToScroll(component: object): void
}
export interface AnchorEvents {
  registerToAnchorChange(component: object): void
  unregisterToAnchorChange(component: object): void
}

/** The grid of a container: either a finished one, or the designed places from which it is made. */
export interface MeshParams extends MeshContainer, Partial<MeshResults> {
  id?: string
}

/** The designed size of a column. `alignment` places its content, from 0 (left) to 100 (right). */
export interface ColumnData {
  id: string
  width: number
  height: number
  alignment: number
}

/** The background of popups and media containers. */
export interface FillDesign {
  background?: Background
}
export interface SiteBackgroundData extends FillDesign {
  mediaSizing: string
}
