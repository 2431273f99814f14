// Completes elements with what the component library leaves to its compatibility layer: numbers in styles become
// pixels, and classes get their default props and refs.
import { type ComponentType, createElement, options, type VNode } from 'preact'

type Props = Readonly<Record<string, any>>
type Ref = ((instance: any) => void) | { current: unknown }
type ElementType = string | (ComponentType<any> & { defaultProps?: Props })

/**
 * Creates an element that uses the given props without a copy, so the props must not be changed afterwards. The
 * library's own `createElement` copies every record, and a page has thousands of them.
 */
export function elementWith(type: ElementType, props: Props, ref?: Ref, key?: string): VNode<any> {
  const element: VNode<any> = createElement(type as 'div', null)
  element.props = props
  element.key = key
  if (typeof type === 'string' || type.prototype?.render) element.ref = ref as (instance: any) => void
  complete(element)
  return element
}

let isListening = false
/** Completes the elements that the library's own `createElement` makes, too. */
export function completeAllElements(): void {
  if (isListening) return
  isListening = true
  const before = options.vnode
  options.vnode = element => {
    before?.(element)
    complete(element)
  }
}

function complete(element: VNode<any>): void {
  const { props } = element
  // Text nodes have no type.
  const type = element.type as ElementType | null
  if (typeof type === 'string') {
    if (typeof props.style === 'object') useUnits(props)
  } else if (type?.prototype?.render) {
    // The library leaves a class's ref among its props.
    if (props.ref) element.ref = props.ref
    if (type.defaultProps) element.props = withDefaults(props, type.defaultProps)
  }
}

/** Adds the defaults for props that are missing or `undefined`. */
export function withDefaults(props: Props, defaults: Props): Props {
  const all = { ...props }
  for (const name in defaults) if (all[name] === undefined) all[name] = defaults[name]
  return all
}

/** Styles whose numbers have no unit. */
const plainNumbers = new RegExp(
  [
    '^(?:-|flex|grid|opacity|order|orphans|scale|widows|zoom)',
    '(?:Opacity|Count|Clamp|Ratio|[lL]imit|SizeAdjust|Weight|Index)$',
    '^(?:lineHeight|tabSize)$',
  ].join('|'),
)

const isPlainNumber: Record<string, boolean> = {}

/** Texts like "12px", kept for reuse: the browser reads a text that it has seen much faster than an equal new one. */
const pixelTexts: string[] = []
const inPixels = (length: number): string =>
  length >= 0 && length < 10_000 && Number.isInteger(length) ? (pixelTexts[length] ??= `${length}px`) : `${length}px`

function useUnits(props: Record<string, any>): void {
  let style = props['style']
  for (const name in style) {
    const length = style[name]
    if (typeof length !== 'number' || !length || (isPlainNumber[name] ??= plainNumbers.test(name))) continue
    if (style === props['style']) style = { ...style }
    style[name] = inPixels(length)
  }
  if (style !== props['style']) props['style'] = style
}
