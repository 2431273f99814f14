// The records that props hold, where no other room names them. Types only.
import type { Background } from '../components/background/picture'
import type { MeshResults } from '../layout/mesh/meshResults'
import type { MeshContainer } from '../layout/mesh/structure2mesh'

export type ById<T> = Readonly<Record<string, T>>

/** What the owner bound to something that happens to a component. */
export interface Action {
  name?: string
  sourceId?: string
}
export type SwitchMode = (compId: string, rootId: string | null, modeId: string) => void
export type ChangeItem = (compId: string, fields: object) => void

export interface ScrollEvents {
  registerToScroll(component: object): void
  unregisterToScroll(component: object): void
}
/** They call `onWindowTouchStart` and the like. */
export interface TouchEvents {
  registerToWindowTouchEvent(name: string, component: object): void
  unregisterFromWindowTouchEvent(name: string, component: object): void
}
export interface AnchorEvents {
  registerToAnchorChange(component: object): void
  unregisterToAnchorChange(component: object): void
}

/** The grid of a container: as it was computed before, or the designed places from which it is made. */
export interface MeshParams extends MeshContainer, Partial<MeshResults> {
  id?: string
  adjustingComp?: string | null
}

/** A column as it was designed. `alignment` is 0 where its content keeps to the left, 100 at the right. */
export interface ColumnData {
  id: string
  width: number
  height: number
  alignment: number
}

/** What lies behind the content of popups and media containers. */
export interface FillDesign {
  background?: Background
}
export interface SiteBackgroundData extends FillDesign {
  mediaSizing: string
}
