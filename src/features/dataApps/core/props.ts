// The props that all parts of older applications may ask for.
import { isEqual, pickBy } from 'es-toolkit'
import { getSiteUrl } from '../../../helpers/addresses/siteAddress'
import { getColor } from '../../../helpers/look/colors'
import { getMediaUrl } from '../../../helpers/look/fonts'
import { own } from '../../../helpers/records'
import { value } from '../../../model-runtime'
import type { StructureNode } from '../../../page/records'
import { siteZoomRatio } from '../../../view-model/input/browser'
import { isOpen } from '../../../view-model/input/experiments'
import { callback, input, isMobileView, serviceTopology } from '../../../view-model/input/inputModel'
import { always, type ComponentProps, handler, nothing, type SiteProps, same } from '../../../view-model/props/rows'
import { resolvedSiteData } from '../../../view-model/site/addresses'
import { applications } from '../../../view-model/site/applications'
import { currentLanguage, textsOf, visitorLanguage } from '../../../view-model/site/languages'
import { compData } from '../../../view-model/structure/component'
import { themeColors } from '../../../view-model/styles/theme'
import {
  contentOf,
  extraKey,
  getDataByPath,
  type ItemPath,
  packageOf,
  type Store,
  valueAt,
  withItem,
} from '../packageData'
import { appPageParams } from '../pageParams'
import { getComponentProps } from './componentProps'
import { type ExpressionLibrary, ViewExpressionLibrary } from './expressions'
import { listsReportError, listsReportEvent } from './reporters'
import { share } from './shares'
import { partSite } from './site'

/** The address of a page with the rest that names a post or a tag. */
const getAppPageUrl = callback((site, pageId: string, pageAdditionalData?: string, title?: string): string =>
  getSiteUrl(site.$read(resolvedSiteData), { pageId, pageAdditionalData, title }),
)

/** Whether that changed anything. */
const setDataByPath = callback((site, packageName: string, path: ItemPath, next: unknown): boolean => {
  // A package without content yet starts from an empty record, so the first write to it works like
  // later ones.
  const content = own(site.$model.QuvappsCoreAspect.quvapps as Store, packageName) ?? {}
  // Compares by content, not identity. An equal value leaves the model untouched, so nothing that
  // depends on the package has to be worked out again.
  if (isEqual(valueAt(content.items, path), next)) return false
  site.setQuvappsPackage(packageName, withItem(content, path, next))
  return true
})

/**
 * Ordered by the name of the measure first and by the component's id second, which getMeasures
 * turns around.
 */
const measureMap = input('LayoutAspect/measureMap')
/** The measures of a component by their names. Those that are 0 are left out. */
const getMeasures = callback((site, compId: string) => {
  // The map may not be there yet, and then the result is an empty record.
  const all = Object.entries((site.$read(measureMap) ?? {}) as Record<string, Record<string, unknown> | undefined>)
  // For the component "a", { width: { a: 5, b: 7 }, height: { a: 0 } } gives { width: 5 }. A
  // measure that doesn't list the component is dropped just like a 0, so callers can't tell the
  // two apart.
  return pickBy(Object.fromEntries(all.map(([name, ofComps]) => [name, own(ofComps, compId)])), Boolean)
})

/**
 * The theme's colors are read when the function is called, not when the library is made.
 */
const colorOf = callback((site, reference: string) => getColor(site.$read(themeColors), reference))
const experimentOf = callback((site, name: string) => site.$read(isOpen, name))
/** A class whose instances have the functions that views call. */
const functionLibrary = value($ => {
  const texts = $(textsOf)('blogTranslations', $(currentLanguage)?.languageCode, null)
  const baseMediaUrl = getMediaUrl($(serviceTopology).scriptsDomainUrl, '')
  // Binding presets every argument of the constructor, so a package can create an instance without
  // knowing the settings. The order must be that of the constructor's tuple. "new" ignores the
  // bound null. The cast adds the functions by name, which Object.assign puts on the prototype
  // unseen by the class's type.
  return ViewExpressionLibrary.bind(
    null,
    $(isMobileView),
    $(siteZoomRatio),
    $(serviceTopology),
    $(colorOf),
    $(experimentOf),
    baseMediaUrl,
    texts ?? null,
  ) as unknown as new () => ExpressionLibrary
})

