// Applications ask for the site's pages, for menus of their own. They get the entries of the site's main menu.
import {
  describeLink,
  describePage,
  isForMenus,
  linkedPage,
  listEntries,
  pageAddress,
  publicFields,
  publicLink,
} from '../../../helpers/addresses/menuEntries'
import type { PageItem } from '../../../helpers/addresses/site'
import type { Read } from '../../../model-runtime'
import { mainMenuItems } from '../../../view-model/props/menus'
import { addressOptions, resolvedSiteData, urlOf } from '../../../view-model/site/addresses'
import { applications } from '../../../view-model/site/applications'
import { mainPageId } from '../../../view-model/site/pages'
import type { AppHandlers } from '.'

/** The fields of links that applications get. */
const fields = {
  ...publicFields,
  DynamicPageLink: [...publicFields.DynamicPageLink, 'isTpaRoute'],
  LoginToQuvLink: ['dialog', 'loginCompName', 'sendMail'],
}

/**
 * Both handlers build this once per request and hand it to the menu helpers, which describe all
 * entries against the same home page and site data.
 */
const siteFor = ($: Read) => ({
  homePageId: $(mainPageId),
  data: $(resolvedSiteData),
  // cleanQuery comes last, so it holds whatever the site's address options say.
  addressOf: ({ id }: PageItem) =>
    urlOf($(resolvedSiteData), { pageId: id }, { ...$(addressOptions), cleanQuery: true }),
})
/**
 * The filter looks up applications by id, turned into text first.
 */
const shownItems = ($: Read) => $(mainMenuItems).filter(item => isForMenus(item, id => $(applications, String(id))))

export const siteMap = {
  getSiteMap({ site: { $read } }) {
    const site = siteFor($read)
    return listEntries(shownItems($read), item => describeLink(item, publicLink(item.link, fields), site))
  },
  getSitePages({ site: { $read }, data: { includePagesUrl } }) {
    const site = siteFor($read)
    // An entry without a link gets no id and no page description. With a link, the empty id is a
    // default that describePage can replace, because it is spread afterwards. An entry that leads
    // to no page is never the home page, and addresses are added only on request.
    return listEntries(shownItems($read), item => {
      const page = linkedPage(item)
      return {
        ...(item.link && { id: '', ...describePage(item) }),
        isHomepage: page !== undefined && page.id === site.homePageId,
        ...(includePagesUrl && pageAddress(page, site)),
      }
    })
  },
} satisfies Partial<AppHandlers>
