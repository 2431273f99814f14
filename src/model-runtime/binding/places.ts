// A place for each component of the page. It passes the model's props to the component library, and replaces a
// component that fails by a marker.
import { Component, type ComponentClass, type ComponentType, createElement, options, type VNode } from 'preact'
import { markupPolicy, trustedMarkup } from '../../helpers/markup/trustedMarkup'
import type { Binding, RenderRecord, Site } from './binding'
import { withDefaults } from './elements'
import { isStandIn, LatePlace } from './latecomer'
import { Marker } from './marker'
import { pairing } from './markup'
import { notYet, Waiting, waitingProps } from './waiting'

/** The place of one component. Its element carries the place as its ref, so that the library's hooks find it. */
export class Place {
  element: VNode<any> | undefined
  /** The element around `element`, for a component whose class is loaded late. */
  frame: VNode<any> | undefined
  around: LatePlace | undefined
  private record: RenderRecord | undefined
  /** The component in this place. `twins` are others with the same id, which is rare. */
  private component: Component | undefined
  private twins: Component[] | undefined
  /** What a function in this place has handed its reference on to. */
  private reference: unknown
  /** The element's own props, kept while the library sees those of the model instead. */
  private own: Record<string, unknown> | undefined
  /** The component library writes this field, since the place is the element's ref. */
  current: unknown
  constructor(
    readonly id: string,
    readonly binding: Binding,
  ) {}

  /** Whether there is a component in this place. */
  get isTaken(): boolean {
    return this.component !== undefined
  }

  elementFor(type: ComponentType<any>, key: string): VNode<any> {
    const element = this.ownElement(type, key)
    if (this.frame?.key === key) return this.frame
    this.frame = isStandIn(type) ? createElement(LatePlace, { id: this.id, place: this, key }) : undefined
    return this.frame ?? element
  }

  /** The element inside the frame, or its marker. */
  framed(): VNode<any> {
    const { site } = this.binding
    site.$read(site.renderModel.render, this.id)
    return this.binding.withMarkers([this.element!])[0]!
  }

  private ownElement(type: ComponentType<any>, key: string): VNode<any> {
    const known = this.element
    if (known?.type === type && known.key === key) return known
    // Given the class, `createElement` would add its default props, and they would look like props that a parent added.
    const element: VNode<any> = createElement('div', null)
    element.type = type
    // A function gets its reference among the props, so that it can hand it on to what it draws.
    const ref = type.prototype?.render ? undefined : (found: unknown) => this.refersTo(found)
    element.props = { id: this.id, ...(ref && { ref }) }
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
    // Parents may add props, and those go first. Copying an element adds the class's defaults too: the model's go
    // before them.
    for (const name in own) {
      if (name !== 'id' && own[name] !== defaultProps?.[name]) props = { ...props, [name]: own[name] }
    }
    element.props = defaultProps ? withDefaults(props, defaultProps) : props
  }

  takeBack(element: VNode<any>): void {
    if (this.own) element.props = this.own
    this.own = undefined
  }

  /** What features know as the component, and whose methods they call. */
  private known(component: Component | undefined): unknown {
    return isStandIn(this.element?.type) ? undefined : component && (this.reference ?? component)
  }

  private refersTo(found: unknown): void {
    this.reference = found
    if (this.component) this.binding.isNow(this.id, this.known(this.component))
  }

  isDrawnBy(component: Component): void {
    if (!this.component) {
      this.component = component
      pairing.removeLeftover?.(this.id)
    } else if (component !== this.component && !this.twins?.includes(component)) (this.twins ??= []).push(component)
    this.binding.wasDrawn(this.id, this.known(component))
  }

  isLeftBy(component: Component): void {
    if (component instanceof Waiting) return this.binding.adoption?.isGone(this)
    const others = [this.component, ...(this.twins ?? [])].filter(other => other !== component)
    this.component = others[0]
    this.twins = others.length > 1 ? (others.slice(1) as Component[]) : undefined
    this.binding.isNow(this.id, this.known(this.component))
    if (!this.component) this.record = undefined
  }

  drawAgain(): void {
    const { site } = this.binding
    this.record = this.component && (site.$read(site.renderModel.render, this.id) ?? this.record)
    this.component?.setState({})
    this.twins?.forEach(component => component.setState({}))
    this.around?.setState({})
  }

