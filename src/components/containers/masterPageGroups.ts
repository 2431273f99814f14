// Groups the children of the master page into layers and puts these in order, for sites with grids.

interface ChildLayout {
  fixedPosition?: boolean
  docked?: unknown
}
type Layouts = Readonly<Record<string, ChildLayout | undefined>>

export interface ChildrenGroup {
  /**
   * A section of the master page, components shown on all pages, components docked to the window, or a single fixed
   * one.
   */
  type: 'STRUCTURAL' | 'SOAP' | 'PINNED' | 'OTHER'
  /** The ids of the components, in their order. */
  components: string[]
  id?: string
  zIndex?: number
}

const HEADER = 'SITE_HEADER'
const PAGES = 'PAGES_CONTAINER'
const FOOTER = 'SITE_FOOTER'
const structural = [HEADER, FOOTER, PAGES, 'BACK_TO_TOP_BUTTON']
const structuralOnMobile = [...structural, 'SOSP_CONTAINER_CUSTOM_ID', 'QUICK_ACTION_BAR']

export function getMasterPageChildrenGroups(
  ids: readonly string[],
  layouts: Layouts,
  isMobileView: boolean,
): ChildrenGroup[] {
  const ownGroups = isMobileView ? structuralOnMobile : structural
  const isFixed = (id: string): boolean => layouts[id]?.fixedPosition === true
  const groups: ChildrenGroup[] = []
  let pinned: string[] = []
  let shownOnAll: string[] = []
  let anchor = ''

  for (const id of ids) {
    if (isFixed(id) && layouts[id]?.docked && !ownGroups.includes(id)) {
      pinned.push(id)
      continue
    }
    if (id === PAGES || ((id === HEADER || id === FOOTER) && isFixed(id))) {
      anchor = id
      if (pinned.length) groups.push({ type: 'PINNED', id: `pinnedBefore${id}`, components: pinned })
      pinned = []
    }
    if (id === PAGES && shownOnAll.length) {
      groups.push({ type: 'SOAP', id: 'soapBeforePagesContainer', components: shownOnAll })
      shownOnAll = []
    }
    if (ownGroups.includes(id)) groups.push({ type: 'STRUCTURAL', components: [id] })
    else if (isFixed(id)) groups.push({ type: 'OTHER', components: [id] })
    else shownOnAll.push(id)
  }

  if (pinned.length)
    groups.splice(placeOfLastPinned(groups, pinned, anchor, ids), 0, {
      type: 'PINNED',
      id: `pinnedAfter${anchor}`,
      components: pinned,
    })
  if (shownOnAll.length)
    groups.splice(positionOf(groups, PAGES) + 1, 0, {
      type: 'SOAP',
      id: 'soapAfterPagesContainer',
      components: shownOnAll,
    })
  return groups
}

/** The index for the last group of docked components: before the fixed ones that follow all of them. */
function placeOfLastPinned(
  groups: readonly ChildrenGroup[],
  pinned: readonly string[],
  anchor: string,
  ids: readonly string[],
): number {
  const last = ids.indexOf(pinned.at(-1)!)
  let place = groups.length
  for (let at = place - 1; at >= 0; at--) {
    const { type, components } = groups[at]!
    if (type === 'STRUCTURAL' && components[0] === anchor) break
    if (type !== 'OTHER') continue
    if (last > ids.indexOf(components[0]!)) break
    place = at
  }
  return place
}

const nameOf = ({ id, components }: ChildrenGroup): string => id ?? components[0]!
const positionOf = (groups: readonly ChildrenGroup[], name: string): number =>
  groups.findIndex(group => nameOf(group) === name)

/**
 * Sorts the groups from top to bottom, for screen readers. The z-indexes make sure that each component still covers
 * the same ones.
 */
export function inVisualOrder(
  groups: readonly ChildrenGroup[],
  layouts: Layouts,
): { groups: ChildrenGroup[]; zIndexes: Record<string, number> } {
  const header = positionOf(groups, HEADER)
  const pages = positionOf(groups, PAGES)
  const footer = positionOf(groups, FOOTER)
  if (Math.min(header, pages, footer) < 0) return { groups: [...groups], zIndexes: {} }

  const [headerZ, footerZ] = [zIndexOf(header, pages, footer), zIndexOf(footer, pages, header)]
  const last = groups.find(({ id }) => id?.startsWith('pinnedAfter'))?.id ?? ''
  const steps: [name: string, zIndex: number, isLayer?: boolean][] = [
    [`pinnedBefore${HEADER}`, headerZ, true],
    [HEADER, headerZ],
    ['SOSP_CONTAINER_CUSTOM_ID', headerZ],
    [`pinnedBefore${PAGES}`, 50, true],
    ['soapBeforePagesContainer', 50],
    [PAGES, 50],
    ['soapAfterPagesContainer', 50],
    [`pinnedBefore${FOOTER}`, footerZ, true],
    [FOOTER, footerZ],
    ['BACK_TO_TOP_BUTTON', 52, true],
    ['QUICK_ACTION_BAR', 52, true],
    [last, 52, true],
  ]
  const ordered = new Set<ChildrenGroup>()
  const zIndexes: Record<string, number> = {}
  const move = (group: ChildrenGroup, zIndex: number): void => {
    zIndexes[group.components[0]!] = zIndex
    ordered.add(group)
  }
  for (const [name, zIndex, isLayer] of steps) {
    const at = positionOf(groups, name)
    if (at < 0) continue
    // Fixed components before a group move together with it.
    let first = at
    while (groups[first - 1]?.type === 'OTHER') first--
    groups.slice(first, at).forEach(group => move(group, zIndex))
    ordered.add(isLayer ? { ...groups[at]!, zIndex } : groups[at]!)
  }
  const moved = new Set([...ordered].map(nameOf))
  groups.filter(group => !moved.has(nameOf(group))).forEach(group => move(group, 52))

  if (layouts[HEADER]?.fixedPosition) zIndexes[HEADER] = headerZ
  else if (header > pages) zIndexes[HEADER] = 50
  if (layouts[FOOTER]?.fixedPosition) zIndexes[FOOTER] = footerZ
  return { groups: [...ordered], zIndexes }
}

/** The z-index of the header or footer. That of the pages is 50. */
function zIndexOf(own: number, pages: number, other: number): number {
  if (pages < own && pages < other) return own < other ? 51 : 52
  if (pages > own && pages > other) return own < other ? 48 : 49
  return own < pages ? 49 : 51
}
