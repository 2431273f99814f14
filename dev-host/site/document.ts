// Makes page documents from lists of components. A document has a tree for desktops, one for phones, and their data.
import { isPlainObject, mapValues } from 'es-toolkit'
import type { DataMaps, DocumentStructure, PageDocument } from '../../src/page/records'
import { type StyleId, styles } from './theme'

/** The place in the component around it, and the size. */
export type Box = readonly [x: number, y: number, width: number, height: number]

/** A data item. Items inside it are stored separately and replaced by references. */
export interface Item {
  type: string
  id?: string
  [field: string]: unknown
}

export interface Entrance {
  /** When the movement plays. By default, when the component comes into view. */
  action?: 'modeIn' | 'modeOut' | 'modeChange' | 'bgScrub'
  name: string
  duration: number
  delay?: number
  params?: object
}

export interface Part {
  style: StyleId
  /** The place on desktops. Without it, the component isn't shown there. */
  box: Box | undefined
  /** The place on phones. Without it, the component isn't shown there. */
  mobile: Box | undefined
  /** The id of the component and its element. By default it is numbered. */
  id?: string
  data?: Item
  /** The name by which the owner's scripts find it. */
  code?: string
  /** In a repeater's template: the data of its copies, by item. */
  copies?: Record<string, Item>
  properties?: Item
  /** The background and the border. */
  design?: Item
  /** Another design, for a mode of the component. The mode names it by its id. */
  otherDesign?: Item
  /** The animation that plays when the component comes into view. */
  entrance?: Entrance
  /** Whether it stays in place while the page scrolls. `docked` names the edges that it keeps to. */
  isFixed?: boolean
  docked?: Partial<Record<'top' | 'right' | 'bottom' | 'left' | 'vCenter', { px: number; vw?: number }>>
  /** The id of the box that a click opens and closes. */
  toggles?: string
  /** An action of another component, which starts with a click on this one or with the event `when`. */
  steers?: { when?: string; type?: 'animation'; targetId: string; name: string; params?: object }
  parts?: Part[]
  modes?: DocumentStructure['modes']
}

export interface PageInfo {
  id: string
  height: number
  mobileHeight: number
  /** Whether the page is a popup. */
  isPopup?: boolean
}

export function page({ id, height, mobileHeight, isPopup }: PageInfo, parts: Part[]): PageDocument {
  const store = createStore(id)
  const { desktop, mobile } = store.nodes(parts)
  const popup = isPopup && { popup: { closeOnOverlayClick: true } }
  const heights = { desktop: { minHeight: height, ...popup }, mobile: { minHeight: mobileHeight, ...popup } }
  store.put('component_properties', { type: 'PageProperties', id, ...heights })
  return {
    structure: {
      id,
      type: 'Page',
      ...lookOf('plainPage'),
      metaData: { pageId: id },
      layout: layoutOf([0, 0, 980, height]),
      dataQuery: `#${id}`,
      propertyQuery: id,
      components: desktop,
      mobileComponents: mobile,
    },
    data: store.maps,
  }
}

const mapNames = [
  'behaviors_data',
  'connections_data',
  'document_data',
  'design_data',
  'mobile_hints',
  'component_properties',
  'theme_data',
  'anchors_data',
  'layout_data',
  'variants_data',
  'transitions_data',
  'transformations_data',
  'breakpoints_data',
]

/** Collects the data of a page's components. */
export function createStore(pageId: string) {
  const maps: DataMaps = Object.fromEntries(mapNames.map(name => [name, {}]))
  let count = 0

  const put = (map: string, { id = `${pageId}-item-${++count}`, ...item }: Item): string => {
    const metaData = { pageId, isPreset: false, schemaVersion: '1.0', isHidden: false }
    maps[map]![id] = { id, type: item.type, metaData, ...withReferences(map, item) }
    return id
  }
  const withReferences = (map: string, fields: object) => mapValues(fields, value => refer(map, value))
  const refer = (map: string, value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(entry => refer(map, entry))
    if (isItem(value)) return `#${put(map, value)}`
    return isPlainObject(value) ? withReferences(map, value) : value
  }

  /** Lets scripts find a component by a name. The entries of such a list are no items of their own. */
  const connect = (compId: string, role: string): string => {
    const id = put('connections_data', { id: `${compId}-connections`, type: 'ConnectionList' })
    maps['connections_data']![id]!['items'] = [{ type: 'QuvCodeConnectionItem', role }]
    return id
  }

  const node = (part: Part): { desktop: DocumentStructure | undefined; mobile: DocumentStructure | undefined } => {
    const id = part.id ?? `${pageId}-${++count}`
    const inner = part.parts && nodes(part.parts)
    if (part.otherDesign) put('design_data', part.otherDesign)
    for (const [item, data] of Object.entries(part.copies ?? {})) {
      put('document_data', { ...data, id: `${id}-data__${item}` })
    }
    const steers = part.toggles ? { targetId: part.toggles, name: 'toggle', params: { targetId: id } } : part.steers
    const common = {
      id,
      type: part.parts ? 'Container' : 'Component',
      ...lookOf(part.style),
      metaData: { pageId },
      ...(part.data && { dataQuery: `#${put('document_data', { id: `${id}-data`, ...part.data })}` }),
      ...(part.properties && {
        propertyQuery: put('component_properties', { id: `${id}-properties`, ...part.properties }),
      }),
      ...(part.design && { designQuery: `#${put('design_data', { id: `${id}-design`, ...part.design })}` }),
      ...(part.entrance && {
        behaviorQuery: `#${put('behaviors_data', { type: 'ObsoleteBehaviorsList', items: entering(id, part.entrance) })}`,
      }),
      ...(steers && {
        behaviorQuery: `#${put('behaviors_data', { type: 'ObsoleteBehaviorsList', items: steering(id, steers) })}`,
      }),
      ...(part.code && { connectionQuery: `#${connect(id, part.code)}` }),
      ...(part.modes && { modes: part.modes }),
    }
    const placed = (box: Box, components: DocumentStructure[] | undefined): DocumentStructure => ({
      ...common,
      layout: {
        ...layoutOf(box),
        ...(part.isFixed && { fixedPosition: true }),
        ...(part.docked && { docked: part.docked }),
      },
      ...(components && { components }),
    })
    return {
      desktop: part.box && placed(part.box, inner?.desktop),
      mobile: part.mobile && placed(part.mobile, inner?.mobile),
    }
  }
  const nodes = (parts: Part[]) => {
    const both = parts.map(node)
    return { desktop: both.flatMap(({ desktop }) => desktop ?? []), mobile: both.flatMap(({ mobile }) => mobile ?? []) }
  }
  return { maps, put, nodes }
}

const entering = (targetId: string, entrance: Entrance): string =>
  JSON.stringify([{ action: 'screenIn', targetId, delay: 0, params: {}, playOnce: true, ...entrance }])

const steering = (sourceId: string, { when = 'click', ...behavior }: NonNullable<Part['steers']>): string =>
  JSON.stringify([{ action: { type: 'comp', name: when, sourceId }, behavior: { type: 'comp', ...behavior } }])

const isItem = (value: unknown): value is Item => isPlainObject(value) && typeof value['type'] === 'string'

export const lookOf = (style: StyleId) => ({
  componentType: styles[style].component,
  skin: styles[style].skin,
  styleId: style,
})

export const layoutOf = ([x, y, width, height]: Box) => ({
  x,
  y,
  width,
  height,
  scale: 1,
  rotationInDegrees: 0,
  fixedPosition: false,
})
