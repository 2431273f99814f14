// Buttons that close the popup in which they stand.
import { createElement, type VNode } from 'preact'
import { SiteButton } from '../../components/basic/SiteButton'
import { defineComponent, keyboardInteractions, keys, skinBasedComp } from '../../componentsCore'
import { getColor } from '../../helpers/look/colors'

export const PopupCloseTextButton = defineComponent({
  displayName: 'PopupCloseTextButton',
  statics: { compType: 'wysiwyg.viewer.components.PopupCloseTextButton' },
  mixins: [SiteButton],
  propTypes: { onClick: keys.popupPage.close },
})

const cross = (): VNode<any> =>
  createElement(
    'svg', { viewBox: '0 0 24 24', width: '100%', height: '100%', 'aria-hidden': true } as object,
    createElement('path', { d: 'M4 4 20 20M20 4 4 20', stroke: 'currentColor', 'stroke-width': 2, 'stroke-linecap': 'round' } as object),
  )

export const PopupCloseIconButton = defineComponent({
  displayName: 'PopupCloseIconButton',
  statics: { compType: 'wysiwyg.viewer.components.PopupCloseIconButton' },
  mixins: [skinBasedComp],
  propTypes: {
    closePopupPage: keys.popupPage.close, shape: keys.VectorImage.legacySvgString, theme: keys.Component.theme,
    colorsMap: keys.Theme.colorsMap,
  },
  // Its own skin names the shape.
  getDefaultSkinName: () => 'skins.core.InlineSkin',
  getSkinProperties() {
    const { compData, closePopupPage, shape, theme, colorsMap } = this.props
    const color = theme?.style?.properties?.fillcolor
    return {
      '': {
        role: 'button', tabIndex: 0, 'aria-label': compData?.alt || 'Close', onClick: closePopupPage,
        onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
        style: { cursor: 'pointer', ...(color && { color: getColor(colorsMap ?? [], color) }) },
      },
      inlineContent: shape ? { dangerouslySetInnerHTML: { __html: shape } } : { children: cross() },
    }
  },
})
