// A part of a blog or a menu: it shows what the data service has for it, in the look of its skin.
import type { VNode } from 'preact'
import { defineComponent, keys } from '../../../../componentsCore'
import { blogPartName, blogAppPartNames as names } from '../../../../helpers/blogParts'
import { own } from '../../../../helpers/records'
import { type Child, font, h } from '../../drawn/elements'
import { type PartState, partMixin } from '../../drawn/part'
import type { MonthOption, TagCount } from '../counts'
import { customFeedLimit, feedLimit } from '../kinds'
import { listNamedBy } from '../listNames'
import type { Category, Post } from '../posts'
import { article } from './article'
import { menuItem } from './items'
import * as lists from './lists'
import { shareButtons } from './shares'
import { allPostsLink, link, nothingHere, type Tools } from './tools'

type Draw = (tools: Tools, data: any) => Child
/**
 * Adapts a view that takes posts, so that it can be given the raw data of a part.
 */
const posts =
  (draw: (tools: Tools, posts: readonly Post[]) => VNode): Draw =>
  (tools, data) =>
    draw(tools, lists.postsIn(data))
const draws: Readonly<Record<string, Draw>> = {
  [names.POSTS_GALLERY]: posts(lists.gallery),
  [names.TICKER]: posts(lists.ticker),
  [names.POSTS_LIST]: posts(lists.shortList),
  [names.FEATURED_POSTS]: posts(lists.shortList),
  [names.RELATED_POSTS]: posts(lists.gallery),
  [names.ARCHIVE]: (tools, { items = [] }: { items?: MonthOption[] }) => lists.months(tools, items),
  [names.TAG_CLOUD]: (tools, tags: TagCount[]) => lists.tagCloud(tools, tags),
  [names.CATEGORIES]: (tools, all: Category[]) => lists.categories(tools, all),
}

