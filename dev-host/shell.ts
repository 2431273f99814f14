// Writes the page for every address of a site. The order of its parts matters.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { writtenEmbeds } from '../src/features/embeds/ownMarkup'
import type { RenderedPage } from '../src/fesk-main/server/main'
import { isFilled } from '../src/helpers/records'
import { siteLanguagesOf, spokenLanguage } from '../src/helpers/visitor/siteLanguages'
import { viewportContent } from '../src/helpers/visitor/viewportTag'
import type { PageRecords, RendererModel } from '../src/page/records'
import type { Code } from './code'
import { fontFaces } from './fontFaces'
import { type Site, siteItems } from './siteFolder'
import { textsWithoutScripts, viewerTexts } from './viewerTexts'

const baseStyles = readFileSync(join(import.meta.dirname, 'page.css'), 'utf8')

const ssrInfo = { timeSpentInSSR: 0, sessionId: '', cacheExclusionReason: '' }

export interface Place {
  pageId: string
  /** The address that the visitor requested. */
  address: string
  /** The page's title, and its tags for search engines. */
  tags: string
}

export async function pageShell(
  site: Site,
  records: PageRecords,
  code: Code,
  place: Place,
  rendered?: RenderedPage,
): Promise<string> {
  const { feskBase, rendererModel, serviceTopology } = records
  const { deviceType } = records.publicModel?.deviceInfo ?? {}
  const { adaptiveMobileOn, isResponsive = false } = rendererModel.siteMetaData
  const isMobileView = deviceType === 'Smartphone' && adaptiveMobileOn && !isResponsive && hasMobileLayout(site)
  const viewport = viewportContent({
    isMobileView,
    isResponsive,
    isTouchDevice: deviceType !== 'Desktop',
    siteWidth: siteItems(site).site['renderModifiers']?.siteWidth,
  })
  const languages = siteLanguagesOf(rendererModel.sitePropertiesInfo.multilingualInfo)
  const wanted = new URL(place.address).searchParams.get('lang') ?? undefined
  const language =
    spokenLanguage(languages, wanted, rendererModel.previewMode)?.languageCode ?? rendererModel.languageCode
  // On phones, texts have other sizes, which depend on this class.
  const device = isMobileView ? ['device-mobile-optimized'] : []
  const late = { bodyCacheable: false, clientSideRender: !rendered }
  const isDrawn = !code.main || Boolean(rendered)
  const embeds = (where: 'head' | 'bodyStart' | 'bodyEnd') =>
    writtenEmbeds(records.publicModel?.htmlEmbeds, where, place.pageId)
  const background = withBackground(rendered?.markup ?? '', code)
  return `<!doctype html>
<html lang="${attribute(language)}"${classes(device, rendered?.htmlClasses)}>
<head>
<meta charset="utf-8">
<meta name="viewport" content="${viewport}">
${globals({ ...records, isStreaming: Boolean(rendered) })}
<script>${code.head}</script>
${background.head}
<script type="module" async data-needed="pictures" crossorigin src="${attribute(`${feskBase}/elements.js`)}"></script>
${rendered ? '' : viewerCode(feskBase, code, isDrawn)}
<style id="viewerMainStyle">${baseStyles}</style>
${hasCode(rendererModel, place.pageId) ? `<script>${code.siteCode}</script>` : ''}
${await fontFaces(site, serviceTopology.staticServerUrl, rendered?.markup)}
<link rel="preconnect" crossorigin href="${attribute(serviceTopology.siteAssetsServerUrl)}/singlePage/viewerViewModeJson">
${place.tags}
<link rel="icon" href="${attribute(records.publicModel?.favicon || 'data:,')}">
${rendered?.markup.includes('-mesh-styles"') ? wholePage : ''}
${rendered ? `<noscript><style>${rendered.stylesWithoutScripts}</style></noscript>` : ''}
<script>${code.consent}</script>
${Object.keys(rendered?.warmupData.externalScripts ?? {})
  .map(src => `<script async src="${attribute(src)}"></script>`)
  .join('\n')}
${embeds('head')}
</head>
<body${classes(device, rendered?.bodyClasses)}>
${globals(late)}
<script id="quv-first-paint"${messages(language)}>${code.body}</script>
${embeds('bodyStart')}
${rendered ? '' : noScripts(language, records.publicModel?.externalBaseUrl)}
${withMenus(background.body, code)}
${rendered ? aboutMarkup(rendered) : ''}
${isFilled(rendered?.warmupData.animationData) ? `<script async src="${attribute(`${feskBase}/entrances.js`)}"></script>` : ''}
${rendered ? viewerCode(feskBase, code, isDrawn) : ''}
${embeds('bodyEnd')}
</body>
</html>
`
}

