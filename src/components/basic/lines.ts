// Small components without content: anchors and decorative lines.
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { focusable } from '../containers/a11y'

/** Marks a place to which links and menus scroll. */
export const Anchor = defineComponent({
  displayName: 'Anchor',
  statics: { compType: 'wysiwyg.common.components.anchor.viewer.Anchor' },
  mixins: [skinBasedComp],
  getDefaultSkinName: () => 'AutoWidthAnchorSkin',
  getSkinProperties() {
    return { '': { ...focusable, role: 'region', 'aria-label': this.props.compData?.name, addChildren: '\u00a0' } }
  },
})

const turnedInSpace = ['wysiwyg.viewer.skins.line.ZigzagLineFlipSkin', 'wysiwyg.viewer.skins.line.ZigzagLineSkin']

export const FiveGridLine = defineComponent({
  displayName: 'FiveGridLine',
  statics: { compType: 'wysiwyg.viewer.components.FiveGridLine' },
  mixins: [skinBasedComp],
  propTypes: { theme: keys.Component.theme },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.FiveGridLineSkin',
  getSkinProperties() {
    const { theme, compProp, skin } = this.props
    const width = theme?.style?.properties?.lnw
    return {
      '': {
        ...(width && { 'data-border-width': width }),
        // A rotated line turns around its own middle, and not around that of its box.
        style: { transformOrigin: `center ${width ? `${Number.parseFloat(width) / 2}px` : 'center'}` },
        ...(compProp?.fullScreenModeOn && { 'data-legacy-full-screen': true }),
        ...(turnedInSpace.includes(skin ?? '') && { 'data-force-3d': true }),
      },
    }
  },
})

export const VerticalLine = defineComponent({
  displayName: 'VerticalLine',
  statics: { compType: 'wysiwyg.viewer.components.VerticalLine' },
  mixins: [skinBasedComp],
  propTypes: { isResponsive: keys.RendererModel.isResponsive },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.VerticalLineSkin',
  getSkinProperties() {
    return { '': { 'data-is-responsive': Boolean(this.props.isResponsive) } }
  },
})
