// Layers: for the parts of a master page with grids, for the children of pages with grids and of responsive pages, and
// for what is pinned to the window. The code comes with the first such page.
import type { VNode } from 'preact'
import type { ContentArea } from '../../componentsCore'
import type { MeshOverrides } from '../../componentsCore/inlineContent'
import type { ChildrenOptions } from '../../componentsCore/mixins/containers'
import type { ById, MeshParams } from '../../componentsCore/propValues'
import type { ComponentLayout, DataItem } from '../../page/records'
import { renderMasterPage } from './layeredMasterPage'
import { renderPageChildren } from './layeredPage'
import type { PopupAlignment } from './Page'
import { renderPinnedRoot } from './pinnedRoot'

interface Common {
  readonly id: string
  readonly children?: VNode<any>[] | null
  readonly meshParams: MeshParams | null
  readonly quvTopAdsHeight: number
  readonly isExperimentOpen: (name: string) => boolean
}
interface Holder {
  getChildrenRenderer(options?: ChildrenOptions): VNode[]
}

export interface MasterPageComponent extends Holder {
  readonly props: Common & {
    readonly childrenLayout: ById<ComponentLayout>
    readonly compData: DataItem | null
    readonly defaultContentArea: ContentArea
    readonly isCurrentPageLandingPage: boolean
    readonly isMobileView: boolean
    readonly siteWidth: number
  }
}
export interface PageComponent extends Holder {
  readonly props: Common & {
    readonly defaultContentArea: ContentArea
    readonly fixedChildrenIDs: readonly string[]
    readonly isPopupPage: boolean
    readonly isResponsive: boolean
    readonly pageComponentTypes: ById<string | null | undefined>
    readonly pinnedChildrenIDs: ById<boolean>
    readonly popupAlignment: PopupAlignment | null
  }
  getMeshOverridesParams(): MeshOverrides
}
export interface PinnedRoot {
  readonly type: string
  /** Children that stay outside the layer. */
  staysOutside?(id: string, layouts: ById<ComponentLayout>): boolean
}
export interface PinnedRootProps extends Omit<Common, 'isExperimentOpen'> {
  readonly childrenLayout: ById<ComponentLayout>
  readonly siteWidth: number
  readonly zIndex?: number
}

export interface Layers {
  ofMasterPage(master: MasterPageComponent): VNode<any>
  ofPage(page: PageComponent): unknown
  ofRoot(root: PinnedRoot, props: PinnedRootProps): unknown
}
export const layers: Layers = { ofMasterPage: renderMasterPage, ofPage: renderPageChildren, ofRoot: renderPinnedRoot }
