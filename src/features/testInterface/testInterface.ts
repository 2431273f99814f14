// The functions with which automated tests find components by name. They only load for such tests.
import { pick } from 'es-toolkit'
import { own } from '../../helpers/records'
import { isAlike } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { pageDataItemsById } from '../../view-model/site/pages'
import { codeConnections } from '../../view-model/structure/component'
import { originalStructure } from '../../view-model/structure/structure'

type Filter = Record<string, unknown>
interface Mounted {
  props: { id?: string }
}
/**
 * The references are read again on each call, so components that mount later are found too. An id
 * without a mounted component gives undefined.
 */
const refsOf = (site: FeskInstance): Record<string, Mounted | undefined> =>
  site.$model.ComponentsRenderAspect.compRefs as Record<string, Mounted | undefined>

/** A test may start from an element, or from a component that it found before. */
const elementOf = (root: Element | Document | Mounted): Element | Document =>
  'props' in root ? (document.getElementById(root.props.id ?? '') ?? document) : root

/**
 * Filters use the names of props, so className reads the class attribute and children compares the
 * whole inner markup. A missing attribute is null and so differs from any text.
 */
const attributeOf = (element: Element, name: string): string | null =>
  name === 'children' ? element.innerHTML : element.getAttribute(name === 'className' ? 'class' : name)

type Wanted = [root: Element | Document | Mounted, displayName?: string, filter?: Filter]
interface Found {
  element: Element
  component: unknown
}

/** Finds components by name. If there are none, the name is used as a selector. */
function find(site: FeskInstance, ...[root, displayName = '', filter = {}]: Wanted): Found[] {
  const name = displayName.toLowerCase()
  const place = elementOf(root)
  // The base name wins over the display name. Several types can share a name, so all their
  // components are wanted.
  const types = Object.entries(site.compClasses).flatMap(([type, { baseDisplayName, displayName }]) =>
    (baseDisplayName || displayName)?.toLowerCase() === name ? [type] : [],
  )
  // This depends on the registered classes, not on what the page shows: a known name without any
  // component on the page gives an empty list and never gets here.
  if (!types.length) {
    const isWanted = (element: Element): boolean =>
      Object.entries(filter).every(([key, value]) => attributeOf(element, key) === value)
    // Without a name, every element below the root is a candidate. An element stands in for its
    // own component here, so both kinds of search return something.
    return [...place.querySelectorAll(name || '*')].filter(isWanted).map(element => ({ element, component: element }))
  }
  // The results follow the order of compProps, which needn't be the order in the document.
  return Object.entries(site.compProps).flatMap(([id, props]) => {
    if (!types.includes(site.structure[id]?.componentType ?? '')) return []
    // Only the keys of the filter are compared. With { label: 'Buy' }, a component's other props
    // can't exclude it.
    if (!isAlike(pick(props, Object.keys(filter)), filter)) return []
    // Ids may contain characters that have a meaning in selectors, so they are escaped. Only
    // descendants count: the root itself is never found, and a component without an element below
    // it is left out.
    const element = place.querySelector(`#${CSS.escape(id)}`)
    return element ? [{ element, component: refsOf(site)[id] }] : []
  })
}

/** Makes a readable copy of a value, without functions and private fields. */
function readable(value: unknown, depth = 0): unknown {
  // JSON.stringify would drop a key whose value is a function. An empty object keeps the key
  // visible to the test.
  if (typeof value === 'function') return {}
  // The limit also ends circular references, on which JSON.stringify would throw. Whatever lies
  // more than ten levels down becomes an empty text, except functions.
  if (depth > 10) return ''
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(item => readable(item, depth + 1))
  const entries = Object.entries(value)
  // A private field keeps its key but loses its content, so nothing below it is visited.
  return Object.fromEntries(entries.map(([key, item]) => [key, key.startsWith('_') ? {} : readable(item, depth + 1)]))
}

function propsText(site: FeskInstance, element: Element): string {
  const props = own(site.compProps, element.id)
  if (props) return JSON.stringify(readable(props))
  throw new Error(
    `You are trying to get props of a DOM component (${element.outerHTML}). ` +
      'use the node HTML attributes instead, or get props from the preact component container',
  )
}

/** The name that site code has for the component. */
const nicknameOf = (site: FeskInstance, id: string): string | undefined => codeConnections(id, site.$read)[0]?.['role']

/**
 * An open popup goes before the page beneath it, so a nickname that both use means the one in the
 * popup. If several components of that page share it, the first one in the structure counts.
 */
function idOf(site: FeskInstance, nickname: string): string {
  const { popupPage, primaryPage } = site.$model.navigationInfos
  const pageId = (popupPage ?? primaryPage)?.pageId
  const node = Object.values(site.$read(originalStructure)).find(
    ({ id, metaData }) => metaData?.pageId === pageId && nicknameOf(site, id) === nickname,
  )
  if (node) return node.id
  throw new Error(`No component with nickname: ${nickname}`)
}

export function openTestInterface(site: FeskInstance, window: Window): void {
  const { $model } = site
  const qaApi = {
    renderedWithFesk: true,
    // Without the aspect or its counter, the count is 0 and the site isn't ready.
    siteIsReady: () => ($model.LayoutAspect?.layoutCounter ?? 0) > 0,
    getPrimaryPage: () => refsOf(site)[$model.navigationInfos.primaryPage?.pageId ?? ''],
    getPagesDataItems: () => site.$read(pageDataItemsById),
    getCurrentPopupId: () => $model.navigationInfos.popupPage?.pageId,
    getClientSpecMap: () => $model.rendererModel.clientSpecMap,
    getQuvCodeModel: () => $model.rendererModel.quvCodeModel,
    getComponentByPageAndCompId: (id: string) => refsOf(site)[id],
    navigateToPage: (link: object) => site.$call('navigateTo', link),
  }
  const domSelectors = {
    getElementsByDisplayNameAndProps: (...wanted: Wanted) => find(site, ...wanted).map(({ element }) => element),
    getComponentsByDisplayNameAndProps: (...wanted: Wanted) => find(site, ...wanted).map(({ component }) => component),
    getComponentPropsByHtmlElement: (element: Element) => propsText(site, element),
    getCompIdByNickname: (nickname: string) => idOf(site, nickname),
    // It throws instead of returning undefined, so a test stops at the wrong id and not at a later
    // comparison.
    getCompNicknameById(id: string) {
      const nickname = nicknameOf(site, id)
      if (nickname) return nickname
      throw new Error(`No component with id: ${id}`)
    },
    // These two do nothing, but calls to them still succeed. The searches above take their root as
    // an argument and names from the classes, so they need neither.
    addAllDisplayNamesToDom() {},
    setSearchRoot() {},
  }
  // This replaces any qaApi and testApi that the window already has. The functions read the model
  // when they are called, so later navigation is seen.
  Object.assign(window, { qaApi, testApi: { domSelectors } })
}
