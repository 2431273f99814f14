// Draws items as the owner has designed them. A view is a tree of boxes, and each shows a field of the item: as a text,
// a picture or a date, whatever it is.
import type { VNode } from 'preact'
import { isRecord, own } from '../../../../helpers/records'
import { type ExpressionLibrary, fontStyleNames, valueIn } from '../../core/expressions'
import { type Child, day, fullDay, h } from '../../drawn/elements'
import { pictureElement } from '../../drawn/pictures'
import { elementsOf, type RichTextTools } from '../../drawn/richText'
import { type MediaText, type Picture, plainText } from '../../markup'
import { LIST, type ViewDefinition } from '../repository'
import { evaluate } from './expression'

export interface ViewTools extends RichTextTools {
  views: Readonly<Record<string, ViewDefinition | undefined>>
  library: ExpressionLibrary
  language: string
  /** Tells that a part of a view can't be drawn. The rest is there all the same. */
  report(error: unknown): void
  /** Draws a component of its own. `key` is unique in this list. */
  component(
    name: string,
    key: string,
    data: unknown,
    comp: NonNullable<ViewDefinition['comp']>,
    inside: () => Child,
  ): Child
}
type Comp = NonNullable<ViewDefinition['comp']>
/** `value` is what the view shows, and `item` what it is a part of. */
type Draw = (tools: ViewTools, comp: Comp, value: unknown, key: string, item: unknown) => Child | Child[]

/** A setting of a view is a constant or an expression. */
function settingIn({ library, report }: ViewTools, setting: unknown, item: unknown): unknown {
  if (!isRecord(setting) || typeof setting['$expr'] !== 'string') return setting
  try {
    return evaluate(setting['$expr'], library, item)
  } catch (error) {
    return report(error)
  }
}
/** The field of the item that a view shows. Without a name it shows what the view around it shows. */
const shownIn = (tools: ViewTools, data: unknown, item: unknown): unknown =>
  data === undefined || data === 'this'
    ? item
    : typeof data === 'string'
      ? valueIn(item, data)
      : settingIn(tools, data, item)

const definitions = (section: unknown): ViewDefinition[] =>
  (Array.isArray(section) ? section : isRecord(section) ? Object.values(section) : []).filter(isRecord)

/** What is in a box: its views, or else each entry of a list. */
function inside(tools: ViewTools, comp: Comp, value: unknown, key: string): Child[] {
  const views = definitions(comp.items)
  if (views.length) return views.flatMap((view, at) => draw(tools, view, value, `${key}-${at}`))
  const [template] = definitions(comp.templates)
  return (Array.isArray(value) ? value : []).flatMap((entry, at) => {
    const view = template ?? own(tools.views, (entry as { _type?: string } | null)?._type)
    return view ? draw(tools, view, entry, `${key}-${at}`) : null
  })
}
const box =
  (name: string): Draw =>
  (tools, comp, value, key) => {
    const { width, spacing } = comp
    const style = { ...(width ? { flex: `1 1 ${width}px` } : {}), ...(spacing ? { gap: `${spacing}px` } : {}) }
    return h('div', { key, class: tools.classOf(name), style }, inside(tools, comp, value, key))
  }
/** Draws the views for this value, or those for all others. They show the same item. */
const choice: Draw = (tools, { cases }, value, key, item) => {
  const chosen = isRecord(cases) ? (own(cases, String(value)) ?? cases['default']) : undefined
  return [chosen].flat().flatMap((view, at) => (isRecord(view) ? draw(tools, view, item, `${key}-${at}`) : []))
}
const table: Draw = (tools, { columns }, value, key) => {
  const all = definitions(columns)
  const cells = (tag: string, name: string, item: unknown, row: string): VNode[] =>
    all.map((column, at) => {
      const view = column[name]
      return h(tag, { key: at }, isRecord(view) && draw(tools, view, item, `${row}-${at}`))
    })
  const row = (tag: string, name: string): Child =>
    all.some(one => one[name]) && h('tr', {}, cells(tag, name, value, name))
  const shown = h(
    'table',
    { class: tools.classOf('table') },
    h('thead', {}, row('th', 'header')),
    h(
      'tbody',
      {},
      (Array.isArray(value) ? value : []).map((item, at) =>
        h('tr', { key: at }, cells('td', 'item', item, `${key}-${at}`)),
      ),
    ),
    h('tfoot', {}, row('td', 'footer')),
  )
  return h('div', { key, class: tools.classOf('wide') }, shown)
}
const component =
  (name: string): Draw =>
  (tools, comp, value, key) =>
    tools.component(name, key, value, comp, () =>
      h('div', { class: tools.classOf('column') }, inside(tools, comp, value, key)),
    )

const draws: Readonly<Record<string, Draw>> = {
  HBox: box('row'),
  VBox: box('column'),
  Switch: choice,
  Table: table,
  Icon: component('Icon'),
  ImageButton: component('ImageButton'),
  Toggle: component('Toggle'),
}

const isPicture = (value: unknown): value is Picture => isRecord(value) && typeof value['src'] === 'string'
const isFormatted = (value: unknown): value is MediaText => isRecord(value) && typeof value['text'] === 'string'
/** Shows a field by what it contains. */
function content(tools: ViewTools, comp: Comp, value: unknown, key: string): Child {
  if (isPicture(value)) return pictureElement(value, { width: Number(comp['width']) || 480 }, tools)
  const style = String(comp['style'] ?? 'Body M')
  const fontClass = own(fontStyleNames, style) ?? style
  const look = { key, class: fontClass, dir: 'auto' }
  if (isFormatted(value))
    return h('div', { ...look, class: `${fontClass} ${tools.classOf('text')}` }, elementsOf(value, tools))
  if (isRecord(value)) return h('p', look, day(String(value['iso'] ?? ''), tools.language, fullDay))
  if (Array.isArray(value)) return h('div', { key, class: tools.classOf('column') }, inside(tools, comp, value, key))
  if (value === undefined || value === null || value === '') return null
  return h(style.startsWith('Heading') || style.includes('itle') ? 'h3' : 'p', look, plainText(String(value)))
}

export function draw(tools: ViewTools, view: ViewDefinition, item: unknown, key: string): Child | Child[] {
  const { data, comp = {} } = view
  const settings = Object.entries(comp).map(([name, setting]) => [name, settingIn(tools, setting, item)])
  const set: Comp = Object.fromEntries(settings)
  if (set['hidden']) return null
  return (own(draws, set.name) ?? content)(tools, set, shownIn(tools, data, item), key, item)
}
export const drawList = (tools: ViewTools, items: readonly unknown[]): Child | Child[] =>
  draw(tools, tools.views[LIST] ?? { comp: { name: 'VBox' } }, items, 'list')
