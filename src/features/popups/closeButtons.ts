// The buttons that close their popup.
import { createElement, type VNode } from 'preact'
import { SiteButton } from '../../components/basic/SiteButton'
import { defineComponent, keyboardInteractions, keys, skinBasedComp } from '../../componentsCore'
import { color, el, size, skin } from '../../componentsCore/skin-utils/format'

export const PopupCloseTextButton = defineComponent({
  displayName: 'PopupCloseTextButton',
  statics: { compType: 'wysiwyg.viewer.components.PopupCloseTextButton' },
  mixins: [SiteButton],
  propTypes: { onClick: keys.popupPage.close },
})

/** For icon buttons, the skin's name is that of a drawing. This skin has the parameters for its colours and line. */
const CLOSE_ICON_SKIN = 'popups.closeIcon'
export const closeIconSkins = {
  [CLOSE_ICON_SKIN]: skin({
    parts: [el('div#inlineContent')],
    params: { fillcolor: color('#242323'), stroke: color('transparent'), strokewidth: size('0') },
    css: {
      '%': 'cursor:pointer;color:[fillcolor];fill:[fillcolor];stroke:[stroke];stroke-width:[strokewidth];',
      '%inlineContent,% svg': 'display:block;width:100%;height:100%;',
      '% svg *': 'vector-effect:non-scaling-stroke;',
    },
  }),
}

const cross = (): VNode<any> =>
  createElement(
    'svg',
    { viewBox: '0 0 24 24', 'aria-hidden': true } as object,
    createElement('path', {
      d: 'M4 4 20 20M20 4 4 20',
      stroke: 'currentColor',
      'stroke-width': 2,
      'stroke-linecap': 'round',
    } as object),
  )

export const PopupCloseIconButton = defineComponent({
  displayName: 'PopupCloseIconButton',
  statics: { compType: 'wysiwyg.viewer.components.PopupCloseIconButton' },
  mixins: [skinBasedComp],
  propTypes: { closePopupPage: keys.popupPage.close, shape: keys.VectorImage.legacySvgString },
  getDefaultSkinName: () => CLOSE_ICON_SKIN,
  getSkinProperties() {
    const { compData, closePopupPage, shape, skin } = this.props
    return {
      '': {
        role: 'button',
        tabIndex: 0,
        'aria-label': compData?.alt || 'Close',
        onClick: closePopupPage,
        onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
        ...(shape && { 'data-svg-id': skin }),
      },
      inlineContent: shape ? { dangerouslySetInnerHTML: { __html: shape } } : { children: cross() },
    }
  },
})
