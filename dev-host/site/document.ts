// Page documents in the server's form, from a list of components: a tree for desktops, one for phones, and their data.
import { isPlainObject, mapValues } from 'es-toolkit'
import type { DataMaps, DocumentStructure, PageDocument } from '../../src/page/records'
import { styles, type StyleId } from './theme'

/** Seen from the component around it: left, top, width, height. */
export type Box = readonly [x: number, y: number, width: number, height: number]

/** Items inside an item are stored beside it, with a reference in their place. */
export interface Item {
  type: string
  id?: string
  [field: string]: unknown
}

export interface Entrance {
  /** When it is seen, unless this says otherwise: a background may follow the scroll. */
  action?: 'modeIn' | 'modeOut' | 'bgScrub'
  name: string
  duration: number
  delay?: number
  params?: object
}

export interface Part {
  style: StyleId
  /** Desktops do not show a component without it. */
  box: Box | undefined
  /** Phones do not show a component without it. */
  mobile: Box | undefined
  /** Also the id of its element. Counted within the page when missing. */
  id?: string
  data?: Item
  /** In a repeater's template: what its copies show in place of that, by item. */
  copies?: Record<string, Item>
  properties?: Item
  /** What lies behind it, and its border. */
  design?: Item
  /** How it comes in when the visitor gets there. */
  entrance?: Entrance
  /** It stays where it is while the page scrolls, at edges of the window where it says so. */
  isFixed?: boolean
  docked?: Partial<Record<'top' | 'right' | 'bottom' | 'left' | 'vCenter', { px: number }>>
  /** The box that a click on it opens and closes. */
  toggles?: string
  /** What a component does when this one is clicked, or when the action named by `when` happens to it. */
  steers?: { when?: string; type?: 'animation'; targetId: string; name: string; params?: object }
  parts?: Part[]
  modes?: DocumentStructure['modes']
}

export interface PageInfo {
  id: string
  height: number
  mobileHeight: number
  /** Opens above another page, and closes by a click beside it. */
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
  'behaviors_data', 'connections_data', 'document_data', 'design_data', 'mobile_hints', 'component_properties',
  'theme_data',
  'anchors_data', 'layout_data', 'variants_data', 'transitions_data', 'transformations_data', 'breakpoints_data',
]

/** Collects the data of one page's components while their tree is made. */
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

  const node = (part: Part): { desktop: DocumentStructure | undefined; mobile: DocumentStructure | undefined } => {
    const id = part.id ?? `${pageId}-${++count}`
    const inner = part.parts && nodes(part.parts)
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
  x, y, width, height, scale: 1, rotationInDegrees: 0, fixedPosition: false,
})
