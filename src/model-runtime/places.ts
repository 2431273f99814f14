// Where components stand on the page: how the component library gets their props, and what happens when one breaks.
import { Component, createElement, options, type ComponentClass, type ComponentType, type VNode } from 'preact'
import { markupPolicy, trustedMarkup } from '../helpers/markup/trustedMarkup'
import type { Binding, RenderRecord, Site } from './binding'
import { withDefaults } from './elements'
import { Latecomer, LatePlace } from './latecomer'
import { Marker } from './marker'
import { notYet, Waiting, waitingProps } from './waiting'

/** Where one component stands on the page. Its element carries the place as its ref. */
export class Place {
  private element: VNode<any> | undefined
  /** Around it, where its class came late. */
  private frame: VNode<any> | undefined
  around: LatePlace | undefined
  private record: RenderRecord | undefined
  /** Who stands here. A second one with the same id is rare. */
  private component: Component | undefined
  private twins: Component[] | undefined
  /** The element's own props, while the model's stand in their stead. */
  private own: Record<string, unknown> | undefined
  /** The component library writes it. */
  current: unknown
  constructor(
    readonly id: string,
    readonly binding: Binding,
  ) {}

  /** Whether a component stands here. */
  get isTaken(): boolean {
    return this.component !== undefined
  }

  elementFor(type: ComponentType<any>, key: string): VNode<any> {
    const element = this.ownElement(type, key)
    if (this.frame?.key === key) return this.frame
    this.frame = type === Latecomer ? createElement(LatePlace, { id: this.id, place: this, key }) : undefined
    return this.frame ?? element
  }

  /** What stands in the frame. Whoever asks hears when that changes. */
  framed(): VNode<any> {
    const { site } = this.binding
    site.$read(site.renderModel.render, this.id)
    return this.binding.withMarkers([this.element!])[0]!
  }

  private ownElement(type: ComponentType<any>, key: string): VNode<any> {
    const known = this.element
    if (known?.type === type && known.key === key) return known
    // Its usual maker would mix the class's default props with the parents' own.
    const element: VNode<any> = createElement('div', null)
    element.type = type
    element.props = { id: this.id }
    element.key = key
    element.ref = this as unknown as VNode['ref']
    return (this.element = element)
  }

  handOver(element: VNode<any>): void {
    const { site, adoption } = this.binding
    if (adoption?.leaves(this, element)) {
      this.own = element.props
      element.props = waitingProps
      return
    }
    this.record ??= site.$read(site.renderModel.render, this.id)
    const own = element.props as Record<string, unknown>
    this.own = own
    let props = this.record?.props ?? own
    if (this.binding.broken.size) props = { ...props, children: this.binding.withMarkers(props['children']) }
    const { defaultProps } = element.type as { defaultProps?: Record<string, unknown> }
    // Parents add props of their own. Whoever copies the element adds the defaults, and those stand behind the model's.
    for (const name in own) if (name !== 'id' && own[name] !== defaultProps?.[name]) props = { ...props, [name]: own[name] }
    element.props = defaultProps ? withDefaults(props, defaultProps) : props
  }

  takeBack(element: VNode<any>): void {
    if (this.own) element.props = this.own
    this.own = undefined
  }

  isDrawnBy(component: Component, isClass: boolean): void {
    if (!this.component) this.component = component
    else if (component !== this.component && !this.twins?.includes(component)) (this.twins ??= []).push(component)
    this.binding.wasDrawn(this.id, isClass ? component : undefined)
  }

  isLeftBy(component: Component): void {
    if (component instanceof Waiting) return this.binding.adoption?.isGone(this)
    const others = [this.component, ...(this.twins ?? [])].filter(other => other !== component)
    this.component = others[0]
    this.twins = others.length > 1 ? (others.slice(1) as Component[]) : undefined
    this.binding.isNow(this.id, this.component)
    if (!this.component) this.record = undefined
  }

  drawAgain(): void {
    const { site } = this.binding
    this.record = this.component && (site.$read(site.renderModel.render, this.id) ?? this.record)
    this.component?.setState({})
    this.twins?.forEach(component => component.setState({}))
    this.around?.setState({})
  }