function classes(...lists: (readonly string[] | undefined)[]): string {
  const names = lists.flatMap(list => list ?? []).join(' ')
  return names && ` class="${attribute(names)}"`
}

/** The messages about a page, or a part of it, that doesn't load, in the page's language. */
function messages(language: string): string {
  const texts = viewerTexts[language]?.['ariaLabels'] ?? {}
  const { Navigation_Failed: failed, Navigation_Part_Failed: lack, Navigation_Try_Again: again } = texts
  const written = Object.entries({ failed, lack, again }).filter(([, text]) => text)
  return written.map(([name, text]) => ` data-${name}="${attribute(text!)}"`).join('')
}

/** A page that only the browser can draw. Guarded pages are always like this. */
function noScripts(language: string, home = '/'): string {
  const [line, link] = textsWithoutScripts(language)
  const way = `<a style="text-decoration:underline" href="${attribute(home)}">${text(link)}</a>`
  return `<noscript><p style="padding:20vh 10vw;font:20px sans-serif;text-align:center">${text(line)}<br>${way}</p></noscript>`
}

/**
 * On pages with grids, lets the browser draw only the whole page. A row is as high as its content, so a half-loaded
 * page would move with each part.
 */
const wholePage = '<link rel="expect" href="#SCROLL_TO_BOTTOM" blocking="render">'

/** Menus are fitted as soon as they are there, before the browser shows them. */
function withMenus(markup: string, { menus }: Code): string {
  const end = '</quv-dropdown-menu>'
  const fitted = markup.replaceAll(end, `${end}<script>fitMenu()</script>`)
  return `${fitted === markup ? '' : `<script>${menus}</script>\n`}<div id="SITE_CONTAINER">${fitted}</div>`
}

/**
 * The picture behind the whole page is requested in the page's head, and shown as soon as its element is there. The
 * server can't write its address, because it doesn't know the window's size.
 */
function withBackground(markup: string, { pictures }: Code): { head: string; body: string } {
  const [element, tag] = /(<quv-bg-image\b[^>]*\bid="SITE_BACKGROUND[^>]*>)<\/quv-bg-image>/.exec(markup) ?? []
  if (!element || !tag) return { head: '', body: markup }
  const call = `askForBackground(${json(tag)})`
  return {
    head: `<script>${pictures};${call}</script>`,
    body: markup.replace(element, () => `${element}<script>showBackground()</script>`),
  }
}

const hasCode = ({ pagesPlatformApplications: programs }: RendererModel, pageId: string): boolean =>
  [programs['masterPage'], programs[pageId]].some(Boolean)

const hasMobileLayout = ({ pages }: Site): boolean => pages['masterPage']?.structure.mobileComponents !== undefined

/** Writes records as variables of the window. */
const globals = (values: object): string => `<script>${variables(values)}</script>`
const variables = (values: object): string =>
  Object.entries(values)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `var ${name}=${json(value)}`)
    .join(';')
/** Texts are escaped, so that none can end the script. */
const json = (value: unknown): string => JSON.stringify(value).replaceAll('<', '\\u003c')

/**
 * The records about the server's markup. The first is large, and a phone would read it far longer as a script than as
 * JSON.
 */
const aboutMarkup = ({ warmupData }: RenderedPage): string =>
  `<script type="application/json" id="quv-warmup">${json(warmupData)}</script>
<script>var warmupData=JSON.parse(document.getElementById("quv-warmup").text);${variables({ timeSpentInSSR: 0, ssrInfo })}</script>`

const text = (value: string): string => value.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
const attribute = (value: string): string => text(value).replaceAll('"', '&quot;')

/**
 * The tags that load the viewer. The small main entry comes first, because it requests the page's documents. If the
 * server has drawn the page, the tags stand after its markup, so that texts and pictures get the line for themselves.
 * They don't wait for the owner's scripts at the end of the document, which may be slow.
 */
function viewerCode(base: string, { main, viewer }: Code, isDrawn: boolean): string {
  if (!main || !viewer) return ''
  return `<script type="module"${isDrawn ? ' async' : ''} data-needed="page" crossorigin src="${attribute(`${base}/${main}`)}"></script>
<link rel="modulepreload" crossorigin href="${attribute(`${base}/${viewer}`)}" fetchpriority="${isDrawn ? 'low' : 'high'}">`
}
