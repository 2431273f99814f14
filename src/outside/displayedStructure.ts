// Modules for external packages that need a page as it is shown: without the components that its modes hide, with the
// places of all others, or with marks on those that hold applications.
import { pickBy } from 'es-toolkit'
import { own } from '../helpers/records'
import type { Box } from '../layout/place'
import { placeOf } from '../layout/placeOf'
import { copyDeep } from '../model-runtime'
import type { StructureNode } from '../page/records'
import type { JsonDal } from './dataAccess/jsonDal'
import type { Pointer } from './dataAccess/pointer'
import { type ActiveModes, modesOf } from './modes'

/** A node in which the children stand themselves, not their ids. */
type Node = Omit<StructureNode, 'components' | 'children' | 'mobileComponents'> & {
  [list in 'components' | 'children' | 'mobileComponents']?: readonly Node[]
}
/**
 * Gets the node as stored, before the changes of its modes, and whatever the caller gave after the
 * root id.
 */
type PlugIn = (node: Node, ...given: unknown[]) => Node

/** Packages may write the nodes of their components anew. `freeze` gets both tables. */
export function createJsonUpdaterRegistrar(freeze: (table: object) => void) {
  // The tables have no prototype, so a type named like a built-in property finds nothing unless it
  // was registered. `freeze` gets each table while it is still empty; entries are written into
  // that same object later, so the callback must leave it writable.
  const tableOf = <T>() => {
    const table: Record<string, T> = Object.create(null)
    freeze(table)
    return {
      register: (componentType: string, entry: T): void => void (table[componentType] = entry),
      read: (componentType: string): T | undefined => table[componentType],
    }
  }
  const [plugIns, layouters] = [tableOf<PlugIn>(), tableOf<unknown>()]
  return {
    registerPlugin: plugIns.register,
    getCompPlugin: plugIns.read,
    registerLayouterComp: layouters.register,
    getCompLayouter: layouters.read,
  }
}

interface Look {
  /**
   * Holds only modes that are on. The functions that build a look drop the others, because
   * `changesOf` takes a map with no entries to mean that no mode is active.
   */
  active: ActiveModes
  rewrite?: (node: Node) => Node | undefined
}
/** All that the active modes change in a node. Later changes win. */
function changesOf(node: Node, active: ActiveModes): Partial<Node> & { isHiddenByModes?: boolean } {
  // An override needs all its modes to be active. One without `modeIds` would match even with no
  // active mode, as `every` is true for an empty list; the check of the length prevents that.
  const overrides = (modesOf(node as StructureNode).overrides ?? []).filter(
    ({ modeIds = [] }) => Object.keys(active).length > 0 && modeIds.every(id => own(active, id)),
  )
  // The merge is shallow: a later `layout` replaces an earlier one whole, so `{ x: 2, y: 5 }`
  // followed by `{ x: 3 }` leaves no `y`.
  const { modeIds, ...changes } = Object.assign({}, ...overrides)
  return changes
}
function isShown(node: Node, active: ActiveModes): boolean {
  const isHidden = changesOf(node, active).isHiddenByModes
  // An active override has the last word, also when it says false. Only if none speaks of hiding
  // does the node's own setting count.
  return isHidden === undefined ? !modesOf(node as StructureNode).isHiddenByModes : !isHidden
}

function displayed(node: Node, look: Look): Node {
  const { modes, children, components, mobileComponents, ...fields } = node
  // `isHiddenByModes` is taken out because it has served its purpose in the parent's filter and
  // must not appear in the result.
  const { isHiddenByModes, ...changes } = changesOf(node, look.active)
  const other = look.rewrite?.(node)
  const source = other ?? node
  // Of a rewritten node we take only these three fields and its lists of children. A plug-in must
  // return the fields that it leaves unchanged too: a missing `layout` would replace the node's
  // own with undefined.
  const rewritten = other && { layout: other.layout, componentType: other.componentType, skin: other['skin'] }
  // A node with `children` gives that list, and otherwise `components`; it never gives both. The
  // mobile list is handled beside it.
  const lists = [source.children ? 'children' : 'components', 'mobileComponents'] as const
  // The order settles conflicts: the node's own fields first, then the plug-in's, then the changes
  // of the active modes, which win.
  return {
    ...copyDeep({ ...fields, ...rewritten, ...changes }),
    ...(modes?.definitions && { modes: { definitions: copyDeep(modes.definitions) } }),
    ...Object.fromEntries(
      lists.flatMap(list => {
        // Hidden children are dropped before the descent, so all that they contain goes with them,
        // whatever its own modes say.
        const shown = source[list]?.filter(child => isShown(child, look.active)).map(child => displayed(child, look))
        // A list that was absent stays absent, while one whose children are all hidden becomes an
        // empty list.
        return shown ? [[list, shown]] : []
      }),
    ),
  } as Node
}

