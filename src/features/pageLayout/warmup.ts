// Lays out the server's markup before the viewer has loaded, with the data that came with it.
import { everydayLayouters } from '../../components/layouters'
import { nextTask } from '../../frames/nextTask'
import { MOBILE_WIDTH } from '../../helpers/look/siteWidth'
import type { Anchors } from '../../layout/anchors/anchor'
import type { LayoutSite } from '../../layout/layouter'
import { siteXForDesktop } from '../../layout/place'
import { byType } from '../../layout/run'
import { layOutChangedInSteps } from '../../layout/unchanged'
import { QUERY_TO_MAP_NAME } from '../../model-runtime/constants'
import type { DataItem, StructureNode, WarmupData } from '../../page/records'

const layouters = byType(everydayLayouters)
/** Only their own layouters know how high cards are in a row, or which slide counts. */
const arrangers = /\.(Repeater|\w+SlideShow|State(Box|Strip))$/
/**
 * Whether more than half a line sticks out of a card. The server doesn't know the letters of every font, so copies with
 * longer texts may be too low. Uneven cards are better than texts on top of each other.
 */
function isTooLow(id: string): boolean {
  const { scrollHeight = 0, clientHeight = 0 } = document.getElementById(id) ?? {}
  return scrollHeight > clientHeight + 12
}

function siteOf({ layoutData, rootNavigationInfo }: WarmupData): LayoutSite {
  const { displayedPagesData, anchorsMap, isMobileView } = layoutData
  const pages = Object.values(displayedPagesData)
  const nodes: Record<string, StructureNode> = Object.assign(
    {},
    layoutData.ssr.aspectsComponentStructures,
    ...pages.map(({ structure }) => structure['DESKTOP']),
  )
  // Their content stays as the server drew it.
  const leaveOut = (id: string): void => {
    nodes[id]?.components?.forEach(leaveOut)
    delete nodes[id]
  }
  for (const { componentType, components = [] } of Object.values(nodes)) {
    const isOverfull = componentType.endsWith('.Repeater') && components.some(isTooLow)
    if (arrangers.test(componentType) && !isOverfull) components.forEach(leaveOut)
  }
  const find = (map: string, id: string): DataItem | undefined => pages.flatMap(({ data }) => data[map]?.[id] ?? [])[0]
  const frame = find('document_data', 'masterPage')
  const siteWidth = isMobileView ? MOBILE_WIDTH : (frame?.['renderModifiers']?.siteWidth ?? 980)
  return {
    mechanism: anchorsMap ? 'anchors' : 'mesh',
    isMobileView,
    isMobileDevice: isMobileView,
    siteWidth,
    siteX: isMobileView ? 0 : siteXForDesktop(siteWidth, document.body.clientWidth),
    bannerHeight: 0,
    primaryPageId: rootNavigationInfo.pageId ?? '',
    settings: frame?.['layoutSettings'] ?? {},
    node: id => nodes[id],
    item: (node, query) => find(QUERY_TO_MAP_NAME[query], String(node[query] ?? '').replace('#', '')) ?? null,
    anchors: id => anchorsMap?.[id]?.[isMobileView ? 'MOBILE' : 'DESKTOP'] as Anchors | undefined,
    isOpen: () => false,
    // Rare components keep the size that the server gave them: their layouters aren't here.
    isToCome: type => !layouters.has(type),
  }
}

/** How long a task may take, in milliseconds. */
const TASK = 8

/** Whatever changes between the tasks, the viewer measures anew what looks different then. */
export async function layOutWarmup({ document }: Window, warmupData: WarmupData): Promise<void> {
  const { displayedPagesData } = warmupData.layoutData
  const ids = Object.values(displayedPagesData).flatMap(({ structure }) => Object.keys(structure['DESKTOP'] ?? {}))
  const roots = Object.keys(displayedPagesData)
  const request = { site: siteOf(warmupData), layouters, plain: everydayLayouters, document, roots, ids }
  let end = 0
  for (const _ of layOutChangedInSteps(request)) {
    if (performance.now() < end) continue
    await nextTask()
    end = performance.now() + TASK
  }
}
