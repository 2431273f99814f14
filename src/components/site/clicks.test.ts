import { expect, test } from 'vitest'
import { resultOfClick, type ClickContext, type ClickedLinkInfo } from './clicks'

const pages: Record<string, object> = {
  '/home': { pageId: 'home' },
  '/shop': { pageId: 'shop' },
  '/shop/red': { pageId: 'shop', innerRoute: 'red' },
  '/shop?lang=de': { pageId: 'shop', queryParams: { lang: 'de' } },
  '/gone': { pageId: '__404__dp' },
}
const click = (link: Partial<ClickedLinkInfo>, context: Partial<ClickContext> = {}) =>
  resultOfClick(
    {
      href: null, target: null, pageItemAdditionalData: null, anchorData: null, noUrlChangeAttr: null,
      isChangingUrl: true, isKeepingRoots: false, cancelLink: false, ...link,
    },
    {
      parseNavInfo: address => pages[address.trim()], currentPage: { pageId: 'shop' }, isHandled: false,
      isModified: false,
      isExternalNavigationAllowed: true, ...context,
    },
  )
const outside = 'https://else.where/'
const inPreview = { isExternalNavigationAllowed: false }
const handled = { isHandled: true }

test.each<[string, Partial<ClickedLinkInfo>, Partial<ClickContext>, string]>([
  ['a page of the site opens without a reload', { href: '/home' }, {}, 'navigate'],
  ['a page in a new window is for the browser', { href: '/home', target: '_blank' }, {}, 'follow'],
  ['so is a click with Ctrl, Cmd or Shift', { href: '/home' }, { isModified: true }, 'follow'],
  ['but not to a popup', { noUrlChangeAttr: '/home', isChangingUrl: false }, { isModified: true }, 'navigate'],
  ['a link without an address is no matter of ours', {}, {}, 'follow'],
  ['a hidden address counts before the shown one', { href: outside, noUrlChangeAttr: '/home' }, {}, 'navigate'],
  ['outside addresses and mail are for the browser', { href: outside, target: '_self' }, {}, 'follow'],
  ['also those of other programs', { href: 'whatsapp://send?text=1' }, {}, 'follow'],
  ['a missing page is loaded whole', { href: '/gone' }, {}, 'follow'],
  ['a link may say that it leads nowhere', { href: '/home', cancelLink: true }, {}, 'cancel'],
  ['a script never runs', { href: 'javascript:alert(1)' }, {}, 'cancel'],
  ['however it is written', { href: ' \u0001java\nscript:alert(1)', target: '_blank' }, {}, 'cancel'],
  ['a component that answered the click keeps the visitor here', { href: '/home' }, handled, 'cancel'],
  ['also on this page\'s other routes', { href: '/shop/red' }, handled, 'cancel'],
  ['but not from this very page', { href: '/shop' }, handled, 'navigate'],
  ['nor from a new window', { href: '/home', target: '_blank' }, handled, 'follow'],
  ['a preview refuses to leave the site', { href: outside, target: '_self' }, inPreview, 'refuse'],
  ['to write mail', { href: 'mailto:a@b.c' }, inPreview, 'refuse'],
  ['and to open windows', { href: '/home', target: '_blank' }, inPreview, 'refuse'],
  ['it says nothing of missing pages', { href: '/gone' }, inPreview, 'cancel'],
  ['another language has an address of its own', { href: '/shop?lang=de' }, { currentLanguage: 'en' },
    'switchLanguage'],
  ['or shares this one', { href: '/shop?lang=de' }, {}, 'navigate'],
])('%s', (_, link, context, act) => expect(click(link, context).act).toBe(act))
