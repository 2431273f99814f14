// Creates the anchors of a page from the designed places of its components.
import { copyIdOf, itemIdOf, templateIdOf } from '../../helpers/copyIds'
import { own } from '../../helpers/records'
import { dictionary, mergeRecords } from '../../model-runtime/kernel/dictionary'
import type { ComponentLayout, DataItem, StructureNode } from '../../page/records'
import type { Anchor, Anchors } from './anchor'
import { findPushes, type Sibling, siblingOf } from './pushes'
import type * as codeOfRows from './rows'
import { getNonAnchorableHeight, isAnchorLocked, rulesOf } from './rules'
import { chainSections, sectionsOf } from './sections'

/**
 * Everything is looked up by id in this one record of nodes, so a change of layout calls for a new
 * request or updated nodes before anchors are created again.
 */
export interface AnchorsRequest {
  rootId: string
  /** The nodes of one page, with their current layouts. */
  nodes: Readonly<Record<string, StructureNode>>
  theme: Readonly<Record<string, DataItem>>
  isMobileView: boolean
  /** Whether the sections of the master page follow each other without gaps, as on phones. */
  isTight: boolean
  /**
   * All flags are optional, and an absent one turns its behaviour off or counts as a gap of 0.
   */
  flags: {
    headerPagesContainerLegacyGap?: number
    pagesContainerFooterLegacyGap?: number
    useDesktopSectionsLayout?: boolean
    pushRows?: boolean
    applyGroupingAnchors?: boolean
  }
  /** For each repeater whose items share their anchors, the id of the item that was designed. */
  templates?: Readonly<Record<string, string | undefined>> | undefined
}

/** Lets components that are side by side move together. Only phones load the code for it. */
export const phoneRows: { code?: typeof codeOfRows } = {}

const MASTER_PAGE = 'masterPage'
const PAGES_CONTAINER = 'PAGES_CONTAINER'

/**
 * An unknown root gives no anchors. For the master page of a phone without gaps, the usual anchors
 * are made first and the lists of the sections are then replaced, so components between the
 * sections keep theirs.
 */
export function createAnchors(request: AnchorsRequest): Anchors {
  const { rootId, nodes, isMobileView, isTight } = request
  const root = own(nodes, rootId)
  if (!root) return {}
  const anchors = anchorsIn(root, request)
  if (rootId !== MASTER_PAGE || !isMobileView || !isTight) return anchors
  return mergeRecords(anchors, tightAnchors(anchors, childrenOf(root, request)))
}

/**
 * The anchors inside a component, at every level. The items of a repeater get theirs from the item that was designed.
 */
function anchorsIn(root: StructureNode, request: AnchorsRequest): Anchors {
  // One record for all levels, filled from the top down.
  const found = dictionary<readonly Anchor[] | undefined>()
  const walk = (node: StructureNode): void => {
    const children = childrenOf(node, request)
    if (!children.length) return
    Object.assign(found, anchorsOfChildren(node, children, request))
    // For a repeater with a designed item, the line above has already added the anchors inside all
    // items. Walking on would overwrite them with the distances of each item's own layout.
    if (!own(request.templates, node.id)) children.forEach(walk)
  }
  walk(root)
  return found
}

/**
 * Ids without a node are skipped, so a child that is missing from the request neither pushes nor
 * is pushed.
 */
const childrenOf = ({ components = [] }: StructureNode, { nodes }: AnchorsRequest): StructureNode[] =>
  components.flatMap(id => own(nodes, id) ?? [])

/** The anchors among the direct children of a component. */
export function createChildrenAnchors(id: string, request: AnchorsRequest): Anchors {
  const parent = own(request.nodes, id)
  const children = parent ? childrenOf(parent, request) : []
  return children.length ? anchorsOfChildren(parent!, children, request) : {}
}

/**
 * Expects at least one child; both callers check that.
 */
