// The late code: updates embeds and sends notices after each navigation.
import { tellParent } from '../../frames/door'
import { nextTask } from '../../frames/nextTask'
import { afterOwnScripts, whenDocumentReady } from '../../helpers/visitor/documentWaits'
import { whileVisitorWaits } from '../../helpers/visitor/patience'
import { whenShown } from '../../helpers/visitor/whenShown'
import type { HtmlEmbed } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import { effect, type ViewerSite, viewerModel } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { dataRequirementsState } from '../../view-model/requirements'
import { primaryPageData } from '../../view-model/site/pages'
import { isPageStanding, primaryPage } from '../../view-model/site/site'
import { searchTags } from '../searchTags'
import type { ShownPage } from './index'
import { changeEmbeds, completeEmbeds } from './ownMarkup'
import { openEmbedsApi, tellPageNavigation } from './scriptsApi'
import { followLocks, letWindowScroll } from './windowScrolling'

/** The page before stays until the next one's site code has run. */
const pageNotice = effect(followPage, $ => {
  const { pageId, innerRoute, tpaInnerRoute } = $(primaryPage) ?? {}
  const isDrawn = $(isPageStanding) && $(dataRequirementsState)
  return isDrawn && pageId !== undefined && [pageId, $(primaryPageData)?.title, innerRoute, tpaInnerRoute]
})

function followPage(
  this: ViewerSite,
  pageId: string,
  title?: string,
  innerRoute?: string,
  tpaInnerRoute?: string,
): void {
  const window = this.$read(windowObject)
  if (!window) return
  const page: ShownPage = { pageId, title, innerRoute, tpaInnerRoute }
  const before = this.$model.codeEmbed.shownPage
  this.setShownPage(page)
  const markup = this.$read(viewerModel)?.htmlEmbeds ?? []
  if (!before) {
    openEmbedsApi(this, window)
    // The owner's scripts at the end of the document may be slow, and the page is there before them.
    void whenDocumentReady().then(() => completeEmbeds(window.document, markup, pageId))
    if (markup.length) followStyles(this, window)
    return tellHolder(window, 'dorvoReady')
  }
  // Nobody waits for the owner's scripts: the visitor sees the next page first.
  if (pageId !== before.pageId)
    whenShown(async () => {
      await nextTask()
      // Owners count pages by their titles. The first change of pages is what asks for the code that writes them.
      await whileVisitorWaits(this.$load(searchTags))
      tellPageNavigation(this, { name: title, id: pageId })
      await whenDocumentReady()
      changeEmbeds(window.document, markup, before.pageId, pageId)
      if (markup.some(isStyleOfPages)) heedStyles(this, window.document)
    })
  const isOther = (['pageId', 'innerRoute', 'tpaInnerRoute'] as const).some(name => page[name] !== before[name])
  if (isOther) tellHolder(window, 'dorvoPageChange')
}

/** The owner's styles and scripts may come after the page was laid out, and change the size of its texts. */
function followStyles(site: ViewerSite, { document, history, location }: Window): void {
  // After a reload, the start can't bring the visitor back to his place where the body scrolls by itself.
  letWindowScroll(document, location.hash ? 0 : history.state?.latestScrollY)
  followLocks(document, () => site.$model.WindowScrollAspect.position.y)
  afterOwnScripts(document, () => heedStyles(site, document))
  const hear = ({ target }: Event): void => {
    if (target instanceof HTMLLinkElement && target.sheet) heedStyles(site, document)
  }
  document.addEventListener('load', hear, true)
}

const isStyleOfPages = ({ pages, content }: HtmlEmbed): boolean => Boolean(pages) && /<style/i.test(content.html)

/** Lays out what looks different now, as after a new font. */
function heedStyles(site: ViewerSite, document: Document): void {
  letWindowScroll(document)
  site.$call('emitEvent', 'fontLoad')
}

/** Tells a page that shows the site in a frame. */
function tellHolder(window: Window, type: 'dorvoReady' | 'dorvoPageChange'): void {
  if (window.parent !== window) tellParent(window, { intent: 'DORVO_APPLICATION_CHANNEL_MESSAGE_RESPONSE', type })
}

export default part({ effects: [pageNotice] })
