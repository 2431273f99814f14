// A box that opens over the page, and its button. While it is open, the page behind it can't be used.

import { fillLayersMixin } from '../../components/background/fillLayers'
import {
  type ComponentDefinition,
  defineComponent,
  inlineContentMixin,
  keys,
  modalLayerMixin,
  skinBasedComp,
} from '../../componentsCore'
import { layers } from '../../helpers/look/layers'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'

/** All elements outside of this one: its siblings, and those of its ancestors. */
function besides(element: Element): Element[] {
  const { parentElement } = element
  if (!parentElement || element === document.body) return []
  const siblings = [...parentElement.children].filter(
    sibling => sibling !== element && sibling.id !== ASPECT_COMPS_CONTAINER_ID,
  )
  return [...siblings, ...besides(parentElement)]
}

const popup = (name: string, skin: string): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: {
      compType: `wysiwyg.viewer.components.${name}`,
      behaviors: { open: { methodName: 'open' }, close: { methodName: 'close' }, toggle: { methodName: 'toggle' } },
    },
    mixins: [fillLayersMixin, skinBasedComp, inlineContentMixin, modalLayerMixin],
    propTypes: {
      isOpen: keys.InlinePopup.isOpen,
      currentUrlPageId: keys.Component.currentUrlPageId,
      openPopup: keys.InlinePopup.open,
      closePopup: keys.InlinePopup.close,
      window: keys.pageBehind,
      translate: keys.Accessibility.getTranslatedAriaLabel,
    },
    getDefaultSkinName: () => skin,
    getDefaultProps: () => ({ closesByBack: true }),

    /** The box is above the grid, so the grid's dimensions don't count. */
    ignoreDimensions: () => false,
    componentDidUpdate(before) {
      const { isOpen, currentUrlPageId } = this.props
      // "Back" has led to another page.
      if (isOpen && currentUrlPageId !== before.currentUrlPageId) this.close()
      if (isOpen === before.isOpen) return
      const root: HTMLElement = this.refs['']
      if (isOpen) this.openLayer(besides(root))
      else this.closeLayer()
      if (!isOpen) return
      // It begins at its top again, where its close button is.
      this.refs['container'].scrollTop = 0
      root.focus({ preventScroll: true })
    },
    componentWillUnmount() {
      this.closeLayer()
      if (this.props.isOpen) this.close()
    },
    onEscapeKey() {
      this.close()
    },
    open() {
      this.props.openPopup(this.props.id)
    },
    close() {
      this.props.closePopup()
    },
    toggle() {
      if (this.props.isOpen) this.close()
      else this.open()
    },
    /** Closes the box when a link in it is clicked, also if the link leads to the same page. */
    closeByLink({ target }: Event) {
      if ((target as Element).closest('a[href]')) this.close()
    },

    getSkinProperties() {
      const { isOpen, compData, structure, translate } = this.props
      const label = compData?.['label'] || translate('AriaLabels', `${name}_AriaLabel`, 'Menu')
      const { left, right } = structure?.layout?.docked ?? {}
      return {
        '': {
          'data-is-open': Boolean(isOpen),
          'data-side': left && !right ? 'left' : 'right',
          tabIndex: -1,
          onKeyDown: this.preventTabbingOut,
          ...(isOpen && { role: 'dialog', 'aria-modal': true, 'aria-label': label, style: { zIndex: layers.openBox } }),
        },
        overlay: { onClick: this.onEscapeKey },
        background: { children: this.createFillLayers() },
        inlineContent: { children: this.getChildrenRenderer(), onClick: this.closeByLink },
      }
    },
  })

const toggle = (name: string): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: { compType: `wysiwyg.viewer.components.${name}` },
    mixins: [skinBasedComp],
    propTypes: {
      isTargetOpen: keys.InlinePopup.isTargetOpen,
      targetId: keys.InlinePopup.targetId,
      translate: keys.Accessibility.getTranslatedAriaLabel,
    },
    getDefaultSkinName: () => 'wysiwyg.viewer.skins.menuToggle.defaultSkin',
    getSkinProperties() {
      const { children, compData, isTargetOpen, targetId, translate } = this.props
      const label = compData?.['label'] || translate('AriaLabels', `${name}_AriaLabel`, 'Menu')
      return {
        '': {
          tagName: 'button',
          type: 'button',
          'data-is-open': Boolean(isTargetOpen),
          'aria-label': label,
          'aria-haspopup': 'dialog',
          'aria-expanded': Boolean(isTargetOpen),
          'aria-controls': targetId,
        },
        ...([children ?? []].flat().length > 0 && { content: { children } }),
      }
    },
  })

export const inlinePopupComponents = [
  popup('MenuContainer', 'wysiwyg.viewer.skins.menuContainer.defaultSkin'),
  popup('InlinePopup', 'wysiwyg.viewer.skins.inlinePopup.defaultSkin'),
  toggle('MenuToggle'),
  toggle('InlinePopupToggle'),
]
