// The documents of the error pages, like "This page isn’t here". They are part of the code, since a failing server
// can't send them.
import type { DataItem, DocumentStructure, PageDocument } from '../../page/records'

const texts: Record<string, readonly [title: string, message: string]> = {
  __403__dp: ['This page is private', 'You need permission to see it.'],
  __404__dp: ['This page isn’t here', 'It may have moved, or the address has a typo.'],
  __500__dp: ['This page didn’t load', 'Please try again in a moment.'],
  __uknown_error__dp: ['Something went wrong', 'Please try again in a moment.'],
}
const HOME_LINK = 'error-page-home'
const TEXT_STYLE = 'errorPageText'

interface Site {
  homePageId: string
  /** The text is centered in this width. */
  siteWidth: number
}

export function errorPageDocument(pageId: string, { homePageId, siteWidth }: Site): PageDocument {
  const [title, message] = texts[pageId]!
  const line = (tag: string, font: string, text: string) =>
    `<${tag} class="${font}" style="text-align:center;line-height:1.8em">${text}</${tag}>`
  const link = `<a dataquery="#${HOME_LINK}"><span style="text-decoration:underline">Go to the home page</span></a>`
  const markup = line('h1', 'font_2', title) + line('p', 'font_8', message) + line('p', 'font_8', link)
  const [textId, textData] = [`${pageId}-text`, `${pageId}-data`]
  const width = Math.min(800, siteWidth)
  const skin = 'wysiwyg.viewer.skins.WRichTextNewSkin'

  const textAt = (x: number, width: number): DocumentStructure => ({
    id: textId,
    type: 'Component',
    componentType: 'wysiwyg.viewer.components.WRichText',
    skin,
    styleId: TEXT_STYLE,
    layout: { x, y: 120, width, height: 260 },
    dataQuery: `#${textData}`,
  })
  return {
    structure: {
      id: pageId,
      type: 'Page',
      componentType: 'mobile.core.components.Page',
      skin: 'wysiwyg.viewer.skins.page.TransparentPageSkin',
      layout: { x: 0, y: 0, width: siteWidth, height: 500 },
      dataQuery: `#${pageId}`,
      components: [textAt((siteWidth - width) / 2, width)],
      mobileComponents: [textAt(20, 280)],
    },
    data: {
      document_data: byId(
        { id: pageId, type: 'Page', title, pageUriSEO: '', indexable: false },
        { id: textData, type: 'StyledText', text: markup, linkList: [`#${HOME_LINK}`] },
        { id: HOME_LINK, type: 'PageLink', pageId: `#${homePageId}` },
      ),
      theme_data: byId({
        id: TEXT_STYLE,
        type: 'TopLevelStyle',
        skin,
        style: { properties: {}, propertiesSource: {} },
      }),
    },
  }
}

const byId = (...items: DataItem[]): Record<string, DataItem> => Object.fromEntries(items.map(item => [item.id, item]))