function anchorsOfChildren(
  parent: StructureNode,
  children: readonly StructureNode[],
  request: AnchorsRequest,
): Anchors {
  if (parent.type === 'Document') return anchorsOfMasterPage(parent, children, request)
  // These lie between the items themselves; those inside the items are added from the template
  // below.
  const anchors = anchorsAmong(parent, children, request)
  const templateItem = own(request.templates, parent.id)
  return templateItem ? mergeRecords(anchors, anchorsOfItems(children, templateItem, request)) : anchors
}

/** The anchors among some siblings. Nothing pushes the node `held`. */
function anchorsAmong(
  parent: StructureNode,
  children: readonly StructureNode[],
  request: AnchorsRequest,
  held?: StructureNode,
): Anchors {
  const { disablePushRows, skipGroupingForChildren } = rulesOf(parent.componentType)
  const { pushRows = false, applyGroupingAnchors } = request.flags
  // Rows are grouped only if the flag is set, the parent allows it and the code for phones has
  // been put in place. Otherwise the components are used as they are.
  const rows = applyGroupingAnchors && !skipGroupingForChildren ? phoneRows.code : undefined
  const nodes = rows?.groupRows(children) ?? children
  const siblings = nodes.map(node => siblingOf(node, node === held))
  // Fills the `pushes` of the siblings in place, so it has to run before anything below reads
  // them.
  findPushes(siblings, pushRows && !disablePushRows)

  const below = belowPages(siblings)
  const anchors = dictionary(siblings.map(sibling => [sibling.node.id, anchorsOf(sibling, parent, request, below)]))
  // Getting the same array back means that nothing was grouped, and the anchors already name real
  // components.
  if (!rows || nodes === children) return anchors
  return rows.ungroupAnchors(anchors, [...nodes, parent], anchorsInGroups(nodes.filter(rows.isGroup), request))
}

function anchorsInGroups(groups: readonly codeOfRows.Group[], request: AnchorsRequest): Anchors {
  // Each group plays the parent of its members here. Empty flags stop the members from being
  // grouped again, and anchors to the group's own bottom are dropped because a group is no
  // component of the page.
  const lists = groups.flatMap(group =>
    Object.entries(anchorsAmong(group, group.members, { ...request, flags: {} })).map(
      ([id, list]) => [id, list?.filter(anchor => anchor.targetComponent !== group.id)] as const,
    ),
  )
  return dictionary(lists)
}

/** The siblings that the pages push. They have no designed place, because pages differ in height. */
function belowPages(siblings: readonly Sibling[]): ReadonlySet<Sibling | undefined> {
  const below = new Set<Sibling | undefined>()
  const walk = (sibling: Sibling | undefined): void => {
    for (const next of sibling?.pushes.keys() ?? []) {
      if (below.has(next)) continue
      below.add(next)
      walk(next)
    }
  }
  walk(siblings.find(({ node }) => node.id === PAGES_CONTAINER))
  return below
}

const storedAnchors = ({ layout }: StructureNode): readonly Anchor[] | undefined =>
  layout?.anchors as Anchor[] | undefined

function anchorsOf(
  sibling: Sibling,
  parent: StructureNode,
  request: AnchorsRequest,
  below: ReadonlySet<Sibling | undefined>,
): readonly Anchor[] {
  const { node, bounds, bottom, pushes } = sibling
  // A component that pushes nothing gets no anchors even if some are stored. An empty stored list
  // does count, and gives none either. The list is copied, so that the result doesn't share it
  // with the layout.
  const stored = pushes.size && storedAnchors(node)
  if (stored) return [...stored]
  return [...pushes].map(([target, pushType]): Anchor => {
    const type = target ? pushType : 'BOTTOM_PARENT'
    // An undefined target is the parent, whose distance is measured to its bottom. For siblings
    // the distance runs to the target's top, from the top of the pushing one for TOP_TOP and
    // otherwise from its bottom, so it is negative where they overlap.
    const { distance, originalValue } = target
      ? {
          distance: target.bounds.y - (pushType === 'TOP_TOP' ? bounds.y : bottom),
          originalValue: pushType === 'BOTTOM_TOP' && below.has(target) ? 0 : target.bounds.y,
        }
      : toBottom(sibling, parent, request)
    // A distance that is not a number becomes 0, but the decision to lock it sees the value as
    // computed.
    return {
      type,
      fromComp: node.id,
      targetComponent: (target?.node ?? parent).id,
      distance: distance || 0,
      locked: isAnchorLocked(type, node.componentType, distance),
      originalValue,
    }
  })
}

