// A strip with columns in front of one background. The columns are side by side, and on phones below each other.
import { cloneElement, type VNode } from 'preact'
import { defineComponent, inlineContentMixin, keys, skinBasedComp } from '../../componentsCore'
import { fillLayersMixin } from '../background/fillLayers'
import { a11yProps } from './a11y'
import { sideBySide, stacked, stackHeight } from './columns'

type Placing = Partial<Record<'root' | 'background' | 'inlineContent', object>>

export const StripColumnsContainer = defineComponent({
  displayName: 'StripColumnsContainer',
  statics: { compType: 'wysiwyg.viewer.components.StripColumnsContainer', compSpecificIsDomOnlyOverride: () => false },
  mixins: [fillLayersMixin, skinBasedComp, inlineContentMixin],
  propTypes: {
    siteWidth: keys.siteWidth,
    isMobileView: keys.isMobileView,
    childrenData: keys.ColumnsContainer.childrenData,
    compProp: keys.Component.compProp,
    style: keys.Component.style,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.stripContainer.DefaultStripContainer',
  isScreenWidth(): boolean {
    return Boolean(this.props.compProp?.fullWidth)
  },

  getSkinProperties() {
    const { compData, compProp, childrenData, siteWidth, isMobileView, isMeshLayoutMechanism } = this.props
    const columns = Object.values(childrenData ?? {})
    const strip = { columns, spaces: compProp ?? {}, siteWidth, isMesh: Boolean(isMeshLayoutMechanism) }
    const places = isMobileView ? stacked(strip) : sideBySide(strip)
    const children = [this.props.children ?? []]
      .flat()
      .map((column: VNode<any>) => cloneElement(column, places[column.props.id]))
    const { root, background, inlineContent }: Placing = isMobileView ? this.onPhones() : this.onDesktops()
    return {
      '': { tagName: 'section', ...a11yProps(compData?.a11y), ...root },
      background: { ...background, children: this.createFillLayers() },
      inlineContent: { ...inlineContent, children },
    }
  },

  /** The height of the strip. Its columns decide it, but an empty strip has its designed height. */
  ownHeight(height: string | number = 'auto'): object {
    const { childrenData = {}, style } = this.props
    return { height: Object.keys(childrenData).length ? height : style?.height }
  },

  onDesktops(): Placing {
    const { compProp, siteWidth, isMeshLayoutMechanism: isMesh } = this.props
    const { fullWidth, siteMargin = 0, frameMargin = 0 } = compProp ?? {}
    const within = (margin: number, minWidth: number) => ({
      style: { position: 'relative', width: `calc(100% - ${2 * margin}px)`, minWidth },
    })
    return {
      root: {
        'data-responsive': 'true',
        style: {
          left: 0,
          width: fullWidth ? '100%' : siteWidth,
          minWidth: siteWidth - 2 * siteMargin,
          ...(isMesh && this.ownHeight()),
        },
      },
      background: within(siteMargin, siteWidth),
      inlineContent: within(siteMargin + frameMargin, siteWidth - 2 * frameMargin),
    }
  },

  onPhones(): Placing {
    const { compProp, childrenData, isMeshLayoutMechanism: isMesh } = this.props
    if (!isMesh) {
      return { root: { style: this.ownHeight(stackHeight(Object.values(childrenData ?? {}), compProp ?? {})) } }
    }
    return {
      root: { 'data-mobile-responsive': 'true', style: this.ownHeight() },
      inlineContent: { style: { position: 'relative', padding: `${compProp?.rowMargin ?? 0}px 0` } },
    }
  },
})
