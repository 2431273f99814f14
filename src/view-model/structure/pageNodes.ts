// The structure nodes of each shown page (master page, page and popup), separately, as the layout needs them.
import { own } from '../../helpers/records'
import { dictionary, lookUp, record, value } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { isLandingPage } from '../site/pages'
import { currentRootIds } from '../site/site'
import { layoutOf } from './component'
import type { Nodes } from './pageStructure'
import { structure } from './structure'

export const drawnPageIds = value($ => $(currentRootIds).filter(id => $(structure, id)))

const component = (name: string): string => `wysiwyg.viewer.components.${name}`
const keptOnLandingPages = ['PageGroup', 'PagesContainer', 'QuickActionBar', 'BackToTopButton', 'SiteBackground'].map(
  component,
)
export const isKeptOnLandingPages = (type: string): boolean => keptOnLandingPages.includes(type)

/**
 * The changed nodes of the master page on landing pages: there the page begins at the top, where others have the
 * header.
 */
export const landingMasterPage = record(($): Nodes => {
  const [master, pages] = [$(structure, 'masterPage'), $(structure, 'PAGES_CONTAINER')]
  if (!$(isLandingPage) || !master || !pages) return {}
  const components = master.components?.filter(id => isKeptOnLandingPages($(structure, id)?.componentType ?? ''))
  return {
    masterPage: { ...master, ...(components && { components }) },
    PAGES_CONTAINER: { ...pages, layout: { ...layoutOf(pages, $), y: 0 }, layoutQuery: undefined } as StructureNode,
  }
})

/**
 * The nodes with their current layouts. Pages are laid out separately, so the container of pages has no children here.
 */
const nodes = record(($): Record<string, Nodes> => {
  const pages = dictionary($(drawnPageIds).map((id): [string, Nodes] => [id, dictionary()]))
  for (const node of Object.values($(structure))) {
    const page = own(pages, node.metaData?.pageId)
    if (!page) continue
    const onLandingPage = own($(landingMasterPage), node.id)
    if (onLandingPage) {
      page[node.id] = onLandingPage
      continue
    }
    const layout = node.layoutQuery ? layoutOf(node, $) : node.layout
    const isPagesContainer = node.id === 'SITE_PAGES'
    page[node.id] =
      layout === node.layout && !isPagesContainer
        ? node
        : { ...node, ...(layout && { layout }), ...(isPagesContainer && { components: [] }) }
  }
  return pages
})
/** The nodes of each page. The record keeps its identity while it holds the same nodes. */
export const nodesByPage = lookUp(drawnPageIds, (id, $): Nodes => $(nodes, id) ?? {}, 1)
