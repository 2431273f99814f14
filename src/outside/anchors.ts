// The anchors between components, for packages that keep a page as one nested structure.
import type { Anchors } from '../layout/anchors/anchor'
import { type AnchorsRequest, createAnchors, createChildrenAnchors, phoneRows } from '../layout/anchors/createAnchors'
import { enforceAnchors } from '../layout/anchors/enforceAnchors'
import { isSection } from '../layout/anchors/makeRoom'
import * as rows from '../layout/anchors/rows'
import { getNonAnchorableHeight, getNonAnchorableHeightForSkin, type Rules, rules } from '../layout/anchors/rules'
import { chainSections, isWithoutGaps, REGION, sectionsOf } from '../layout/anchors/sections'
import type { MeasureMap } from '../layout/measures'
import type { DataItem, StructureNode } from '../page/records'
import { layoutHelpers } from './layoutHelpers'
import { sharedUtilities } from './utilities'

/** A component with its children in it. */
type Nested = Omit<StructureNode, 'components'> & Record<'components' | 'children' | 'mobileComponents', any>
type Theme = Readonly<Record<string, DataItem>>
type Flags = AnchorsRequest['flags'] & { forceMobileStructure?: boolean }
type Templates = AnchorsRequest['templates']

/**
 * The view decides which children a node has, so the same structure can give different nodes for
 * phones and for desktops.
 */
const childrenOf = (node: Nested, isMobile = false): readonly Nested[] =>
  sharedUtilities.dataUtils.getChildrenData(node, isMobile) as readonly Nested[]
/** All nodes of a nested structure by id, each with the ids of its children. */
function flat(root: Nested, isMobile = false): Record<string, StructureNode> {
  const children = childrenOf(root, isMobile)
  // A shallow copy: the package's node keeps its nested children, while this one lists their ids.
  // Objects such as `layout` are still shared with the package, so whoever changes them here
  // changes them there.
  const own = { ...root, components: children.map(({ id }) => id) } as StructureNode
  // A root `a` that holds `b`, which holds `c`, gives three entries with the children `['b']`,
  // `['c']` and `[]`. Where an id occurs twice, the later node replaces the earlier one.
  return Object.assign({ [root.id]: own }, ...children.map(child => flat(child, isMobile)))
}

function requestFor(root: Nested, theme: Theme, flags: Flags = {}, templates?: Templates, isTight = false) {
  // `createAnchors` exports this holder, and it is filled here before a request is handed over. It
  // is shared by the whole module, and filling it again puts in the same code.
  phoneRows.code = rows
  // A tight request is a mobile one, whatever the flags say. The flag alone gives a mobile request
  // that isn't tight.
  const isMobileView = isTight || Boolean(flags.forceMobileStructure)
  return { rootId: root.id, nodes: flat(root, isMobileView), theme, flags, templates, isMobileView, isTight }
}
/**
 * These nodes don't go through `flat`: their children are still nested nodes, not ids, and the
 * cast merely hides that from the type checker.
 */
const sectionsIn = (master: Nested, isMobile: boolean) =>
  sectionsOf(childrenOf(master, isMobile) as unknown as StructureNode[], isMobile)

export const layoutAnchors = {
  getNonAnchorableHeightForSkin,
  // Without `isTight`, the view depends on `forceMobileStructure` alone, and it is the desktop's
  // when no flags are given.
  createPageAnchors: (root: Nested, theme: Theme, flags?: Flags, templates?: Templates): Anchors =>
    createAnchors(requestFor(root, theme, flags, templates)),
  createChildrenAnchors: (node: Nested, theme: Theme, flags?: Flags, templates?: Templates): Anchors =>
    createChildrenAnchors(node.id, requestFor(node, theme, flags, templates)),
  createMobileTightMasterPageAnchors: (master: Nested, theme: Theme, flags?: Flags): Anchors =>
    createAnchors(requestFor(master, theme, flags, undefined, true)),
  // Each anchor is filed in a list of its own under the component it starts from. This relies on
  // one anchor per component: of two with the same start, `fromEntries` would keep the later.
  createMobileTightSectionsAnchors: (master: Nested): Anchors =>
    Object.fromEntries(chainSections(sectionsIn(master, true)).map(anchor => [anchor.fromComp, [anchor]])),
}

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
/**
 * The names on the left take their values by position, so both lists must stay in the same order.
 */
