// Finds components, their parents and their children, and returns pointers to them. In the displayed data, a page is a
// flat record of components by id, and each component lists the ids of its children. In the full data, components
// contain their children.
import { isRecord } from '../../helpers/records'
import { COMP_IDS, LANDING_PAGES_COMP_IDS } from './constants'
import type { Path } from './paths'
import { type Generator, type GetItem, type Pointer, pointerGeneratorsRegistry } from './pointer'
import type { BoundCache } from './pointersCache'

type Maybe = Pointer | undefined
type Accepts = (component: any) => unknown

const MASTER = 'masterPage'

/**
 * Chooses the list of children to follow. The list specific to the view mode wins if the component
 * has one, even an empty one, as an empty array is truthy. Otherwise, and also for a missing
 * component, the name is `components`.
 */
const getChildrenPropertyName = (component: any, viewMode: string): string => {
  const own = viewMode === 'MOBILE' ? 'mobileComponents' : 'children'
  return component?.[own] ? own : 'components'
}
/**
 * The master page is also recognized by its `children` list, so it is found even if its record has
 * no matching id.
 */
const isComponentWithId = (id: string, component: any): boolean =>
  isRecord(component) && (component['id'] === id || (id === MASTER && Boolean(component['children'])))

/**
 * The path from `root` to the first accepted component. It alternates the names of child lists and positions in them.
 */
export function getComponentPath(root: any, accepts: Accepts, viewMode: string): Path | undefined {
  // An empty path means that `root` itself is accepted. It is truthy, so the caller's check of
  // `below` still counts it as a match.
  if (accepts(root)) return []
  const name = getChildrenPropertyName(root, viewMode)
  // The search goes depth first: a child's whole subtree is tried before its next sibling. For a
  // page with `box` (containing `photo`) and `text`, `photo` is at `['components', 0,
  // 'components', 0]` and `text` at `['components', 1]`.
  for (const [index, child] of ((root?.[name] ?? []) as unknown[]).entries()) {
    const below = getComponentPath(child, accepts, viewMode)
    if (below) return [name, index, ...below]
  }
  return undefined
}

const nestedPage = (pageId: string): Path => ['pagesData', pageId, 'structure']
const flatPath = (pageId: string, type: string, id: string): Path => ['pagesData', pageId, 'structure', type, id]

function findInPage(getItem: GetItem, pageId: string, { id, type }: Pointer): Path | undefined {
  // A page is flat if its own record stands under its own id among its components. In that case a
  // missing id is final, and the nested search below is not tried.
  if (getItem(flatPath(pageId, type, pageId))) {
    return getItem(flatPath(pageId, type, id)) ? flatPath(pageId, type, id) : undefined
  }
  const page = getItem(nestedPage(pageId))
  const below = page && getComponentPath(page, component => isComponentWithId(id, component), type)
  return below && [...nestedPage(pageId), ...below]
}

for (const type of ['DESKTOP', 'MOBILE']) {
  pointerGeneratorsRegistry.registerPointerType(
    type,
    (shownPages, getItem, pointer, onlyThere) => {
      // Pages that aren't shown are searched too, but after the shown ones, so a shown page wins
      // if an id occurs on several pages. `onlyThere` leaves them out.
      const others = onlyThere ? [] : Object.keys(getItem(['pagesData']) ?? {}).filter(id => !shownPages.includes(id))
      for (const pageId of [...shownPages, ...others]) {
        const path = findInPage(getItem, pageId, pointer)
        if (path) return path
      }
      return undefined
    },
    isComponentWithId,
    true,
    true,
    true,
  )
}

/**
 * The page's own place: `pagesData, home, structure, DESKTOP, home` in flat data and `pagesData,
 * home, structure` in nested data. `isPage` relies on these two shapes.
 */
const pagePath = ({ flat }: BoundCache, pageId: string, type: string): Path =>
  flat ? flatPath(pageId, type, pageId) : nestedPage(pageId)
const pageOf = (cache: BoundCache, pointer: Maybe): string | undefined =>
  cache.getPath(pointer)?.[1] as string | undefined

/**
 * A pointer that the cache already has is returned without a look at the data. A new one is made
 * only if the page exists.
 */
const getPage = (getItem: GetItem, cache: BoundCache, pageId: string, type: string): Maybe => {
  const path = pagePath(cache, pageId, type)
  return cache.getPointer(pageId, type) ?? (getItem(path) ? cache.getPointer(pageId, type, path) : undefined)
}
/**
 * In flat data, a page is the component whose id equals the page id in its path. In nested data,
 * only a page's path has `pagesData` third from the end, since paths of components go on below
 * `structure`.
 */
