// A text with photos, galleries and films in it, outside a post. Its data is that of the page, so it is cleaned here.
import { defineComponent, keys, skinBasedComp } from '../../../../componentsCore'
import { renderLink } from '../../../../helpers/addresses/links'
import { filterHtml } from '../../../../helpers/markup/html'
import type { DataItem } from '../../../../page/records'
import type { MediaText, Picture } from '../posts'
import { elementsOf } from './richText'
import { textsIn } from './tools'

/** The data items of the embedded components, by the names that the text uses. Pictures of pages have a `uri`. */
const namedItems = (items: readonly DataItem[]): MediaText['refMap'] =>
  Object.fromEntries(items.map(item => [`#${item.id}`, { ...item, src: item['uri'] } as Picture]))

export const MediaRichText = defineComponent({
  displayName: 'MediaRichText',
  statics: { compType: 'wysiwyg.viewer.components.MediaRichText' },
  mixins: [skinBasedComp],
  propTypes: {
    compData: keys.Component.compData,
    mediaAddress: keys.ServiceTopology.getMediaFullStaticUrl,
    linkRenderInfo: keys.Link.renderInfo,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    site: keys.DataApps.blog,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.WRichTextNewSkin',

  getSkinProperties() {
    const { compData, mediaAddress, linkRenderInfo, rootNavigationInfo, site } = this.props
    const { text = '', linkList = [], componentDataList = [] }: Partial<DataItem> = compData ?? {}
    const content = { text: filterHtml(String(text)), links: linkList, refMap: namedItems(componentDataList) }
    const tools = {
      classOf: (...names: string[]) => this.classSet(Object.fromEntries(names.map(name => [name, true]))),
      mediaAddress,
      renderLink: (link: DataItem) => renderLink(link, linkRenderInfo, rootNavigationInfo ?? undefined),
      playLabel: textsIn(site?.texts).play,
      playersUrl: site?.playersUrl,
    }
    return { '': { children: elementsOf(content, tools) } }
  },
})
