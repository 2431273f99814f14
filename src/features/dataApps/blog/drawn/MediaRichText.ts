// A text with photos, galleries and films in it, outside a post. Its data is that of the page, so it is cleaned here.
import { defineComponent, keys } from '../../../../componentsCore'
import { filterHtml } from '../../../../helpers/markup/html'
import type { DataItem } from '../../../../page/records'
import { partMixin } from '../../drawn/part'
import { elementsOf } from '../../drawn/richText'
import type { MediaText, Picture } from '../../markup'

/** The data items of the embedded components, by the names that the text uses. Pictures of pages have a `uri`. */
const namedItems = (items: readonly DataItem[]): MediaText['refMap'] =>
  Object.fromEntries(items.map(item => [`#${item.id}`, { ...item, src: item['uri'] } as Picture]))

export const MediaRichText = defineComponent({
  displayName: 'MediaRichText',
  statics: { compType: 'wysiwyg.viewer.components.MediaRichText' },
  mixins: [partMixin],
  propTypes: { compData: keys.Component.compData },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.WRichTextNewSkin',

  getSkinProperties() {
    const { text = '', linkList = [], componentDataList = [] }: Partial<DataItem> = this.props.compData ?? {}
    const content = { text: filterHtml(String(text)), links: linkList, refMap: namedItems(componentDataList) }
    return { '': { children: elementsOf(content, this.richTextTools()) } }
  },
})