/**
 * The keys are the full names by which components ask for a prop. With "satisfies" the rows are
 * checked while their exact names stay known, so reading a name that isn't here is a type error.
 */
export const siteProps = {
  'quvappsCoreDorvoTypes.getComponentProps': callback(
    (site, node: StructureNode, parentId?: string, props?: Record<string, unknown>) =>
      getComponentProps(site, node, parentId, props),
  ),
  'quvappsCoreDorvoTypes.getAppPageUrl': getAppPageUrl,
  'quvappsCoreDorvoTypes.appPageParams': appPageParams,
  'quvappsCoreDorvoTypes.Data.getDataByPath': callback((site, name: string, path: unknown) =>
    getDataByPath(contentOf(site.$read, name), path),
  ),
  'quvappsCoreDorvoTypes.Data.setDataByPath': setDataByPath,
  'quvappsCoreDorvoTypes.__DangerousDorvoTypes.getMeasures': getMeasures,
  'quvappsCoreDorvoTypes.setPageTitle': handler('setPageTitle'),
  'quvappsCoreDorvoTypes.reportEvent': listsReportEvent,
  'quvappsCoreDorvoTypes.reportError': listsReportError,
  'quvappsCoreDorvoTypes.packageMetadata': always({}),
  'quvappsCoreDorvoTypes.formatName': value($ => ($(isMobileView) ? 'Mobile' : '')),
  'quvappsCoreDorvoTypes.FunctionLibrary': functionLibrary,
  'DataApps.site': partSite,
  'SocialShareHandler.handleShareRequest': callback(share),
  'quvappsProxyDorvoTypes.linkRenderInfo': resolvedSiteData,
  ...same(nothing, 'quvappsCoreDorvoTypes.getAppPartZoomUrl quvappsCoreDorvoTypes.__DangerousDorvoTypes.forceUpdate'),
} satisfies SiteProps

/**
 * Describes just what is read here. The factory is optional, because the viewer's own packages
 * need not bring one.
 */
interface CorePackage {
  logicFactory?: { getLogicClass(partName: string): unknown }
}
/**
 * Undefined while the package hasn't arrived and null if it failed to load, so readers must allow
 * for both.
 */
const core = input('QuvappsCoreAspect/quvappsCore')

/**
 * These rows depend on the component: each gets its id and a reader. Most go from the component's
 * data item to its package and then to that package's content, and any of these may be absent.
 */
export const componentProps = {
  'quvappsCoreDorvoTypes.appService': (id, $) => {
    const item = compData(id, $)
    // The id is turned into a text for the lookup. A component without a data item asks with
    // undefined.
    return $(applications, item ? String(item['appInnerID']) : undefined)
  },
  'quvappsCoreDorvoTypes.packageName': (id, $) => packageOf($, compData(id, $)),
  'quvappsCoreDorvoTypes.descriptor': (id, $) => contentOf($, packageOf($, compData(id, $)))?.descriptor,
  'quvappsCoreDorvoTypes.localizationBundle': (id, $) => {
    const texts = contentOf($, packageOf($, compData(id, $)))?.descriptor?.['lang']
    // Chooses by the visitor's language, whereas the texts of the function library follow the
    // current language of the site.
    return own(texts as Record<string, object>, $(visitorLanguage))
  },
  'quvappsCoreDorvoTypes.compExtraData': (id, $) => {
    const item = compData(id, $)
    // A PermaLink stands for another item, named by its dataItemRef, and the extra data is kept
    // under the id of that item.
    const shown = item?.type === 'PermaLink' ? item['dataItemRef'] : item
    // The package is still found through the component's own item, not the one it refers to.
    // Without an item or an entry the result is null, not undefined.
    return own(contentOf($, packageOf($, item)), shown && extraKey(shown.id)) ?? null
  },
  /** The class that a package from outside has for the part's behavior. */
  'quvappsCoreDorvoTypes.Logic': (id, $) =>
    ($(core) as CorePackage | null | undefined)?.logicFactory?.getLogicClass(compData(id, $)?.['appPartName']),
} satisfies ComponentProps
