// From where components stand to who pushes whom.
import type { DataItem, StructureNode } from '../../page/records'
import type { Anchors } from './anchor'

export interface AnchorsRequest {
  rootId: string
  /** Of one page, with the layouts that count now. */
  nodes: Readonly<Record<string, StructureNode>>
  theme: Readonly<Record<string, DataItem>>
  isMobileView: boolean
  /** On phones the parts of the frame follow each other without a gap. */
  isTight: boolean
  flags: {
    headerPagesContainerLegacyGap?: number
    pagesContainerFooterLegacyGap?: number
    useDesktopSectionsLayout?: boolean
    pushRows?: boolean
    applyGroupingAnchors?: boolean
  }
  /** Repeaters whose items follow a template. */
  templates?: Readonly<Record<string, string>> | undefined
}
export const createAnchors = (_: AnchorsRequest): Anchors => ({})
