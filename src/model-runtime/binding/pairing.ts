// Finds the element in the server's markup for each element that a component draws, by id.
//
// By itself, the component library adopts the next element with the right tag, and removes what is left. If an
// advertisement or a browser extension has put an element of its own into the page, all others would move up by one.
// So while the library adopts its neighbours, such an element passes for a comment, and stays where it is.
import { createPortal, type VNode } from 'preact'
import { trustedMarkup } from '../../helpers/markup/trustedMarkup'
import { afterDrawing } from './flushSync'
import { LatePlace } from './latecomer'
import type { Place } from './places'

/** An element with the fields that the component library keeps in it. */
type Drawn = VNode<any> & {
  /** The element around this one, and those in it. */
  __?: Drawn | null
  __k?: (Drawn | null)[]
  /** How deep it is in the tree. */
  __b?: number
  /** Its flags. */
  __u?: number
  /** Its component. One that put off its adoption keeps the markup in `__z`. */
  __c?: object & { __z?: Node }
}
const portal = createPortal(null, null as never).type
/** The flag of an element that adopts markup after it was put off. */
const ADOPTS = 32

/** An element whose children are being drawn. */
interface Level {
  owner: Drawn
  above: Level | undefined
  /** The element's markup. An element that is adopted alone, without its neighbours, has no parent here. */
  parent: Element | undefined
  /** The first child in the markup that nobody has taken. `undefined`: there is no markup, and the library draws. */
  next: Element | null | undefined
  /** Whether nobody has taken a child yet. */
  isFirst: boolean
  /** Whether the component's code came after the first render. Its props may have changed since the server drew it. */
  isLate: boolean
  /** All children that can still be taken, once we know that the markup isn't what the components draw. */
  loose?: Set<Element>
  isLacking?: boolean
}

let level: Level | undefined
let disguised: Element[] = []
let missing: string[] = []
/** What the server drew and nobody took, by id. The code of such a component may still come. */
const leftovers = new Map<string, Element>()

const open = (
  owner: Drawn,
  parent: Element | undefined,
  next = parent?.firstElementChild,
  isLate = level?.isLate ?? false,
): void => void (level = { owner, above: level, parent, next, isFirst: true, isLate })

/** Begins with the element whose children the container holds. */
export const beginPairing = (owner: VNode, container: Element): void => open(owner, container)

/** Forgets the disguises. This happens after each adoption, even if it failed. */
export function endPairing(): void {
  level = undefined
  if (!disguised.length) return
  for (const markup of disguised) {
    if (markup.id && Object.hasOwn(markup, 'remove')) leftovers.set(markup.id, markup)
    unmask(markup)
  }
  disguised = []
}

/** Removes the server's markup of a component that is drawn only now. */
export function removeLeftover(id: string): void {
  const markup = leftovers.get(id)
  if (markup && leftovers.delete(id)) afterDrawing(() => markup.remove())
}

/** What the server's markup lacked, so that it was drawn anew, since the last call. */
export const takeMissing = (): string[] => missing.splice(0)

/** Called before the component library compares an element with the markup. */
export function enter(element: Drawn): void {
  const waiting = element.__u! & ADOPTS && element.__c?.__z
  if (waiting) open(element, undefined, waiting as Element, (element.type as unknown) === LatePlace)
  if (!level) return
  const { type, props } = element
  if (typeof type === 'string') {
    const markup = level.next === undefined ? undefined : take(level, element)
    if (markup && level.isLate) mendState(markup, props)
    if (markup && props.dangerouslySetInnerHTML) mendContent(markup, props.dangerouslySetInnerHTML.__html)
    // Texts are left to the library. A translated one comes in elements of the browser, which must go.
    if (typeof props.children === 'string' || props.dangerouslySetInnerHTML) return
    open(element, markup)
    if (level.next && isEmpty(props.children)) passRest(level)
    // A portal draws its children somewhere else in the page.
  } else if (type === portal) open(element, undefined)
}

/**
 * The library adopts attributes as they are. Those that tell a component's state are brought up to date here. Other
 * scripts may have added data of their own, which stays.
 */
function mendState(markup: Element, props: Readonly<Record<string, unknown>>): void {
  for (const name of new Set([...markup.getAttributeNames(), ...Object.keys(props)])) {
    const value = props[name]
    // Frames and pictures that have begun to load keep their address.
    if (!/^(aria|data)-/.test(name) || name === 'data-src') continue
    if (value != null) markup.setAttribute(name, String(value))
    else if (name in props || name.startsWith('aria-')) markup.removeAttribute(name)
  }
}

/**
 * The library leaves ready-made content as it is. But the server has written the page's style sheets without the code
 * of widgets, which can bring rules of their own. And it has left out drawings that only a browser can clean.
 */
function mendContent(markup: Element, content: string): void {
  if (markup.localName === 'style') {
    if (typeof content === 'string' && markup.textContent !== content) markup.textContent = content
  } else if (content && !markup.firstChild) markup.innerHTML = trustedMarkup(content)
}

