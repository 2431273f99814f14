// The modules with the viewer's own components: those around every site, those of sites, and what these share.

import { SiteButton } from '../components/basic/SiteButton'
import { DropDownMenu } from '../components/menu/DropDownMenu'
import { FeskSite } from '../components/site/FeskSite'
import { pinnedRoots } from '../components/site/pinnedRoots'
import * as roots from '../components/site/roots'
import { OutsideScript } from '../features/outsideScripts/OutsideScript'
import { InfoTip } from '../features/popovers/InfoTip'
import { PopupRoot } from '../features/popups/PopupRoot'
import { GhostRefComp } from '../features/references/GhostRefComp'
import { RemoteRefDeadComp } from '../features/references/RemoteRefDeadComp'
import { asMarkup, asTable } from '../features/searchTags/plainForms'
import { validateSVG } from '../helpers/markup/readShape'
import { trustedMarkup } from '../helpers/markup/trustedMarkup'
import { Backdrop } from './Backdrop'
import { mediaCommon } from './media'
import type { SiteData } from './siteData'
import { sanitizeSVG } from './svgRequests'

/**
 * Takes one export out of the namespace, so that the spread below does not pass it on. A new
 * export of the roots module gets into hostComponents by itself.
 */
const { AspectCompsContainer: _, ...framing } = roots
/**
 * Later keys win over earlier ones, so a pinned root replaces a component of the same name above
 * it. Each pinned root needs a displayName of its own, since that is its key.
 */
export const hostComponents = {
  FeskSite,
  ...framing,
  PopupRoot,
  GhostRefComp,
  RemoteRefDeadComp,
  ...Object.fromEntries(pinnedRoots.map(root => [root.displayName, root])),
  gallerySeoHOC: asTable,
  tpaSeoHOC: asMarkup,
}

export const domSanitizer = {
  sanitizeSVG,
  /** What is wrong with a drawing, of which the first tag is enough. */
  validateSVG(root: Element | string): string | null {
    // The name means the imported function here, not this method, so there is no recursion.
    if (typeof root !== 'string') return validateSVG(root)
    // The HTML parser puts loose markup into the body and does not throw on malformed text. Text
    // without a tag leaves no element, and then the body itself is checked.
    const { body } = new DOMParser().parseFromString(trustedMarkup(root), 'text/html')
    return validateSVG(body.firstElementChild ?? body)
  },
}

interface Needs {
  registerChecker(type: string, checker: (site: any, info: object) => object[]): void
  /**
   * Null means that there is nothing to wait for. The checker below turns it into an empty list.
   */
  getRequest(site: SiteData, languages: readonly string[], context: Record<string, unknown>): object | null
}
/**
 * languageOf may give one language or a list, because its answer is wrapped and flattened. So is
 * the answer of getRequest: null becomes [], and one request becomes a list of one.
 */
export const siteComponents = ({ registerChecker, getRequest }: Needs) => ({
  siteButton: SiteButton,
  dropDownMenu: DropDownMenu,
  backdrop: Backdrop,
  infoTip: InfoTip,
  scriptClass: OutsideScript,
  mediaCommon,
  translationRequirementsChecker: {
    /** Components of this type wait for the texts in their language. */
    registerCommonLanguageRequirement: (type: string, languageOf: (site: SiteData, info: object) => string): void =>
      registerChecker(type, (site, info) =>
        [getRequest(site, [languageOf(site, info)].flat(), { initiator: type }) ?? []].flat(),
      ),
  },
})