export const AppPart = defineComponent({
  displayName: 'AppPart',
  statics: { compType: 'quvapps.integration.components.AppPart' },
  mixins: [partMixin],
  propTypes: {
    compData: keys.Component.compData,
    data: keys.quvapssClassicsDorvoTypes.partData,
    extra: keys.quvappsCoreDorvoTypes.compExtraData,
    appPageParams: keys.quvappsCoreDorvoTypes.appPageParams,
    getAppPageUrl: keys.quvappsCoreDorvoTypes.getAppPageUrl,
    refresh: keys.quvapssClassicsDorvoTypes.refreshRenderedRootsData,
    pageNumber: keys.DataApps.pageNumber,
    turnTo: keys.DataApps.turnTo,
    state: keys.DataApps.partState,
    store: keys.quvapssClassicsDorvoTypes.blogStoreId,
    likes: keys.DataApps.likes,
    like: keys.DataApps.like,
    share: keys.SocialShareHandler.handleShareRequest,
    reportEvent: keys.quvapssClassicsDorvoTypes.reportEvent,
    reportStart: keys.quvapssClassicsDorvoTypes.reportFirstTimeRenderStart,
    reportFinish: keys.quvapssClassicsDorvoTypes.reportFirstTimeRenderFinish,
  },
  members: {} as { startedAt: number; drawnAt: number },

  // The first drawing has already happened here and set `drawnAt`, so its time becomes the start
  // that later totals are measured from.
  componentDidMount() {
    const { id, compData, reportStart } = this.props
    this.startedAt = this.drawnAt
    reportStart(id, blogPartName(compData) ?? '')
    this.reportWhenShown()
  },
  componentDidUpdate() {
    this.reportWhenShown()
  },
  /** Nobody counts the later times. */
  reportWhenShown() {
    const { id, compData, reportFinish } = this.props
    const state = this.partState()
    if (state === 'loading') return
    // The total runs from the first drawing, the last from the latest one. First drawn at 100 ms,
    // again at 350 and reported at 360, a part gives 260 and 10.
    const [total, last] = [this.startedAt, this.drawnAt].map(time => Math.round(performance.now() - time))
    reportFinish(id, blogPartName(compData) ?? '', state, total!, last!)
  },

  getTransformedCssStates() {
    return { $state: this.partState() }
  },
  partState(): PartState {
    const { site, data, state } = this.props
    // Data wins over the state, so a part that has something to show keeps showing it while new
    // data is loading. Without the shared code it is an error, whatever has arrived.
    return site ? (data ? 'content' : state) : 'error'
  },
  getSkinProperties() {
    const { site, data, refresh } = this.props
    // Runs with each drawing, before `componentDidMount` and `componentDidUpdate`, which rely on
    // this time.
    this.drawnAt = performance.now()
    // Without the code that all parts share, the skin asks the visitor to reload the page.
    if (!site) return {}
    return this.drawn(this.partState(), data ? this.content() : null, refresh)
  },

  tools(): Tools {
    const { site, getAppPageUrl, appPageParams } = this.props
    // Without a page to lead to there is no address, and the views have to cope with `undefined`.
    const addressOf = (pageId?: string, rest?: string) => (pageId ? getAppPageUrl(pageId, rest) : undefined)
    return { ...this.richTextTools(), site, appPageParams, addressOf }
  },
  content(): Child {
    const { data, compData } = this.props
    const [tools, name] = [this.tools(), compData?.['appPartName']]
    if (name === names.FEED) return this.feed(tools)
    if (name === names.CUSTOM_FEED) return this.customFeed(tools)
    if (name === names.SINGLE_POST) return this.post(tools)
    // The feeds and the single post are handled above because they need more than the data, such
    // as page numbers or share buttons. A name that has no entry in `draws` is drawn as an item of
    // a menu.
    const draw = own(draws, name)
    return draw ? draw(tools, data) : menuItem(tools, data)
  },

  feed(tools: Tools): VNode {
    const { data, extra, compData, appPageParams, site } = this.props
    const linkTo = (page: number, text: string): VNode => {
      // The old page is cut off before the new one is added, and the first page, 0, needs none.
      // From `Tag/rye/Page/1`, page 2 leads to `Tag/rye/Page/2` and page 0 to `Tag/rye`.
      const shown = site.rest?.replace(/(?:^|\/)[Pp]age\/\d+$/, '')
      const steps = [shown, page > 0 && `Page/${page}`].filter(Boolean).join('/')
      return link(tools.addressOf(site.postsPageId, steps), {}, text)
    }
    // A missing or unreadable number means the first page.
    const page = Number(appPageParams?.page) || 0
    const limit = feedLimit(compData!, site.isMobileView)
    const { words } = listNamedBy(site.rest, site.language)
    const posts = lists.postsIn(data)
    return h(
      'div',
      {},
      // On phones, nothing else in sight would say that these aren't all.
      posts.length > 0 &&
        words.length > 0 &&
        h(
          'p',
          { class: `${font.small} ${tools.classOf('chosen')}` },
          allPostsLink(tools, '← '),
          ` · ${words.join(' · ')}`,
        ),
      lists.feed(tools, posts, { page, limit, total: totalOf(extra), linkTo }),
    )
  },
  /** Turns its pages without another address. */
  customFeed(tools: Tools): VNode {
    const { data, extra, compData, pageNumber = 1, turnTo } = this.props
    // `pageNumber` and `turnTo` count from 1, but `lists.feed` counts from 0. So the number 1 is
    // passed on as page 0, and the link to page 1 calls `turnTo(2)`.
    const linkTo = (page: number, text: string): VNode =>
      h('button', { type: 'button', onClick: () => turnTo(page + 1) }, text)
    const pages = { page: pageNumber - 1, limit: customFeedLimit(compData!), total: totalOf(extra), linkTo }
    return lists.feed(tools, lists.postsIn(data), pages)
  },
  shares(tools: Tools, post: Post): VNode {
    // A button's `data` goes to the child component on its own, and everything else as its props.
    // All buttons share the skin part `share`.
    const buttons = shareButtons(tools, post, this.props).map(({ data, ...props }) =>
      this.createChildComponent(data, 'wysiwyg.viewer.components.ImageButtonWithText', 'share', props),
    )
    return h(
      'div',
      { class: `${font.small} ${tools.classOf('shares')}`, role: 'group', 'aria-label': tools.site.texts.share },
      buttons,
    )
  },
  post(tools: Tools): VNode {
    const { data } = this.props
    // The data may be something other than a post, and then the visitor reads that there is none.
    const isPost = lists.postsIn([data]).length > 0
    if (isPost) return article(tools, data as Post, this.shares(tools, data as Post))
    return nothingHere(tools, tools.site.texts.noPost)
  },
})
/**
 * Without extra data, or with a count that is no number, the total is 0.
 */
const totalOf = (extra: unknown): number => Number((extra as { totalCount?: unknown } | null)?.totalCount) || 0
