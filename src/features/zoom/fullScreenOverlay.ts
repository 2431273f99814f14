// Lays a component over the whole page, which stands still behind it.
import { createElement, type VNode } from 'preact'
import { componentClass, defineComponent, type SkinProperties } from '../../componentsCore'

interface OverlayProps {
  siteWidth: number
  siteScrollingBlocker: { setSiteScrollingBlocked(blocker: object, isBlocked: boolean): void }
  forceBackground(color: string): void
  disableForcedBackground(): void
  isMobileDevice?: boolean
  overlayBackgroundOpacity?: string
}
const Overlay = defineComponent({
  displayName: 'FullScreenOverlay',
  given: {} as OverlayProps,
  color(): string {
    return `rgba(0, 0, 0, ${this.props.overlayBackgroundOpacity ?? 1})`
  },
  componentDidMount() {
    const { isMobileDevice, siteScrollingBlocker, forceBackground } = this.props
    siteScrollingBlocker.setSiteScrollingBlocked(this, true)
    if (isMobileDevice) forceBackground(this.color())
  },
  componentWillUnmount() {
    const { isMobileDevice, siteScrollingBlocker, disableForcedBackground } = this.props
    siteScrollingBlocker.setSiteScrollingBlocked(this, false)
    if (isMobileDevice) disableForcedBackground()
  },
  render(): VNode {
    const { siteWidth, children } = this.props
    const style = { width: siteWidth, background: this.color() }
    const content = createElement('div', { class: 'fullScreenOverlayContent', style }, children)
    return createElement('div', null, createElement('div', { class: 'fullScreenOverlay' }, content))
  },
})

/** Lays the content of a component's root over the whole page. */
export const fullScreenOverlay = {
  createOverlay: (parts: SkinProperties, props: OverlayProps): SkinProperties => ({
    ...parts,
    '': { ...parts[''], wrap: [componentClass(Overlay), props] },
  }),
}