const isPage = (_: GetItem, cache: BoundCache, pointer: Pointer): boolean => {
  const path = cache.getPath(pointer)
  return Boolean(path && (cache.flat ? path[1] === path[4] : path.at(-3) === 'pagesData'))
}

/**
 * The view mode comes from the page pointer. A pointer known for the id and view mode is returned
 * first, and `page` is searched only if there is none.
 */
function getComponent(getItem: GetItem, cache: BoundCache, compId: string, page: Maybe): Maybe {
  if (!page) return undefined
  const { type } = page
  const id = cache.resolveId(compId, type)
  const known = cache.getPointer(id, type)
  if (known) return known
  const path = findInPage(getItem, page.id, { id, type })
  return path && cache.getPointer(id, type, path)
}

function getChildren(getItem: GetItem, cache: BoundCache, pointer: Pointer): Pointer[] {
  const path = cache.getPath(pointer)
  const component = path && getItem(path)
  if (!component) return []
  const name = getChildrenPropertyName(component, pointer.type)
  return ((component[name] ?? []) as any[]).flatMap((child, index) => {
    // A flat child is just an id, and its record lies beside its parent's on the same page. A
    // nested child is the component itself, so its path extends the parent's by list name and
    // position.
    const [id, at] = cache.flat
      ? [child, flatPath(path[1] as string, pointer.type, child)]
      : [child.id, [...path, name, index]]
    return cache.getPointer(id, pointer.type, at) ?? []
  })
}

function getParent(getItem: GetItem, cache: BoundCache, pointer: Pointer): Maybe {
  const path = cache.getPath(pointer)
  if (!path || isPage(getItem, cache, pointer)) return undefined
  // Flat components name their parent. In nested data, cutting off the list name and the position
  // leads to the parent: `…, structure, components, 0` becomes `…, structure`, the page.
  const at = cache.flat ? flatPath(path[1] as string, pointer.type, getItem(path).parent) : path.slice(0, -2)
  const parent = getItem(at)
  return parent && cache.getPointer(parent.id, pointer.type, at)
}

/**
 * The nearest ancestor comes first and the page last: for `photo` in `box` on `home`, the result
 * is `box`, `home`.
 */
function getAncestors(getItem: GetItem, cache: BoundCache, pointer: Pointer): Pointer[] {
  const found: Pointer[] = []
  let parent = getParent(getItem, cache, pointer)
  // In broken data, a component can be its own ancestor. Without this check, the loop would never end.
  while (parent && !found.some(({ id }) => id === parent!.id)) {
    found.push(parent)
    parent = getParent(getItem, cache, parent)
  }
  return found
}

function getChildrenRecursively(getItem: GetItem, cache: BoundCache, pointer: Pointer): Pointer[] {
  const found = getChildren(getItem, cache, pointer)
  const known = new Set([pointer.id, ...found.map(({ id }) => id)])
  // `found` grows while the loop runs, and the loop also visits what was added, so the result is
  // ordered level by level. `known` keeps out repeated ids, which also ends the loop if a
  // component contains itself.
  for (const child of found) {
    for (const next of getChildren(getItem, cache, child)) if (!known.has(next.id)) found.push(next), known.add(next.id)
  }
  return found
}

/**
 * Lists the component and its descendants. Children come before their parent, and later siblings before earlier ones.
 */
function getChildrenRecursivelyRightLeftRootIncludingRoot(
  getItem: GetItem,
  cache: BoundCache,
  pointer: Pointer,
  accepts?: (pointer: Pointer) => unknown,
): Pointer[] {
  const seen = new Set<string>()
  const walk = (root: Pointer): Pointer[] => {
    if (seen.has(root.id)) return []
    seen.add(root.id)
    return [root, ...getChildren(getItem, cache, root).flatMap(walk)]
  }
  // The walk lists parents first, as in `home, box, photo, text`. Reversing gives `text, photo,
  // box, home`. The filter runs afterwards, so descendants of a rejected component can still be
  // listed.
  const found = walk(pointer).reverse()
  return typeof accepts === 'function' ? found.filter(accepts) : found
}

const fixed =
  (id: string): Generator =>
  (getItem, cache, type) =>
    getComponent(getItem, cache, id, getPage(getItem, cache, MASTER, type))