  /**
   * Replaces a component that has failed by a marker, so that the rest of the page still works. The next visit to the
   * page tries the component again.
   */
  breakDown(drawn: Drawn, error: unknown): void {
    const {
      element,
      binding: { broken, site },
    } = this
    const failure = new Error(`The component ${this.id} could not be rendered.`, { cause: error })
    site.$call('captureError', failure, { tags: { compId: this.id } })
    if (!element || broken.has(element)) return
    const left = (): void => void broken.delete(element)
    const { getRemains } = (element.type as ComponentType).prototype ?? {}
    const marker = createElement(Marker, { key: element.key, id: this.id, binding: this.binding, getRemains, left })
    marker.ref = this as unknown as (typeof marker)['ref']
    broken.set(element, marker)
    // The next component above that has a place adds the marker to its children, so all components up to that one must
    // render again.
    for (let above = drawn.__; above; above = above.__) {
      above.__c?.forceUpdate()
      if (placeOf(above) || above.type === root) return
    }
  }
}

/** An element with two of the component library's own fields: its component `__c` and its parent element `__`. */
type Drawn = VNode<any> & { __c?: Component & { __z?: Node }; __?: Drawn }
/**
 * The component library's hooks: `__b` is called before an element is compared, `__r` before its component renders,
 * and `__e` when something throws.
 */
type Hooks = typeof options & {
  __b?(element: Drawn): void
  __r?(element: Drawn): void
  __e(error: unknown, element: Drawn, ...more: unknown[]): void
}

const placeOf = ({ ref }: Drawn): Place | undefined =>
  (ref as unknown) instanceof Place ? (ref as unknown as Place) : undefined

/** The class of the component at the top of every instance. */
let root: unknown
/** Sets the library's hooks. There is one set for all instances, so this happens once. */
export function drawFromPlaces(rootType: unknown): void {
  if (root) return
  root = rootType
  const library = options as Hooks
  const { __b: compare, __r: render, diffed, unmount, __e: fail } = library
  const isStrict = markupPolicy() !== undefined
  library.__b = element => {
    compare?.(element)
    pairing.enter?.(element)
    placeOf(element)?.handOver(element)
    if (isStrict) trustContent(element)
  }
  library.__r = element => {
    render?.(element)
    const place = placeOf(element)
    if (element.__c instanceof Waiting) place?.binding.adoption?.wasLeft(place, element)
    else place?.isDrawnBy(element.__c!)
  }
  library.diffed = element => {
    pairing.leave?.(element)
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
    // The parents of a component that fails while it leaves are fine, and stay on the page.
    if (element.__c?.componentWillUnmount === hasLeft) {
      return report(element, 'A component failed while it left the page.', error)
    }
    // A part that is still loading throws a promise, and the widget around it handles that.
    let isCaught = 'then' in Object(error)
    for (let at: Drawn | undefined = element; at; at = at.__) {
      isCaught ||= at !== element && catches(at)
      const place = placeOf(at)
      if (!place && at.type !== root) continue
      // Widgets may handle errors of their parts themselves, and that may fail too.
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

/** Reports an error to the instance that the element belongs to. */
function report(element: Drawn, message: string, cause: unknown): void {
  let at: Drawn | undefined = element
  while (at && at.type !== root) at = at.__
  const { instance } = (at?.props ?? {}) as { instance?: Site }
  instance?.$call('captureError', new Error(message, { cause }))
}

/**
 * Marks an element's raw markup as trusted. A hook does this for all components, since external widgets write
 * markup too.
 */
function trustContent(element: Drawn): void {
  const markup: unknown = typeof element.type === 'string' && element.props.dangerouslySetInnerHTML?.__html
  if (typeof markup !== 'string') return
  element.props = { ...element.props, dangerouslySetInnerHTML: { __html: trustedMarkup(markup) } }
}

/** Takes the place of a component's `componentWillUnmount` once that was called, and so marks it as having left. */
const hasLeft = (): void => {}
const catches = ({ __c: component, type }: Drawn): boolean =>
  Boolean(component?.componentDidCatch || (type as ComponentClass).getDerivedStateFromError)
