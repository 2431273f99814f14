// The master page: the frame around every page, with header, footer, the container of pages, and components shown on
// all pages.
import { createElement, type VNode } from 'preact'
import { defineComponent, inlineContentMixin, keys } from '../../componentsCore'

export const MasterPage = defineComponent({
  displayName: 'QuvMasterPage',
  statics: { compType: 'mobile.core.components.MasterPage' },
  mixins: [inlineContentMixin],
  propTypes: {
    style: keys.Component.style,
    defaultContentArea: keys.Container.defaultContentArea,
    compData: keys.Component.compData,
    siteWidth: keys.siteWidth,
    childrenLayout: keys.Component.childrenLayout,
    isCurrentPageLandingPage: keys.isCurrentPageLandingPage,
    quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight,
    isExperimentOpen: keys.isExperimentOpen,
    layers: keys.Layout.layers,
  },

  render(): VNode<any> {
    const { id, style, defaultContentArea, isMeshLayoutMechanism, layers } = this.props
    if (isMeshLayoutMechanism && layers) return layers.ofMasterPage(this)
    return createElement('div', { id, style } as object, this.getChildrenRenderer({ contentArea: defaultContentArea }))
  },
})