/**
 * The first two arguments of these functions are supplied by the registry. Callers pass only the
 * rest, as in `getPage('home', 'DESKTOP')`.
 */
const components = {
  getPage,
  isPage,
  getComponent,
  getChildren,
  getParent,
  getAncestors,
  getChildrenRecursively,
  getChildrenRecursivelyRightLeftRootIncludingRoot,
  // Only the view mode changes in the copy. Whether the component exists in that view isn't
  // checked, and the same holds for `getDesktopPointer`.
  getMobilePointer: (_, __, pointer) => ({ ...pointer, type: 'MOBILE' }),
  getDesktopPointer: (_, __, pointer) => ({ ...pointer, type: 'DESKTOP' }),
  isMobile: (_, __, pointer) => pointer.type === 'MOBILE',
  getViewMode: (_, __, pointer) => (pointer.type === 'MOBILE' ? 'MOBILE' : 'DESKTOP'),
  isWithVariants: (_, __, pointer) => Boolean(pointer.variants),
  isPagesContainer: (_, __, pointer) => pointer.id === COMP_IDS.PAGES_CONTAINER,
  isMasterPage: (getItem, cache, pointer) => pageOf(cache, pointer) === MASTER && isPage(getItem, cache, pointer),
  isInMasterPage: (_, cache, pointer) => pageOf(cache, pointer) === MASTER,
  // Gives a pointer to a place that is still empty, so that a page can be written there. An
  // occupied place throws.
  getNewPage(getItem, cache, pageId, type = 'DESKTOP') {
    const path = pagePath(cache, pageId, type)
    if (getItem(path)) throw new Error(`there is already a page with id ${pageId}`)
    return cache.getPointer(pageId, type, path)
  },
  getMasterPage: (getItem, cache, type) => getPage(getItem, cache, MASTER, type),
  getPagesContainer: fixed(COMP_IDS.PAGES_CONTAINER),
  getHeader: fixed(COMP_IDS.HEADER),
  getFooter: fixed(COMP_IDS.FOOTER),
  getLandingPageComponents: (getItem, cache, type) =>
    LANDING_PAGES_COMP_IDS.map(id => fixed(id)(getItem, cache, type)).filter(Boolean),
  getUnattached: (_, cache, id, type) => cache.getPointer(id, type, []),
  getPageOfComponent(getItem, cache, pointer) {
    const pageId = pageOf(cache, pointer)
    return pageId === undefined ? undefined : getPage(getItem, cache, pageId, pointer.type)
  },
  // Points to the list of children inside the component, not to the component. Without a known
  // path, the list name falls back to `components`.
  getChildrenContainer(getItem, cache, pointer) {
    const path = cache.getPath(pointer)
    const { id, type } = pointer
    return { type, id, innerPath: [getChildrenPropertyName(path && getItem(path), type)] }
  },
  findComponentInPage(getItem, cache, page, viewMode, accepts) {
    const path = cache.getPath(page)
    if (!path) return undefined
    // In flat data, dropping the last entry of the page's path gives the record of all its
    // components. They are tried in the order of that record, not of the tree, and `viewMode`
    // plays no part.
    const root = getItem(cache.flat ? path.slice(0, -1) : path)
    const below = cache.flat ? undefined : getComponentPath(root, accepts, viewMode)
    const found = cache.flat ? Object.values(root ?? {}).find(accepts) : below && getItem([...path, ...below])
    return found && getComponent(getItem, cache, found.id, page)
  },
  getSiblings(getItem, cache, pointer) {
    const parent = getParent(getItem, cache, pointer)
    return parent ? getChildren(getItem, cache, parent).filter(({ id }) => id !== pointer.id) : []
  },
  getAncestorByPredicate: (getItem, cache, pointer, accepts) => getAncestors(getItem, cache, pointer).find(accepts),
  isDescendant: (getItem, cache, pointer, ancestor) =>
    getAncestors(getItem, cache, pointer).some(({ id, type }) => id === ancestor.id && type === ancestor.type),
  getAllDisplayedOnlyComponents: (_, cache, pointer) => cache.getAllPointers(pointer),
  registerDisplayedOnlyComponent: (_, cache, templateId, id) => cache.registerDisplayedOnlyComponent(templateId, id),
  clearDisplayedOnlyComponents: (_, cache, templateId) => cache.clearDisplayedOnlyComponents(templateId),
} satisfies Record<string, Generator>

pointerGeneratorsRegistry.registerDataAccessPointersGenerator('components', components, true)
