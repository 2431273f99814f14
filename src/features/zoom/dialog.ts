// What all zoom dialogs share. Components of installed applications open them too, so the names of the props are
// fixed.
import type { VNode } from 'preact'
import {
  cyclicTabbingMixin,
  defineMixin,
  gesturesMixin,
  keys,
  skinBasedComp,
  timeoutsMixin,
} from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import type { DataItem, NavigationInfo } from '../../page/records'
import { letPageRest } from './pageBelow'

/** The ids of the items beside the open one. */
export interface Way {
  prev?: string | null | undefined
  next?: string | null | undefined
}
export interface DialogProps {
  getPrevAndNextStateFunc(): Way | undefined
  actualNavigateToItemFunc(id: string): void
  /** Whether another item is shown than before. */
  isDataChangedFunc(before: object, now: object): boolean
  /** Draws the open item. `free` is the space that the buttons need around it. */
  getChildCompFunc(handlers: object, free: Size): VNode | null
  closeFunction?: (() => void) | undefined
  /** Whether the dialog's content may scroll. */
  enableInnerScrolling?: boolean
}

export const dialogMixin = defineMixin({
  mixins: [skinBasedComp, gesturesMixin, cyclicTabbingMixin, timeoutsMixin],
  propTypes: {
    compData: keys.Component.compData,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    isZoomAllowed: keys.RenderFlags.isZoomAllowed,
    navigateToPage: keys.navigateToPage,
    enterFullScreenMode: keys.enterFullScreenMode,
    exitFullScreenMode: keys.exitFullScreenMode,
    isTabletDevice: keys.Device.isTabletDevice,
    siteScrollingBlocker: keys.SiteAspects.siteScrollingBlocker,
    translate: keys.Accessibility.getTranslatedAriaLabel,
  },
  given: {} as DialogProps,
  members: {} as { opener: HTMLElement | null; wakePage(): void; pageBelow(info: NavigationInfo): NavigationInfo },

  componentDidMount() {
    this.opener = document.activeElement as HTMLElement | null
    this.wakePage = letPageRest(this.refs[''])
  },
  /** The editor may forbid zooming while a dialog is open. */
  componentDidUpdate(before) {
    if (before.isZoomAllowed !== false && this.props.isZoomAllowed === false) this.setTimeout(() => this.leave(), 0)
  },
  componentWillUnmount() {
    this.props.exitFullScreenMode()
    this.wakePage()
    this.opener?.focus?.({ preventScroll: true })
  },

  way(): Way {
    return this.props.getPrevAndNextStateFunc() ?? {}
  },
  leave() {
    const { closeFunction, navigateToPage, rootNavigationInfo } = this.props
    if (closeFunction) closeFunction()
    else if (rootNavigationInfo) navigateToPage(this.pageBelow(rootNavigationInfo))
  },
  /** The label of a button, for screen readers. */
  labelOf(name: 'close' | 'previous' | 'next'): string {
    return this.props.translate?.('AriaLabels', `MediaZoom_AriaLabel_${name}`, name) ?? name
  },
  itemLabel(): string | undefined {
    const item: DataItem | null | undefined = this.props.compData
    return item?.['title'] || item?.['alt']
  },
  dialogProps(): object {
    return { role: 'dialog', 'aria-modal': true, 'aria-label': this.itemLabel(), onKeyDown: this.preventTabbingOut }
  },
})

export const isInLink = (event?: Event): boolean => Boolean((event?.target as Element | undefined)?.closest('a[href]'))