  /** A broken component leaves a marker, and the rest of the page renders on. A new visit tries it again. */
  breakDown(drawn: Drawn, error: unknown): void {
    const { element, binding: { broken, site } } = this
    const failure = new Error(`The component ${this.id} could not be rendered.`, { cause: error })
    site.$call('captureError', failure, { tags: { compId: this.id } })
    if (!element || broken.has(element)) return
    const left = (): void => void broken.delete(element)
    broken.set(element, createElement(Marker, { key: element.key, id: this.id, binding: this.binding, left }))
    // Whoever holds the element gets the marker from the next component of the page above it.
    for (let above = drawn.__; above; above = above.__) {
      above.__c?.forceUpdate()
      if (placeOf(above) || above.type === root) return
    }
  }
}

/** The library's own fields, as its tools know them: an element's component and its parent. */
type Drawn = VNode<any> & { __c?: Component; __?: Drawn }
/** Its hooks: before an element is compared, before its component renders, and when something throws. */
type Hooks = typeof options & {
  __b?(element: Drawn): void
  __r?(element: Drawn): void
  __e(error: unknown, element: Drawn, ...more: unknown[]): void
}

const placeOf = ({ ref }: Drawn): Place | undefined => ((ref as unknown) instanceof Place ? (ref as unknown as Place) : undefined)

/** The type that stands over all components of an instance. */
let root: unknown
/** Once, for all instances: the library has one set of hooks. */
export function drawFromPlaces(rootType: unknown): void {
  if (root) return
  root = rootType
  const library = options as Hooks
  const { __b: compare, __r: render, diffed, unmount, __e: fail } = library
  const isStrict = markupPolicy() !== undefined
  library.__b = element => {
    compare?.(element)
    placeOf(element)?.handOver(element)
    if (isStrict) trustContent(element)
  }
  library.__r = element => {
    render?.(element)
    const place = placeOf(element)
    if (element.__c instanceof Waiting) place?.binding.adoption?.wasLeft(place, element)
    else place?.isDrawnBy(element.__c!, Boolean((element.type as ComponentType).prototype?.render))
  }
  library.diffed = element => {
    placeOf(element)?.takeBack(element)
    diffed?.(element)
  }
  library.unmount = (element: Drawn) => {
    const component = element.__c
    if (component) {
      const leave = component.componentWillUnmount
      component.componentWillUnmount = hasLeft
      try {
        leave?.call(component)
      } catch (error) {
        library.__e(error, element)
      }
      placeOf(element)?.isLeftBy(component)
    }
    unmount?.(element)
  }
  library.__e = (error, element, ...more) => {
    if (error === notYet) return
    // Whoever held it stays on the page, and is not to blame.
    if (element.__c?.componentWillUnmount === hasLeft) return report(element, 'A component failed while it left the page.', error)
    // What is still loading is thrown as a promise.
    let isCaught = 'then' in Object(error)
    for (let at: Drawn | undefined = element; at; at = at.__) {
      isCaught ||= at !== element && catches(at)
      const place = placeOf(at)
      if (!place && at.type !== root) continue
      // Widgets may have their own way to show it, and that may fail too.
      if (isCaught) {
        try {
          return fail(error, element, ...more)
        } catch (next) {
          error = next
        }
      }
      return place ? place.breakDown(at, error) : report(at, 'A part of the page could not be rendered.', error)
    }
    fail(error, element, ...more)
  }
}

/** To the instance that holds the element. */
function report(element: Drawn, message: string, cause: unknown): void {
  let at: Drawn | undefined = element
  while (at && at.type !== root) at = at.__
  const { instance } = (at?.props ?? {}) as { instance?: Site }
  instance?.$call('captureError', new Error(message, { cause }))
}

/** Here, for all components: widgets from outside write markup too. */
function trustContent(element: Drawn): void {
  const markup: unknown = typeof element.type === 'string' && element.props.dangerouslySetInnerHTML?.__html
  if (typeof markup !== 'string') return
  element.props = { ...element.props, dangerouslySetInnerHTML: { __html: trustedMarkup(markup) } }
}

const hasLeft = (): void => {}
const catches = ({ __c: component, type }: Drawn): boolean =>
  Boolean(component?.componentDidCatch || (type as ComponentClass).getDerivedStateFromError)
