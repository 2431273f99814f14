// Replaces a collapsed component in a copy. It has no size and ignores the pointer.
import type { VNode } from 'preact'
import { defineComponent, keys } from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { REF_COMPONENT } from '../../model-runtime/constants'

const unseen = {
  visibility: 'hidden',
  overflow: 'hidden',
  width: 0,
  minWidth: 0,
  height: 0,
  minHeight: 0,
  marginBottom: 0,
  pointerEvents: 'none',
}

export const GhostRefComp = defineComponent({
  displayName: 'GhostRefComp',
  statics: { compType: REF_COMPONENT.GHOST_REF_COMP },
  propTypes: { isCollapsed: keys.Component.isCollapsed },
  render(): VNode<any> {
    const { id, isCollapsed } = this.props
    return element('div', { id, 'data-collapsed': Boolean(isCollapsed), style: unseen })
  },
})