const [header, pages, footer] = ['HeaderContainer', 'PagesContainer', 'FooterContainer'].map(widget)
export const masterPageLayoutUtils = {
  MASTER_PAGES_SECTIONS: { MOBILE: [header, REGION, pages, footer], DESKTOP: [header, pages, footer] },
  getMasterPageSections: sectionsIn,
  // Gives a pair: the sections first, then the remaining children in their own order. They are
  // told apart by id, so it doesn't matter whether `sectionsOf` returns the same objects.
  getMasterPageChildrenSegregateByIsSection(master: Nested, isMobile: boolean) {
    const sections = sectionsIn(master, isMobile)
    const ids = new Set(sections.map(({ id }) => id))
    return [sections, childrenOf(master, isMobile).filter(({ id }) => !ids.has(id))]
  },
  // Looks at the mobile children in any case. One region among the sections is enough; without
  // one, the sections must have no gaps.
  shouldApplyMobileTightLayout(master: Nested): boolean {
    const sections = sectionsIn(master, true)
    return sections.some(({ componentType }) => componentType === REGION) || isWithoutGaps(sections)
  },
}

/**
 * A component without a layout has neither value, and one without children has no height. A
 * container 300 high with 40 that can't be anchored to gets the height 260.
 */
interface Original {
  top?: number
  height?: number
}
export const originalValuesMapGenerator = {
  /** The designed top of each component, and the height of the room in each container. */
  createOriginalValuesMap: (root: Nested, theme: Theme, isMobile = false): Record<string, Original> =>
    Object.fromEntries(
      Object.values(flat(root, isMobile)).map(({ layout, ...node }): [string, Original] => [
        node.id,
        {
          ...(layout && { top: layoutHelpers.boundingLayout.getBoundingY(layout) }),
          ...(layout &&
            node.components?.length && { height: (layout.height ?? 0) - getNonAnchorableHeight(node, theme) }),
        },
      ]),
    ),
}

/** Our rules in the form in which packages read them: what holds for anchors to a type, and for those from it. */
function ruleOf({ canPush, canBePushed, lock, disablePushRows, skipGroupingForChildren, ...rule }: Rules): object {
  // These two stay in `rule` and are copied only when set, so packages find a missing key rather
  // than `false`. An empty rule gives `allow: true` both ways and the lock `THRESHOLD`.
  const { zeroBottomParentDistance, positiveAnchorToDisplayedOnlyParent } = rule
  return {
    to: { allow: canBePushed ?? true, ...(zeroBottomParentDistance && { zeroBottomParentDistance }) },
    from: {
      allow: canPush ?? true,
      lock: lock ?? 'THRESHOLD',
      ...(positiveAnchorToDisplayedOnlyParent && { positiveAnchorToDisplayedOnlyParent }),
    },
    ...(disablePushRows && { disablePushRows }),
    ...(skipGroupingForChildren && { skipGroupingForChildren }),
  }
}
/**
 * Worked out once, when the module loads. The empty rule under `default` shows what holds where a
 * type sets nothing.
 */
const metadata = Object.fromEntries(
  Object.entries({ default: {}, ...rules }).map(([type, rule]) => [type, ruleOf(rule)]),
)
/**
 * Every caller gets the same object, so a change made by one is seen by all.
 */
export const getComponentsAnchorsMetaData = () => metadata

/** Applies anchors to measures, and returns the components whose place they decided. */
export function enforceNested(
  root: Nested,
  measures: MeasureMap,
  anchors: Anchors = {},
  isMobileView = false,
  isMasterPageOnly = false,
  locked?: Readonly<Record<string, unknown>>,
  only?: Readonly<Record<string, unknown>>,
  ignoreBottomBottomAnchors = false,
): Record<string, StructureNode> {
  // The ids in `anchors` and `measures` have to match this view: a component that is not among its
  // children has no node here.
  const nodes = flat(root, isMobileView)
  const changed = enforceAnchors({
    rootId: root.id,
    measures,
    anchors,
    nodeOf: id => nodes[id],
    // For the master page alone, only sections may move; otherwise every component may.
    canMove: ({ componentType }) => !isMasterPageOnly || isSection(componentType, isMobileView),
    only: only && new Set(Object.keys(only)),
    locked,
    ignoreBottomBottomAnchors,
  })
  // Changed ids without a node are dropped. What is returned are the flat copies, with ids for
  // children, not the package's own nodes.
  return Object.fromEntries(changed.flatMap(id => (nodes[id] ? [[id, nodes[id]]] : [])))
}
