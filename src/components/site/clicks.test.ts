// Checks what a click on a link does.
import { expect, test } from 'vitest'
import { type ClickContext, type ClickedLinkInfo, resultOfClick } from './clicks'

/**
 * These keys are the only addresses the fake site knows; anything else, such as another site or a
 * script, gives undefined and so counts as no page. '/lost' and '/_files/prices.pdf' share the id
 * that `click` passes as `notFoundPage`. The id of '/gone' has to equal `errorPages.NOT_FOUND`, or
 * its cases would navigate.
 */
const pages: Record<string, object> = {
  '/home': { pageId: 'home' },
  '/shop': { pageId: 'shop' },
  '/shop/red': { pageId: 'shop', innerRoute: 'red' },
  '/shop?lang=de': { pageId: 'shop', queryParams: { lang: 'de' } },
  '/lost': { pageId: 'lost' },
  '/_files/prices.pdf': { pageId: 'lost' },
  '/gone': { pageId: '__404__dp' },
}
/**
 * The defaults stand for a plain click on a link without an address while the shop is open. What a
 * case passes is spread last, so it wins. `isChangingUrl` isn't derived from `noUrlChangeAttr`
 * here, as `linkInfo` does it, so a case about a popup must set both.
 */
const click = (link: Partial<ClickedLinkInfo>, context: Partial<ClickContext> = {}) =>
  resultOfClick(
    {
      href: null,
      target: null,
      pageItemAdditionalData: null,
      anchorData: null,
      noUrlChangeAttr: null,
      isChangingUrl: true,
      isKeepingRoots: false,
      cancelLink: false,
      ...link,
    },
    {
      // The whole address has to match, query included, which is why '/shop?lang=de' has an entry
      // of its own.
      parseNavInfo: address => pages[address.trim()],
      currentPage: { pageId: 'shop' },
      notFoundPage: 'lost',
      isHandled: false,
      isModified: false,
      isDownload: false,
      isExternalNavigationAllowed: true,
      ...context,
    },
  )
/**
 * It isn't among `pages`, so only the target tells the cases apart: `resultOfClick` counts an
 * address without a page as outside if the target is `_self`.
 */
const outside = 'https://else.where/'
const inPreview = { isExternalNavigationAllowed: false }
/**
 * Such a click is cancelled only if it would change the page or inner route in this window.
 * '/shop' equals the current page and has no route, so it navigates; '/shop/red' differs by its
 * route and is cancelled.
 */
const handled = { isHandled: true }

// Each row holds a title, changes to the link, changes to the context and the expected `act`. Only
// `act` is compared, so the language that comes with `switchLanguage` isn't checked. Several rows
// depend on the order of the checks in `resultOfClick`: `cancelLink` comes before everything else,
// and a preview refuses a new window before it looks for missing pages.
test.each<[string, Partial<ClickedLinkInfo>, Partial<ClickContext>, string]>([
  ['a page of the site opens without a reload', { href: '/home' }, {}, 'navigate'],
  ['the browser opens pages in new windows', { href: '/home', target: '_blank' }, {}, 'follow'],
  ['the browser handles clicks with Ctrl, Cmd or Shift', { href: '/home' }, { isModified: true }, 'follow'],
  [
    'a popup opens here even with Ctrl, Cmd or Shift',
    { noUrlChangeAttr: '/home', isChangingUrl: false },
    { isModified: true },
    'navigate',
  ],
  [
    'so does one for a new window',
    { noUrlChangeAttr: '/home', isChangingUrl: false, target: '_blank' },
    {},
    'navigate',
  ],
  ['a link without an address is left to the browser', {}, {}, 'follow'],
  ['a hidden address counts more than the shown one', { href: outside, noUrlChangeAttr: '/home' }, {}, 'navigate'],
  ['the browser opens other sites', { href: outside, target: '_self' }, {}, 'follow'],
  ['the browser opens links for other programs', { href: 'whatsapp://send?text=1' }, {}, 'follow'],
  ['a missing page is loaded from the server', { href: '/gone' }, {}, 'follow'],
  ['so is one for which the site has a page of its own', { href: '/_files/prices.pdf' }, {}, 'follow'],
  ['links within that page stay there', { href: '/lost' }, { currentPage: { pageId: 'lost' } }, 'navigate'],
  ['a link with `cancelLink` does nothing', { href: '/home', cancelLink: true }, {}, 'cancel'],
  ['a script never runs', { href: 'javascript:alert(1)' }, {}, 'cancel'],
  ['a disguised script never runs', { href: ' \u0001java\nscript:alert(1)', target: '_blank' }, {}, 'cancel'],
  ['a file that is part of its link isn’t shown as a page', { href: 'data:text/html,x' }, {}, 'cancel'],
  ['but it can be saved', { href: 'data:text/csv,x' }, { isDownload: true }, 'follow'],
  ['a script isn’t saved either', { href: 'javascript:alert(1)' }, { isDownload: true }, 'cancel'],
  ['a click that a component has handled opens no other page', { href: '/home' }, handled, 'cancel'],
  ['a click that a component has handled opens no other route', { href: '/shop/red' }, handled, 'cancel'],
  ['a click that a component has handled can still open the current page', { href: '/shop' }, handled, 'navigate'],
  [
    'a click that a component has handled can still open a new window',
    { href: '/home', target: '_blank' },
    handled,
    'follow',
  ],
  ['a preview refuses to leave the site', { href: outside, target: '_self' }, inPreview, 'refuse'],
  ['a preview refuses to write mail', { href: 'mailto:a@b.c' }, inPreview, 'refuse'],
  ['a preview refuses to open windows', { href: '/home', target: '_blank' }, inPreview, 'refuse'],
  ['a preview ignores links to missing pages', { href: '/gone' }, inPreview, 'cancel'],
  [
    'a link to another language switches the language',
    { href: '/shop?lang=de' },
    { currentLanguage: 'en' },
    'switchLanguage',
  ],
  ['a site without languages ignores the language in a link', { href: '/shop?lang=de' }, {}, 'navigate'],
])('%s', (_, link, context, act) => expect(click(link, context).act).toBe(act))