/** The distance to the bottom of the parent, without the edge that the parent's skin draws there. */
function toBottom(
  { node, bottom }: Sibling,
  parent: StructureNode,
  { theme }: AnchorsRequest,
): Pick<Anchor, 'distance' | 'originalValue'> {
  // These two end with their content, so neither a distance nor a designed height is kept.
  if ([MASTER_PAGE, PAGES_CONTAINER].includes(parent.id)) return { distance: 0, originalValue: 0 }
  const originalValue = parent.layout?.height ?? 0
  if (rulesOf(parent.componentType).zeroBottomParentDistance) return { distance: 0, originalValue }
  // With a parent 1000 high, an edge of 17 and a component that ends at 100, the distance is 1000
  // - 17 - 100 = 883. It is negative if the component reaches beyond that edge.
  const distance = originalValue - getNonAnchorableHeight(parent, theme) - bottom
  // Applies only inside an item of a repeater, and only to component types with this rule; others
  // keep a negative distance.
  const staysInside = rulesOf(node.componentType).positiveAnchorToDisplayedOnlyParent && itemIdOf(parent.id) !== ''
  return { distance: staysInside ? Math.max(0, distance) : distance, originalValue }
}

/** The anchors of all items of a repeater. They keep the distances of the item that was designed. */
function anchorsOfItems(items: readonly StructureNode[], templateItem: string, request: AnchorsRequest): Anchors {
  // If the designed item is not among the children, the first one serves as the template.
  const designed = items.find(item => itemIdOf(item.id) === templateItem) ?? items[0]!
  // Without the templates, a repeater inside the item is walked like any other component.
  const template = Object.entries(anchorsIn(designed, { ...request, templates: undefined }))
  return dictionary(
    items.flatMap(item => {
      const itemId = itemIdOf(item.id)
      // Moves an id from the designed item to another one: for the item "one", "title__two"
      // becomes "title__one".
      const inItem = (copy: string): string => copyIdOf(templateIdOf(copy), itemId)
      return template.map(
        ([from, list]) =>
          [
            inItem(from),
            list?.map(anchor => ({
              ...anchor,
              fromComp: inItem(anchor.fromComp),
              targetComponent: inItem(anchor.targetComponent),
            })),
          ] as const,
      )
    }),
  )
}

function anchorsOfMasterPage(
  master: StructureNode,
  children: readonly StructureNode[],
  request: AnchorsRequest,
): Anchors {
  const { flags, isMobileView } = request
  // Any result here rules out the layout by sections, even when it is the unchanged list: the
  // pages do overlap the header then, but nothing stored says where they begin.
  const corrected = pagesBelowHeader(master, children, isMobileView)
  if (!corrected && flags.useDesktopSectionsLayout && !isMobileView) return anchorsOfSections(master, children, request)
  return anchorsAmong(master, corrected ?? children, request)
}

/**
 * Uses the bottom that pushes are measured from, so both agree for the same node.
 */
