// How repeaters and widgets of applications look in the structure that is displayed.
import { distancesOf, getRepeaterItemLayout, itemsPerRow } from '../features/repeaters/rows'
import { own } from '../helpers/records'
import type { ComponentLayout, DataItem } from '../page/records'
import type { createJsonUpdaterRegistrar } from './displayedStructure'
import { copyFor, type TemplateNode } from './layoutHelpers'

interface Node extends TemplateNode {
  layout?: ComponentLayout
  components?: Node[]
}
type InfoOf = (node: Node) => { dataItem?: DataItem | null; propertiesItem?: DataItem | null }
interface Callbacks {
  clear?(id: string): void
  update?(copy: Node, original: Node): void
}

/**
 * The node's own id comes first, then those of everything nested in it, such as card and then
 * title.
 */
const idsIn = ({ id, components = [] }: Node): string[] => [id, ...components.flatMap(idsIn)]

function repeat(repeater: Node, infoOf: InfoOf, { clear, update }: Callbacks = {}): Node {
  // Only the first child serves as template; further children do not appear in the result once
  // there is a data item.
  const [template] = repeater.components ?? []
  const { dataItem } = infoOf(repeater)
  // Without a template or data there is nothing to repeat, so the node itself is returned and not
  // a copy.
  if (!template || !dataItem) return repeater
  const items = (dataItem['items'] ?? []) as readonly string[]
  // An empty repeater takes the height of its template, and keeps its own if the template has
  // none.
  const height = template.layout?.height
  if (!items.length)
    return { ...repeater, components: [], layout: { ...repeater.layout, ...(height !== undefined && { height }) } }
  // Happens before the copies are made, for the original ids, which the copies replace in the
  // displayed structure.
  if (clear) idsIn(template).forEach(clear)
  return { ...repeater, components: items.map(item => copyFor(template, item, update)) }
}

interface Dal {
  get(pointer: unknown): any
  merge(pointer: unknown, values: object): void
}
interface Pointers {
  components: { getChildren(pointer: unknown): unknown[]; getPageOfComponent(pointer: unknown): { id: string } }
  data: { getPropertyItem(id: string, pageId: string): unknown }
  getInnerPointer(pointer: unknown, path: string): unknown
}
type Size = Partial<Record<'x' | 'y' | 'width' | 'height', number>>

/** Where the cards of a repeater stand. Each is as far below the one above it as that is high. */
function placesOfCards(
  heights: readonly number[],
  { width, room: repeaterWidth }: { width: number; room: number },
  itemsLayoutProps: Parameters<typeof distancesOf>[0],
): { x: number; y: number }[] {
  const { horizontal, vertical } = distancesOf(itemsLayoutProps)
  const perRow = itemsPerRow(repeaterWidth, width, horizontal)
  const rows = { repeaterWidth, itemsLayoutProps, numOfItems: heights.length, templateLayout: { width } }
  // The next free y of each column. With three columns, gaps of 10 and heights 100, 50, 80 and 40,
  // the fourth card stands at 110 and a fifth would stand at 60, below the second.
  const tops: number[] = []
  return heights.map((height, at) => {
    const y = tops[at % perRow] ?? 0
    tops[at % perRow] = y + height + vertical
    // Only x is taken from the row calculation, which is given a width but no heights; y comes
    // from the columns above.
    return { x: getRepeaterItemLayout(rows as never, at).x ?? 0, y }
  })
}

const cardsLayouter = {
  setLayout(pointers: Pointers, dal: Dal, repeater: unknown, overrides: Size = {}, measured?: Size): void {
    const { id: pageId } = pointers.components.getPageOfComponent(repeater)
    const { propertyQuery } = dal.get(repeater)
    // The query is written like '#look', while the lookup wants the bare id.
    const properties = propertyQuery && dal.get(pointers.data.getPropertyItem(propertyQuery.replace('#', ''), pageId))
    const cards = pointers.components.getChildren(repeater)
    // Repeaters with another kind of layout keep their positions.
    if (!cards.length || properties?.type !== 'CardsLayoutProperties') return
    const layoutOf = (pointer: unknown) => pointers.getInnerPointer(pointer, 'layout')
    // Copies, in which the overrides win over the stored values. Nothing is written until all
    // places are known.
    const sizes: Size[] = cards.map(card => ({ ...dal.get(layoutOf(card)), ...overrides }))
    // The width of the first card stands for all of them when the columns are worked out.
    const { width = 0 } = sizes[0]!
    // A measured width wins over the stored one.
    const room = measured?.width ?? dal.get(layoutOf(repeater)).width
    const heights = sizes.map(({ height = 0 }) => height)
    const places = placesOfCards(heights, { width, room }, properties)
    // The places come last, so a computed x or y wins over one in the overrides.
    cards.forEach((card, at) => dal.merge(layoutOf(card), { ...overrides, ...places[at] }))
    // A repeater of 200 with cards of 300 still gets one column and is widened to 300; it is never
    // narrowed here.
    if (room < width) dal.merge(layoutOf(repeater), { width })
  },
}

interface Site {
  getClientSpecMap?(): Record<string, any>
  rendererModel?: { previewMode?: boolean; clientSpecMap?: Record<string, any> }
  currentUrl?: { query?: Record<string, string> }
}
type AddressFor = (widgetId: string, overrides: string | undefined) => string | undefined

/** A widget whose application brings a component is drawn in the page, and not in an iframe. */
const nativeWidget =
  (overriddenAddress: AddressFor) =>
  (node: Node, infoOf: InfoOf, _callbacks: Callbacks, site: Site = {}): Node => {
    const { widgetId, applicationId } = (infoOf(node).dataItem ?? {}) as Record<string, any>
    // In preview the widget keeps its type, whatever its application brings.
    if (!widgetId || site.rendererModel?.previewMode) return node
    // The function of the site goes first; the map in the renderer model serves when it is absent
    // or gives nothing.
    const applications = site.getClientSpecMap?.() ?? site.rendererModel?.clientSpecMap
    const widget = own(own(applications, String(applicationId))?.widgets, widgetId) as any
    // The application's own address wins, and the override is only asked for when there is none.
    const address =
      widget?.componentFields?.componentUrl ??
      overriddenAddress(widgetId, site.currentUrl?.query?.['widgetsUrlOverride'])
    // An address alone is not enough: the widget must also be known to its application. The node
    // is copied, so the original structure keeps its type and skin.
    return widget && address
      ? {
          ...node,
          componentType: 'wysiwyg.viewer.components.tpapps.TPAWidgetNative',
          skin: 'wysiwyg.viewer.skins.TPAWidgetNativeSkin',
        }
      : node
  }

export function registerPlugins(
  registrar: ReturnType<typeof createJsonUpdaterRegistrar>,
  overriddenAddress: AddressFor,
): void {
  const repeater = 'wysiwyg.viewer.components.Repeater'
  // The plugin makes the cards from the template, and the layouter places cards that already
  // exist.
  registrar.registerPlugin(repeater, repeat as never)
  registrar.registerLayouterComp(repeater, cardsLayouter)
  for (const name of ['TPAWidget', 'TPASection', 'TPAGluedWidget', 'TPAMultiSection'])
    registrar.registerPlugin(`wysiwyg.viewer.components.tpapps.${name}`, nativeWidget(overriddenAddress) as never)
}