interface PageData {
  structure: Node
  data?: unknown
}
type Json = Node | PageData | Readonly<Record<string, PageData>>

export const createFullToDisplayedJson = (registrar: ReturnType<typeof createJsonUpdaterRegistrar>) => {
  /** What is given after the root goes to the packages that write nodes anew. */
  function getDisplayedJson(
    json: Json | null | undefined,
    activeModes: Readonly<Record<string, ActiveModes>> = {},
    rootId = '',
    ...given: unknown[]
  ): object {
    const look = (root: string): Look => ({
      active: pickBy(own(activeModes, root) ?? {}, Boolean),
      // Plug-ins run only if the first extra argument is truthy. With no plug-in for the type the
      // answer is undefined, and the node is used as it stands.
      rewrite: node => (given[0] ? registrar.getCompPlugin(node.componentType)?.(node, ...given) : undefined),
    })
    // The active modes are found by the id of the structure, not by the key under which the page
    // is stored.
    const page = ({ structure, ...others }: PageData): PageData => ({
      ...copyDeep(others),
      structure: displayed(structure, look(structure.id)),
    })
    if (!json) return {}
    // A bare node is told by its type. It is the only form for which `rootId` matters, as pages
    // bring their own id.
    if ('componentType' in json || (json as { type?: unknown }).type === 'Document')
      return { structure: displayed(json as Node, look(rootId)) }
    if ('structure' in json) return page(json as PageData)
    return Object.fromEntries(Object.entries(json).map(([id, one]) => [id, page(one as PageData)]))
  }
  return {
    getDisplayedJson,
    // Gives no `rewrite`, so plug-ins have no part in this path.
    applyModesOnSerializedStructure: (node: Node, active: ActiveModes = {}): Node =>
      displayed(node, { active: pickBy(active, Boolean) }),
  }
}

export const structureDimensions = {
  /** The places of all components, each in its parent. */
  createDimensionsMap(
    root: Node,
    screen: { width: number; height: number },
    siteWidth: number,
    isMobile = false,
  ): Record<string, Box> {
    const { x = 0, y = 0, width = 0, height = 0 } = root.layout ?? {}
    const places: Record<string, Box> = { [root.id]: { x, y, width, height } }
    const placeAll = (children: readonly Node[] = [], parent: Box): void => {
      for (const { id, layout, components, children: below } of children) {
        // The parent's place must be known first, so the walk goes from the top down. The result
        // is flat, with one entry for each id.
        const place = placeOf(layout ?? {}, parent, screen, siteWidth)
        places[id] = place
        placeAll(components ?? below, place)
      }
    }
    // The mobile list is read at the root only; deeper levels use `components` or `children` on
    // phones too.
    placeAll(isMobile ? root.mobileComponents : (root.components ?? root.children), places[root.id]!)
    return places
  },
}

const stubTypes = [
  ...['TPAGluedWidget', 'TPASection', 'TPAMultiSection', 'TPAWidget'].map(
    name => `wysiwyg.viewer.components.tpapps.${name}`,
  ),
  'quvapps.integration.components.AppPage',
]
interface Runner {
  runImmediately(act: () => void): void
}
interface Components {
  components: { getPage(pageId: string, viewMode: string): Pointer; getChildren(pointer: Pointer): Pointer[] }
}
const MARKS = 'pageStubComponents'

/** Marks what is an application or holds one, so that a page can be shown with only those parts. */
export const stubPageUtil = {
  stubifyPage(
    runner: Runner,
    dal: Pick<JsonDal, 'get' | 'setByPath'>,
    { components }: Components,
    viewMode: string,
    pageId: string,
  ): void {
    runner.runImmediately(() => {
      const marks: Record<string, boolean> = {}
      const mark = (pointer: Pointer): boolean => {
        const below = components.getChildren(pointer).map(mark)
        // Only a component without children is judged by its type; any other takes its mark from
        // those below it. `map` followed by `includes` visits all children, whereas `some` would
        // stop at the first hit and leave later siblings without a mark.
        return (marks[pointer.id] = below.length
          ? below.includes(true)
          : stubTypes.includes(dal.get(pointer)?.componentType))
      }
      mark(components.getPage(pageId, viewMode))
      // The table is written once, when the walk is complete, so no reader finds a page marked in
      // part.
      dal.setByPath([MARKS, pageId], marks)
    })
  },
  clearStubifyPageData(runner: Runner, dal: Pick<JsonDal, 'setByPath'>, pageId: string): void {
    // Leaves an empty table at the path rather than removing the entry.
    runner.runImmediately(() => dal.setByPath([MARKS, pageId], {}))
  },
}