const bottomOf = (node: StructureNode): number => siblingOf(node).bottom
/** In older documents the pages may lie over the header, and only the stored anchors say where they really begin. */
function pagesBelowHeader(
  master: StructureNode,
  children: readonly StructureNode[],
  isMobileView: boolean,
): readonly StructureNode[] | undefined {
  const [header, pages, footer] = ['SITE_HEADER', PAGES_CONTAINER, 'SITE_FOOTER'].map(id =>
    children.find(node => node.id === id),
  )
  const { y: headerTop = 0, height: headerHeight = 0 }: ComponentLayout = header?.layout ?? {}
  // Pages that begin exactly at the bottom of the header don't overlap it and need no correction.
  if (!header || !pages || !footer || (pages.layout?.y ?? 0) >= headerTop + headerHeight) return undefined
  const y = topOfPages()
  if (y === undefined) return children
  // The height is set so that the pages still end at the top of the footer. With the header ending
  // at 100, a stored distance of 15 and the footer at 1000, they begin at 115 and are 885 high.
  // The node is a changed copy; the one in the request stays as it was.
  const moved = { ...pages, layout: { ...pages.layout, y, height: (footer.layout?.y ?? 0) - y } }
  return children.map(node => (node === pages ? moved : node))

  function topOfPages(): number | undefined {
    // The first anchor of the master page counts whatever its type, and comes before those of its
    // children. On phones its distance is ignored and the pages begin right at the bottom of the
    // header.
    const stored = storedAnchors(master)?.[0]
    if (stored) return bottomOf(header!) + (isMobileView ? 0 : stored.distance)
    const above = children.flatMap(node => {
      const anchor = storedAnchors(node)?.find(
        ({ type, targetComponent }) => type === 'BOTTOM_TOP' && targetComponent === PAGES_CONTAINER,
      )
      return anchor ? [{ bottom: bottomOf(node), distance: anchor.distance }] : []
    })
    // Several components may push the pages; the one that ends lowest decides. The sort works on a
    // list made just above, so the children keep their order.
    const [lowest] = above.sort((a, b) => b.bottom - a.bottom)
    return lowest && lowest.bottom + lowest.distance
  }
}

/** Anchors of the master page in which the sections follow each other, whatever components are between them. */
function anchorsOfSections(
  master: StructureNode,
  children: readonly StructureNode[],
  request: AnchorsRequest,
): Anchors {
  const { headerPagesContainerLegacyGap = 0, pagesContainerFooterLegacyGap = 0 } = request.flags
  const sections = sectionsOf(children, false)
  const header = sections.find(({ id }) => id === 'SITE_HEADER')
  const others = children.filter(node => !sections.includes(node))
  // The header takes part so that it can push the components below it, but is held so that none of
  // them pushes it. The other sections are left out, so loose components don't get anchors to the
  // pages or the footer.
  const anchors = anchorsAmong(master, header ? [header, ...others] : others, request, header)
  const gapAfter = (id: string, next: string): number =>
    id === 'SITE_HEADER' && next === PAGES_CONTAINER
      ? headerPagesContainerLegacyGap
      : id === PAGES_CONTAINER && next === 'SITE_FOOTER'
        ? pagesContainerFooterLegacyGap
        : 0
  // Adds the link to the next section after the anchors that a section already has. Only the
  // header can have some, as the other sections took no part above.
  const chain = chainSections(sections, gapAfter).map(
    anchor => [anchor.fromComp, [...(anchors[anchor.fromComp] ?? []), anchor]] as const,
  )
  return mergeRecords(anchors, dictionary(chain))
}

function tightAnchors(anchors: Anchors, children: readonly StructureNode[]): Anchors {
  const sections = sectionsOf(children, true)
  // Anchors from a section to another section or to the bottom of the master page give way to the
  // chain. Those to other components stay, such as one from a region to a logo.
  const replaced = new Set([MASTER_PAGE, ...sections.map(({ id }) => id)])
  return dictionary(
    chainSections(sections).map(anchor => {
      const others = anchors[anchor.fromComp]?.filter(({ targetComponent }) => !replaced.has(targetComponent)) ?? []
      return [anchor.fromComp, [...others, anchor]]
    }),
  )
}
