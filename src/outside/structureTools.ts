// Modules for external packages that go through a structure: for its styles, for what can be seen, and for what runs on
// its pages.

import { shortenStyleId } from '../helpers/look/styleId'
import { rareSettings } from '../helpers/rareSettings'
import { own } from '../helpers/records'
import { dictionary } from '../model-runtime'
import type { DataItem, RendererModel, StructureNode } from '../page/records'
import { modesOf } from './modes'
import { sharedUtilities } from './utilities'

// ---- Styles

interface Used {
  skinName: string | undefined
  componentType: string
}
type Styles = Record<string, Used>
type FindStyle = (styleId: string) => { skin?: string } | undefined
interface Site {
  getDataByQuery(query: string, pageId: string, map?: string): DataItem | undefined
}
interface Info {
  dataItem: DataItem | undefined
  propertiesItem: DataItem | undefined
  styleItem: DataItem | undefined
  structure: StructureNode
}
type Collector = (info: Info, find: FindStyle, site: Site, collected: Styles, pageId: string) => void

/** Collects the styles that a structure uses. Components with rules of their own register a collector. */
export function createStyleCollector(freeze: (table: object) => void) {
  // Has no prototype, so a component type that is named like an inherited property finds no
  // collector.
  const collectors: Record<string, Collector> = Object.create(null)
  freeze(collectors)

  function collectStyleIdsFromFullStructure(
    node: StructureNode,
    find: FindStyle,
    site: Site,
    collected: Styles,
    pageId: string,
    isMobile?: boolean,
  ): void {
    const { componentType, styleId, skin, dataQuery, propertyQuery } = node
    const add = (id: string, skinName: string | undefined): void => {
      // The first component to use a style keeps the entry, so a later one of another type does
      // not change its componentType.
      if (!own(collected, id)) collected[id] = { skinName, componentType }
    }
    // The skin of the stored style wins over the one in the node. A node without a style id is
    // entered under a short form of its skin, and one with neither adds nothing.
    if (styleId) add(styleId, find(styleId)?.skin ?? skin)
    else if (skin) add(shortenStyleId(skin), skin)
    for (const { styleId: id } of (modesOf(node).overrides ?? []) as { styleId?: string }[]) {
      const style = id ? find(id) : undefined
      // Modes have no skin to fall back on, so ids that find does not know are left out.
      if (style) add(id!, style.skin)
    }
    // An absent query gives undefined without asking the site.
    const itemOf = (query: string | undefined, map?: string) =>
      query ? site.getDataByQuery(query, pageId, map) : undefined
    // Runs in addition to the steps above and after them, so a collector can replace entries that
    // were just added.
    collectors[componentType]?.(
      {
        dataItem: itemOf(dataQuery),
        propertiesItem: itemOf(propertyQuery, 'component_properties'),
        styleItem: itemOf(styleId, 'theme_data'),
        structure: node,
      },
      find,
      site,
      collected,
      pageId,
    )
    // Only a page has another list of components for phones.
    const children = sharedUtilities.dataUtils.getChildrenData(node as never, isMobile) as StructureNode[] | undefined
    for (const child of children ?? []) {
      // Gaps in the list are skipped. All levels write into the same record, which is how a style
      // is entered once for the whole structure.
      if (child) collectStyleIdsFromFullStructure(child, find, site, collected, pageId)
    }
  }
  return {
    registerClassBasedStyleCollector: (type: string, collector: Collector): void => void (collectors[type] = collector),
    collectStyleIdsFromFullStructure,
  }
}

/** Drawings have classes as skins, which their styles name in short. */
export const collectStylesOfDrawing: Collector = ({ styleItem, structure }, find, _site, collected) => {
  const { skin = '', componentType, styleId } = structure
  const used: Used = { skinName: shortenStyleId(skin), componentType }
  // As with other components, only styles that find knows are taken from the modes.
  const ofModes = ((modesOf(structure).overrides ?? []) as { styleId?: string }[]).flatMap(({ styleId: id }) =>
    id && find(id) ? [id] : [],
  )
  // Writes without looking for an earlier entry: the general step has already entered the full
  // skin name, and the short one must replace it. The id of the style item goes before the one in
  // the node.
  for (const id of [styleItem?.id ?? styleId, ...ofModes]) if (id) collected[id] = used
}

// ---- Visibility

/** A component is visible if all registered functions agree. */
export function createComponentVisibility() {
  // Belongs to this one instance and only grows; a function added twice is asked twice.
  const tests: ((subject: unknown) => unknown)[] = []
  return {
    registerPlugin: (test: (subject: unknown) => unknown): void => void tests.push(test),
    // An empty list gives true, and the first function that disagrees ends the search.
    isComponentVisible: (subject: unknown): boolean => tests.every(test => test(subject)),
  }
}

// ---- Rendering

type Applications = Pick<RendererModel, 'pagesPlatformApplications'>
/**
 * One record for each application, with page ids as keys, such as { masterPage: true }. A site
 * without the field has no applications.
 */
const pagesOf = ({ pagesPlatformApplications }: Applications) =>
  Object.values(pagesPlatformApplications ?? {}) as Record<string, unknown>[]

export const renderUtils = {
  /** Goes through a record in the order of its keys. */
  mapInAlphabeticalOrder<T, R>(
    record: Record<string, T>,
    act: (value: T, key: string, ordered: Record<string, T>) => R,
    thisValue?: unknown,
  ): R[] {
    // Sorting compares character codes, so 'B' comes before 'a'.
    const ordered = dictionary(
      Object.keys(record)
        .sort()
        .map(key => [key, record[key]!] as const),
    )
    // The callback gets the ordered copy as its third argument, not the record that was passed in.
    return Object.entries(ordered).map(([key, value]) => act.call(thisValue, value, key, ordered))
  },
  noAppsOnSite: (site: Applications): boolean => pagesOf(site).length === 0,
  // The master page is looked up along with the given roots, so an application there counts for
  // whichever pages are rendered, even for an empty list.
  hasPlatformAppOnRenderedRoots: (site: Applications, rootIds: readonly string[]): boolean =>
    pagesOf(site).some(pages => ['masterPage', ...rootIds].some(id => own(pages, id))),
  isWidgetExcludedFromOOIPreview: (widgetId: string): boolean => rareSettings.widgetsWithoutPreview.includes(widgetId),
}
