// Menus, questions with their answers, news, and other items of older applications. Their fields differ, so all that is
// a title, a text or a picture is shown in its order.
import type { VNode } from 'preact'
import { isRecord } from '../../../../helpers/records'
import { type Child, day, font, fullDay, h } from '../../drawn/elements'
import { pictureElement } from '../../drawn/pictures'
import { elementsOf } from '../../drawn/richText'
import { type MediaText, type Picture, plainText } from '../../markup'
import type { Tools } from './tools'

const isPicture = (value: unknown): value is Picture => isRecord(value) && typeof value['src'] === 'string'
const isFormatted = (value: unknown): value is MediaText => isRecord(value) && typeof value['text'] === 'string'
const isDate = (value: unknown): value is { iso: string } => isRecord(value) && typeof value['iso'] === 'string'
/** Of pictures. Those that are smaller keep their size, or they would be blurred. */
const WIDTH = 480
const titles = ['title', 'name', 'question']
/** Fields of the service itself, and names of things that nobody reads. */
const isShown = ([name, value]: [string, unknown]): boolean =>
  !name.startsWith('_') && Boolean(value) && !/id$/i.test(name)

function fieldElement(tools: Tools, [name, value]: [string, unknown], depth: number): Child {
  if (isPicture(value)) return pictureElement(value, { width: Math.min(WIDTH, value.width || WIDTH) }, tools)
  if (isFormatted(value)) return h('div', { class: font.body, dir: 'auto' }, elementsOf(value, tools))
  if (isDate(value)) return h('p', { class: font.small }, day(value.iso, tools.site.language, fullDay))
  if (Array.isArray(value)) return itemList(tools, value, depth + 1)
  if (typeof value !== 'string' && typeof value !== 'number') return null
  const text = plainText(String(value))
  if (titles.includes(name))
    return h(depth ? 'h3' : 'h2', { class: depth ? font.body : font.heading, dir: 'auto' }, text)
  return h('p', { class: font.small, dir: 'auto' }, text)
}

/** Deeper than this, an item is no content any more. */
const DEEPEST = 4
const itemList = (tools: Tools, items: readonly unknown[], depth: number): Child =>
  depth < DEEPEST &&
  h(
    'ul',
    { class: tools.classOf('items') },
    items.filter(isRecord).map(item => h('li', {}, ...fieldsOf(tools, item, depth))),
  )
const fieldsOf = (tools: Tools, item: Record<string, unknown>, depth: number): Child[] =>
  Object.entries(item)
    .filter(isShown)
    .map(field => fieldElement(tools, field, depth))

export const menuItem = (tools: Tools, item: unknown): VNode =>
  h('div', { class: tools.classOf('article') }, ...(isRecord(item) ? fieldsOf(tools, item, 0) : []))
