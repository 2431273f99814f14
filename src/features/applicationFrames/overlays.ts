// What covers a frame while its application loads, and when it doesn't answer.
import { defineComponent, keyboardInteractions, keys, required, skinBasedComp } from '../../componentsCore'
import { FRAMES } from '../../view-model/structure/componentTypes'

/**
 * While this shows there is nothing to press or pass in: it takes no compData and has the same
 * properties at each render.
 */
export const TPAPreloaderOverlay = defineComponent({
  displayName: 'TPAPreloaderOverlay',
  statics: { compType: `${FRAMES}.TPAPreloaderOverlay` },
  mixins: [skinBasedComp],
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPAPreloaderSkin',
  getSkinProperties: () => ({ '': {}, preloader: { className: 'circle-preloader' } }),
})

export const TPAUnavailableMessageOverlay = defineComponent({
  displayName: 'TPAUnavailableMessageOverlay',
  statics: { compType: `${FRAMES}.TPAUnavailableMessageOverlay` },
  mixins: [skinBasedComp],
  propTypes: { compData: required(keys.Component.compData) },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPAUnavailableMessageOverlaySkin',
  // `reload` is both the label and the switch of the button. With the text "Try again" the button
  // gets that label, its role and both handlers; with an empty or missing one it gets 'remove'
  // instead of properties. The dismiss button doesn't depend on it, and both functions belong to
  // whoever made compData.
  getSkinProperties() {
    const { text, reload, reloadFunc, hideOverlayFunc } = this.props.compData
    return {
      '': { role: 'status' },
      text: { children: text },
      reloadButton: reload
        ? {
            children: reload,
            role: 'button',
            tabIndex: 0,
            onClick: reloadFunc,
            onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
          }
        : 'remove',
      dismissButton: { onClick: hideOverlayFunc },
    }
  },
})
