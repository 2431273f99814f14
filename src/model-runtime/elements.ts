// Elements made from records that are there already. The library's own maker copies every record, and a page has thousands.
import { createElement, options, type ComponentType, type VNode } from 'preact'

type Props = Readonly<Record<string, any>>
type Ref = (instance: any) => void

function make(type: unknown, props: Props, ref: Ref | undefined, key: string | undefined): VNode<any> {
  const element: VNode<any> = createElement(type as 'div', null)
  element.props = props
  element.ref = ref
  element.key = key
  return element
}

/** An element of the document. Nobody may change the record afterwards. */
export const tagElement = (tag: string, props: Props, ref?: Ref, key?: string): VNode<any> => {
  const element = make(tag, props, ref, key)
  useUnits(element)
  return element
}

/** An element of a class, with the class's default props. The library itself leaves a ref among the props. */
export function classElement(type: ComponentType<any> & { defaultProps?: Props }, props: Props, ref?: Ref, key?: string): VNode<any> {
  const { defaultProps, prototype } = type
  return make(type, defaultProps ? withDefaults(props, defaultProps) : props, prototype?.render && ref, key)
}

function withDefaults(props: Props, defaults: Props): Props {
  const all = { ...props }
  for (const name in defaults) if (all[name] === undefined) all[name] = defaults[name]
  return all
}

const plainNumbers =
  /^(?:-|flex|grid|opacity|order|orphans|scale|widows|zoom)|(?:Opacity|Count|Clamp|Ratio|[lL]imit|SizeAdjust|Weight|Index)$|^(?:lineHeight|tabSize)$/

/** Numbers in styles are pixels. */
function useUnits({ type, props }: VNode<any>): void {
  if (typeof type !== 'string' || typeof props.style !== 'object') return
  let style = props.style
  for (const name in style) {
    const length = style[name]
    if (typeof length !== 'number' || !length || plainNumbers.test(name)) continue
    if (style === props.style) style = { ...style }
    style[name] = `${length}px`
  }
  if (style !== props.style) props.style = style
}

let isListening = false
/** Makes it so for elements from the library's own maker too. */
export function useUnitsEverywhere(): void {
  if (isListening) return
  isListening = true
  const before = options.vnode
  options.vnode = element => {
    before?.(element)
    useUnits(element)
  }
}
