// Small tools for packages that read a page's structure: the styles that it uses, whether components are visible, and
// where applications run.
import { shortenStyleId } from '../helpers/look/styleId'
import { own } from '../helpers/records'
import type { StructureNode } from '../page/records'
import { sharedUtilities } from './utilities'

type Collected = Record<string, { skinName: string; componentType: string }>
type FindStyle = (styleId: string) => { skin?: string } | undefined
type Nested = StructureNode & { modes?: { overrides?: { styleId?: string }[] } }
interface Site {
  getDataByQuery(query: string, pageId?: string, map?: string): unknown
}
type Collector = (info: object, find: FindStyle, site: Site, collected: Collected, pageId: string) => void

/** Collects the styles of a component and of all components in it. The first component with a style counts. */
export function createStyleCollector(freeze: (table: object) => void) {
  const collectors: Record<string, Collector> = Object.create(null)
  freeze(collectors)

  function collectStyleIdsFromFullStructure(
    node: Nested,
    find: FindStyle,
    site: Site,
    collected: Collected,
    pageId: string,
    isMobile = false,
  ): void {
    const { styleId, skin = '', componentType, modes, dataQuery, propertyQuery } = node
    const note = (id: string, skinName: string): void => void (collected[id] ??= { skinName, componentType })
    if (styleId) note(styleId, find(styleId)?.skin ?? skin)
    else if (skin) note(shortenStyleId(skin), skin)
    for (const { styleId: other = '' } of modes?.overrides ?? []) {
      const style = other && find(other)
      if (style) note(other, style.skin ?? '')
    }
    const collect = collectors[componentType]
    if (collect) {
      const info = {
        structure: node,
        dataItem: dataQuery && site.getDataByQuery(dataQuery, pageId),
        propertiesItem: propertyQuery && site.getDataByQuery(propertyQuery, pageId, 'component_properties'),
        styleItem: styleId && site.getDataByQuery(styleId, pageId, 'theme_data'),
      }
      collect(info, find, site, collected, pageId)
    }
    // Only the page itself has other children on phones.
    const children = sharedUtilities.dataUtils.getChildrenData(node as never, isMobile) as readonly (Nested | null)[]
    for (const child of children) if (child) collectStyleIdsFromFullStructure(child, find, site, collected, pageId)
  }

  return {
    registerClassBasedStyleCollector: (type: string, collector: Collector): void => void (collectors[type] = collector),
    collectStyleIdsFromFullStructure,
  }
}

const plugIns: ((subject: unknown) => unknown)[] = []
/** A component is visible if all packages that have registered for this say so. */
export const componentVisibility = {
  registerPlugin: (accepts: (subject: unknown) => unknown): void => void plugIns.push(accepts),
  isComponentVisible: (subject: unknown): boolean => plugIns.every(accepts => Boolean(accepts(subject))),
}

interface Applications {
  pagesPlatformApplications?: Readonly<Record<string, Readonly<Record<string, unknown>>>>
}
/** Widgets of the hosting service's own applications that its preview doesn't show. */
const hiddenInPreview: readonly string[] = []

export const renderUtils = {
  mapInAlphabeticalOrder<T>(
    record: Readonly<Record<string, T>>,
    read: (value: T, key: string, record: Readonly<Record<string, T>>) => unknown,
    thisValue?: unknown,
  ): unknown[] {
    const ordered = Object.fromEntries(Object.entries(record).sort(([one], [other]) => (one < other ? -1 : 1)))
    return Object.entries(ordered).map(([key, value]) => read.call(thisValue, value, key, ordered))
  },
  noAppsOnSite: ({ pagesPlatformApplications = {} }: Applications): boolean =>
    !Object.keys(pagesPlatformApplications).length,
  hasPlatformAppOnRenderedRoots: (
    { pagesPlatformApplications = {} }: Applications,
    roots: readonly string[],
  ): boolean =>
    Object.values(pagesPlatformApplications).some(pages => ['masterPage', ...roots].some(id => own(pages, id))),
  isWidgetExcludedFromOOIPreview: (widgetId: string): boolean => hiddenInPreview.includes(widgetId),
}
