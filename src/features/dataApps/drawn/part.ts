// What all parts of older applications have in common: they show their content, or that it is on its way or missing.
import {
  createChildComponentMixin,
  defineMixin,
  keys,
  type SkinProperties,
  skinBasedComp,
} from '../../../componentsCore'
import { growingMixin } from '../../../componentsCore/mixins/growing'
import { renderLink } from '../../../helpers/addresses/links'
import { own } from '../../../helpers/records'
import type { DataItem } from '../../../page/records'
import { referenceFields, resolveFields } from '../../../view-model/data/referenceFields'
import { type Child, font, h } from './elements'
import type { RichTextTools } from './richText'

export type PartState = 'content' | 'loading' | 'error'

export const partMixin = defineMixin({
  mixins: [skinBasedComp, createChildComponentMixin, growingMixin],
  propTypes: {
    site: keys.DataApps.site,
    mediaAddress: keys.ServiceTopology.getMediaFullStaticUrl,
    linkRenderInfo: keys.Link.renderInfo,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.AppPartSkin',

  richTextTools(): RichTextTools {
    const { site, mediaAddress, linkRenderInfo, rootNavigationInfo } = this.props
    return {
      mediaAddress,
      playLabel: site.texts.play,
      playersUrl: site.playersUrl,
      mayLoadOutside: site.mayLoadOutside,
      isMobileView: site.isMobileView,
      classOf: (...classes) => this.classSet(Object.fromEntries(classes.map(name => [name, true]))),
      renderLink: (item: DataItem) => {
        // The data service names pages by their ids. Nothing but pages is known of other pages, so anchors stay ids.
        const references = own(referenceFields.document_data, item.type) ?? {}
        const link = resolveFields(item, references, id => own(linkRenderInfo.pagesDataItemsMap, id))
        return renderLink(link, linkRenderInfo, rootNavigationInfo ?? undefined)
      },
    }
  },

  /** A part grows with its content. Until that is there, it keeps its designed height. */
  drawn(state: PartState, content: Child | Child[], askAgain: () => void): SkinProperties {
    const { texts } = this.props.site
    const retry = h('button', { type: 'button', onClick: () => askAgain() }, texts.retry)
    return {
      '': { 'aria-busy': state === 'loading', style: state === 'loading' ? {} : { height: 'auto' } },
      inlineContent: { children: content },
      error: { role: 'status', className: font.small, children: state === 'error' ? [texts.failed, ' ', retry] : [] },
      loading: { 'aria-label': texts.loading },
    }
  },
})
