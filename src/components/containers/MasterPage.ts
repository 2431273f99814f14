// The frame around every page: header, pages, footer, and what the site shows everywhere.
import { createElement, type VNode } from 'preact'
import { defineComponent, inlineContentMixin, keys } from '../../componentsCore'

export const MasterPage = defineComponent({
  displayName: 'QuvMasterPage',
  statics: { compType: 'mobile.core.components.MasterPage' },
  mixins: [inlineContentMixin],
  propTypes: { style: keys.Component.style, defaultContentArea: keys.Container.defaultContentArea },
  render(): VNode<any> {
    const { id, style, defaultContentArea } = this.props
    return createElement('div', { id, style } as object, this.getChildrenRenderer({ contentArea: defaultContentArea }))
  },
})
