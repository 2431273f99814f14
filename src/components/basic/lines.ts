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

/** Looks that some browsers draw completely only if the line is turned in space. */
const turnedInSpace = ['wysiwyg.viewer.skins.line.ZigzagLineFlipSkin', 'wysiwyg.viewer.skins.line.ZigzagLineSkin']

export const FiveGridLine = defineComponent({
  displayName: 'FiveGridLine',
  statics: { compType: 'wysiwyg.viewer.components.FiveGridLine' },
  mixins: [skinBasedComp],
  propTypes: { theme: keys.Component.theme },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.FiveGridLineSkin',
  getSkinProperties() {
    const { theme, compProp, skin, style } = this.props
    const width = theme?.style?.properties?.lnw
    const turn = turnedInSpace.includes(skin ?? '') && String(style?.transform ?? '')
    return {
      '': {
        ...(width && { 'data-border-width': width }),
        style: {
          // A rotated line turns around its own middle, and not around that of its box.
          transformOrigin: `center ${width ? `${Number.parseFloat(width) / 2}px` : 'center'}`,
          ...(turn && { transform: turn.replace('rotate(', 'rotate3d(0, 0, 1, ') }),
          // From one edge of the window to the other
          ...(compProp?.fullScreenModeOn && { left: 0, width: '100%', marginLeft: 0 }),
        },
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