/** Called when the component library has drawn an element and everything in it. */
export function leave(element: Drawn): void {
  // Where a component failed, the levels inside it are still open.
  while (level && level.owner.__b! > element.__b!) level = level.above
  if (level?.owner === element) {
    // At the top, the library doesn't remove what is left.
    if (!level.above) level.loose?.forEach(markup => markup.remove())
    level = level.above
    if (!level) return endPairing()
  }
  const isLeft = level?.next || level?.loose
  if (isLeft && element.__ === level!.owner && isLast(element)) passRest(level!)
}

const isLast = (element: Drawn): boolean => element.__!.__k!.findLast(Boolean) === element

/**
 * Whether the component library can leave this element to a component that adopts it later. The library leaves the next
 * element, so we pass by those before it.
 */
export const canLeave = (markup: Element): boolean => Boolean(level && find(level, other => other === markup))

/**
 * The present props of a component, if the server drew it. Where it had no code for it either, an empty element stands.
 * What is in it finds its own markup, and may be known only later: a repeater's cards come with its code.
 */
export function servedProps({ id, binding: { site } }: Place): object | undefined {
  const markup = document.getElementById(id)
  if (!markup || markup.hasAttribute('data-is-to-come') || !canLeave(markup)) return undefined
  const { children: _, ...props } = site.$read(site.renderModel.render, id)?.props ?? {}
  return props
}

/** What tells elements without an id from each other: the attribute, and the prop. */
const marks = Object.entries({ class: 'className', 'data-aid': '', 'data-styleid': '', 'aria-label': '' })

function fits(markup: Element, { type, props }: Drawn): boolean {
  if (markup.id !== (props.id ?? '') || markup.localName !== type) return false
  return (
    props.id ||
    marks.every(([name, prop]) => {
      const expected = props[name] || props[prop]
      const found = markup.getAttribute(name)
      // Somebody else's script may have added a class.
      return expected ? found?.startsWith(expected) : !found
    })
  )
}

function take(level: Level, element: Drawn): Element | undefined {
  const { parent, next } = level
  const following = parent && next ? next.nextElementSibling : null
  // Reading ids takes a tenth of an adoption. The one that is adopted alone was found by its id before, and the only
  // part of a part can be no other. The last of two whose first one somebody has removed is no only one.
  const isOnly = !parent || (!following && level.isFirst && typeof element.__!.type === 'string' && isLast(element))
  const isMeant = next && (isOnly ? next.localName === element.type : fits(next, element))
  if (!isMeant) return find(level, markup => fits(markup, element)) ?? takeLoose(level, element)
  level.next = following
  level.isFirst = false
  return next
}

const after = ({ parent }: Level, markup: Element): Element | null => (parent ? markup.nextElementSibling : null)

/** Finds one of the next elements. Those before it belong to somebody else. */
function find(level: Level, isMeant: (markup: Element) => boolean): Element | undefined {
  let found = level.next
  while (found && !isMeant(found)) found = after(level, found)
  if (!found) return undefined
  passUntil(level, found)
  level.next = after(level, found)
  level.isFirst = false
  return found
}

function passUntil(level: Level, end?: Element): void {
  for (; level.parent && level.next && level.next !== end; level.next = after(level, level.next))
    disguise(level.next, comment)
}
const comment = { localName: '', nodeType: 8, data: '', remove() {} }

function passRest(level: Level): void {
  passUntil(level)
  // Where all of ours were there, the others belong to somebody else.
  if (!level.isLacking) level.loose?.forEach(markup => disguise(markup, comment))
}

/**
 * Once an element is missing, or stands among its neighbours in another order, we look for each one everywhere among
 * them. The library draws those that are missing, and removes what is left.
 */
function takeLoose(level: Level, element: Drawn): Element | undefined {
  const { id } = element.props
  const loose = (level.loose ??= loosen(level))
  for (const markup of id ? [document.getElementById(id)] : loose) {
    if (!markup || !loose.has(markup)) continue
    unmask(markup)
    if (fits(markup, element)) {
      loose.delete(markup)
      return markup
    }
    disguise(markup, { localName: '' })
  }
  level.isLacking = true
  // The server leaves some elements to the browser, for example those of widgets.
  if (!level.parent?.hasAttribute('data-is-empty')) missing.push(id ?? element.type)
  return undefined
}

function loosen(level: Level): Set<Element> {
  const passed = disguised.filter(markup => markup.parentNode === level.parent)
  passed.forEach(unmask)
  const loose = new Set(passed)
  for (; level.next; level.next = after(level, level.next)) loose.add(level.next)
  for (const markup of loose) disguise(markup, { localName: '' })
  return loose
}

function disguise(markup: Element, fields: object): void {
  // A text that the browser has translated. The library draws it again, and must remove this one.
  if (markup.localName === 'font') return
  disguised.push(markup)
  for (const [name, value] of Object.entries(fields)) Object.defineProperty(markup, name, { value, configurable: true })
}

function unmask(markup: Element): void {
  for (const name in comment) Reflect.deleteProperty(markup, name)
}

const isEmpty = (children: unknown): boolean =>
  Array.isArray(children) ? children.every(isEmpty) : children == null || typeof children === 'boolean'
