// Finds the element in the server's markup for each element that a component draws, by id.
//
// By itself, the component library adopts the next element with the right tag, and removes what is left. If an
// advertisement or a browser extension has put an element of its own into the page, all others would move up by one.
// So while the library adopts its neighbours, such an element passes for a comment, and stays where it is.
import type { VNode } from 'preact'
import { afterDrawing } from './flushSync'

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
/** The flag of an element that adopts markup after it was put off. */
const ADOPTS = 32

/** An element whose children are being drawn. */
interface Level {
  owner: Drawn
  above: Level | undefined
  /** The first child in the markup that nobody has taken. `undefined` if there is no markup, and the library draws. */
  next: Element | null | undefined
  /** Whether `next` is adopted alone, without its neighbours. */
  isAlone: boolean
  /** The children that we passed by. */
  passed: Element[] | undefined
  /** All children that can still be taken, once we know that the markup isn't what the components draw. */
  strange: Set<Element> | undefined
}

let level: Level | undefined
let disguised: Element[] = []
let strangeIds = new Set<string>()
/** What the server drew and nobody took, by id. The code of such a component may still come. */
const leftovers = new Map<string, Element>()

/** Begins with the element whose children the container holds. */
export const beginPairing = (owner: VNode, { firstElementChild }: Element): void => open(owner, firstElementChild)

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
  const markup = leftovers.size && leftovers.get(id)
  if (!markup) return
  leftovers.delete(id)
  afterDrawing(() => markup.remove())
}

/** The ids of the elements in which something had to be drawn anew, since the last call. */
export function takeStrangeIds(): string[] {
  const ids = [...strangeIds]
  strangeIds = new Set()
  return ids
}

/** Called before the component library compares an element with the markup. */
export function enter(element: Drawn): void {
  const waiting = element.__u! & ADOPTS && element.__c?.__z
  if (waiting) open(element, waiting as Element, true)
  if (!level) return
  const { type, props } = element
  if (typeof type === 'string') {
    const markup = level.next === undefined ? undefined : take(level, element)
    open(element, props.dangerouslySetInnerHTML ? undefined : markup?.firstElementChild)
    if (level.next && isEmpty(props.children)) passRest(level)
  } else if (props?.__P) {
    // This one draws its children somewhere else in the page.
    open(element, undefined)
  }
}

/** Called when the component library has drawn an element and everything in it. */
export function leave(element: Drawn): void {
  // Where a component failed, the levels inside it are still open.
  while (level && level.owner.__b! > element.__b!) level = level.above
  if (!level) return
  if (level.owner === element) level = close(level)
  if (!level) endPairing()
  else if (level.next && element.__ === level.owner && isLast(element)) passRest(level)
}

/**
 * Whether the component library can leave this element to a component that adopts it later. The library leaves the next
 * element, so we pass by those before it.
 */
export function canLeave(markup: Element): boolean {
  return level !== undefined && passUntil(level, other => other === markup) !== undefined
}

function open(owner: Drawn, next: Element | null | undefined, isAlone = false): void {
  level = { owner, above: level, next, isAlone, passed: undefined, strange: undefined }
}

/** At the top, the library leaves what is left of strange markup. */
function close({ above, strange }: Level): Level | undefined {
  if (!above) strange?.forEach(markup => markup.remove())
  return above
}

function take(level: Level, element: Drawn): Element | undefined {
  const { next } = level
  if (next && fits(next, element)) {
    level.next = after(level, next)
    return next
  }
  return (
    passUntil(level, markup => fits(markup, element)) ??
    passUntil(level, markup => isAlike(markup, element)) ??
    takeStrange(level, element)
  )
}

/** What tells elements without an id from each other. */
const marks = ['class', 'data-aid', 'data-styleid', 'aria-label']

function fits(markup: Element, { type, props }: Drawn): boolean {
  if (markup.id !== (props.id ?? '') || markup.localName !== type) return false
  return Boolean(props.id) || marks.every(name => (markup.getAttribute(name) ?? '') === markOf(props, name))
}

/** Whether this may be an element without an id that somebody else's script has changed. */
const isAlike = (markup: Element, { type, props }: Drawn): boolean =>
  !props.id && !markup.id && markup.localName === type && type !== 'style'

const markOf = (props: Record<string, unknown>, name: string): unknown =>
  props[name] ?? (name === 'class' ? props['className'] : undefined) ?? ''

const after = ({ isAlone }: Level, markup: Element): Element | null => (isAlone ? null : markup.nextElementSibling)

/** Finds one of the next elements. Those before it belong to somebody else. */
function passUntil(level: Level, isMeant: (markup: Element) => boolean): Element | undefined {
  let found = level.next
  while (found && !isMeant(found)) found = after(level, found)
  if (!found) return undefined
  for (let other = level.next!; other !== found; other = level.next!) pass(level, other)
  level.next = after(level, found)
  return found
}

function pass(level: Level, markup: Element): void {
  ;(level.passed ??= []).push(markup)
  level.next = after(level, markup)
  disguise(markup, { localName: '', nodeType: Node.COMMENT_NODE, data: '', remove() {} })
}

function passRest(level: Level): void {
  while (level.next && !level.isAlone) pass(level, level.next)
}

/**
 * Once an element is missing, or stands among its neighbours in another order, we look for each one everywhere among
 * them. The library draws those that are missing, and removes what is left.
 */
function takeStrange(level: Level, element: Drawn): Element | undefined {
  const { id } = element.props
  const strange = (level.strange ??= allStrange(level))
  for (const markup of id ? [document.getElementById(id)] : strange) {
    if (!markup || !strange.has(markup)) continue
    unmask(markup)
    if (fits(markup, element)) {
      strange.delete(markup)
      return markup
    }
    disguise(markup, { localName: '' })
  }
  strangeIds.add(idAround(level.owner))
  return undefined
}

function allStrange(level: Level): Set<Element> {
  const { passed = [] } = level
  const all = new Set(passed)
  passed.forEach(unmask)
  for (let markup = level.next; markup; markup = after(level, markup)) all.add(markup)
  for (const markup of all) disguise(markup, { localName: '' })
  level.next = null
  return all
}

function disguise(markup: Element, fields: object): void {
  disguised.push(markup)
  for (const [name, value] of Object.entries(fields)) Object.defineProperty(markup, name, { value, configurable: true })
}

function unmask(markup: Element): void {
  for (const name of ['localName', 'nodeType', 'data', 'remove']) Reflect.deleteProperty(markup, name)
}

const isEmpty = (children: unknown): boolean =>
  Array.isArray(children) ? children.every(isEmpty) : children == null || typeof children === 'boolean'

function isLast(element: Drawn): boolean {
  const siblings = element.__!.__k!
  let last = siblings.length - 1
  while (last > 0 && !siblings[last]) last--
  return siblings[last] === element
}

function idAround(element: Drawn | null | undefined): string {
  while (element && !element.props?.id) element = element.__
  return element?.props.id ?? 'the page'
}
