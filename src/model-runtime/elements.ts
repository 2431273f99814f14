// Elements, with what the component library leaves to its compatibility layer: numbers in styles are pixels, and classes
// have default props and refs.
import { createElement, options, type ComponentType, type VNode } from 'preact'

type Props = Readonly<Record<string, any>>
type Ref = ((instance: any) => void) | { current: unknown }
type ElementType = string | (ComponentType<any> & { defaultProps?: Props })

/**
 * An element that has this very record as its props: nobody may change it afterwards. The library's own maker copies every
 * record, and a page has thousands.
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
/** The same for elements from the library's own maker. */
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
  // Texts have none.
  const type = element.type as ElementType | null
  if (typeof type === 'string') {
    if (typeof props.style === 'object') useUnits(props)
  } else if (type?.prototype?.render) {
    // For a class it stays among the props.
    if (props.ref) element.ref = props.ref
    if (type.defaultProps) element.props = withDefaults(props, type.defaultProps)
  }
}

/** What is not given, or given as undefined. */
export function withDefaults(props: Props, defaults: Props): Props {
  const all = { ...props }
  for (const name in defaults) if (all[name] === undefined) all[name] = defaults[name]
  return all
}

const plainNumbers =
  /^(?:-|flex|grid|opacity|order|orphans|scale|widows|zoom)|(?:Opacity|Count|Clamp|Ratio|[lL]imit|SizeAdjust|Weight|Index)$|^(?:lineHeight|tabSize)$/

const isPlainNumber: Record<string, boolean> = {}

/** The browser reads a text that it has seen much faster than an equal new one. */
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
