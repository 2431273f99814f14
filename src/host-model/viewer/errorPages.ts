// The documents of the error pages, like "This page isn’t here". They are part of the code, since a failing server
// can't send them.
import type { DataItem, DocumentStructure, PageDocument } from '../../page/records'
import type { TranslateLabel } from '../../view-model/site/languages'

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
  isResponsive: boolean
}
/** The room above and below the text is a part of it. On responsive sites, nothing else keeps the footer away. */
const ROOM = 120

const textIdOf = (pageId: string): string => `${pageId}-data`

/** The title and the markup of an error page, by data item and field. */
export function errorPageTexts(pageId: string, translate: TranslateLabel): Record<string, Record<string, string>> {
  const say = (key: string, fallback: string): string => translate('ErrorPages', key, fallback)
  const [title, message] = texts[pageId]!
  const name = pageId.replaceAll('_', '')
  const line = (tag: string, font: string, text: string, room = '') =>
    `<${tag} class="${font}" style="text-align:center;line-height:1.8em${room}">${text}</${tag}>`
  const home = `<span style="text-decoration:underline">${say('Home', 'Go to the home page')}</span>`
  const link = `<a dataquery="#${HOME_LINK}">${home}</a>`
  const heading = say(`${name}_Title`, title)
  const text =
    line('h1', 'font_2', heading, `;padding-top:${ROOM}px`) +
    line('p', 'font_8', say(`${name}_Text`, message)) +
    line('p', 'font_8', link, `;padding-bottom:${ROOM}px`)
  return { [pageId]: { title: heading }, [textIdOf(pageId)]: { text } }
}

/** The document, in English. */
export function errorPageDocument(pageId: string, { homePageId, siteWidth, isResponsive }: Site): PageDocument {
  const english = errorPageTexts(pageId, (_, __, text) => text)
  const [textId, textData, backgroundId] = [`${pageId}-text`, textIdOf(pageId), `${pageId}-background`]
  const background = { ref: `#${backgroundId}` }
  const width = Math.min(800, siteWidth)
  const skin = 'wysiwyg.viewer.skins.WRichTextNewSkin'

  const textAt = (x: number, width: number): DocumentStructure => ({
    id: textId,
    type: 'Component',
    componentType: 'wysiwyg.viewer.components.WRichText',
    skin,
    styleId: TEXT_STYLE,
    layout: { x, y: 0, width, height: 500 },
    dataQuery: `#${textData}`,
  })
  return {
    structure: {
      id: pageId,
      type: 'Page',
      componentType: 'mobile.core.components.Page',
      // No style sheet of a responsive site knows this page, so there it must be as high as its text by itself.
      skin: isResponsive ? 'skins.core.InlineSkin' : 'wysiwyg.viewer.skins.page.TransparentPageSkin',
      layout: { x: 0, y: 0, width: siteWidth, height: 500 },
      dataQuery: `#${pageId}`,
      components: [textAt((siteWidth - width) / 2, width)],
      mobileComponents: [textAt(20, 280)],
    },
    data: {
      document_data: byId(
        {
          id: pageId,
          type: 'Page',
          ...english[pageId],
          pageUriSEO: '',
          indexable: false,
          pageBackgrounds: { desktop: background, mobile: background },
        },
        // The texts have the colours of the theme. On white, nobody could read those of a dark one.
        { id: backgroundId, type: 'BackgroundMedia', color: '{color_11}', colorOpacity: 1 },
        { id: textData, type: 'StyledText', ...english[textData], linkList: [`#${HOME_LINK}`] },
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
