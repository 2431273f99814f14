// Puts the view model's components on the page, and afterwards only what changed.
//
// Every component has a place. Its element names the place and nothing else; just before the component library draws it,
// the place hands over the props that the model last gave. So a change deep in the page renders that component and none of
// its parents, and no layer of our own stands between a component and its parent: it took a tenth of the first render.
import { Component, createElement, options, type ComponentClass, type ComponentType, type VNode } from 'preact'
import { boundCallback, type Collection, type Source } from './define'
import { dictionary } from './dictionary'
import { completeAllElements, withDefaults } from './elements'
import { afterDrawing, flushSync } from './flushSync'
import { instanceOf, type ModelBase } from './model'

/** What the view model says of one component. */
export interface RenderRecord {
  type: ComponentType<any>
  /** With its id, and as `children` the elements of what stands in it, or null where nothing can. */
  props: Readonly<Record<string, unknown>>
}

/** What the binding reads of a view model, and what it calls. */
export interface RenderModel {
  render: Collection<RenderRecord | undefined>
  content: Source<VNode[]>
  /** While this is false, components on the page keep their last output. New ones appear at once. */
  isReady: Source<boolean>
}
export interface Site extends ModelBase<unknown> {
  readonly renderModel: RenderModel
}

/**
 * The element of a component. With the same class and key it stays the same, and its parent has no reason to render it. A
 * new key makes a new component: a router's page for another address, say. Parents find the id in the element's props and
 * may add props of their own.
 */
export const componentElement = boundCallback(instanceOf, (site, id: string, type: ComponentType<any>, key?: string): VNode<any> =>
  bindingOf(site as Site).placeOf(id).elementFor(type, key || id),
)

/** The whole tree of one instance. */
export class Renderer extends Component<{ instance: Site }> {
  private readonly binding = bindingOf(this.props.instance)
  private readonly watches: readonly (() => void)[]

  constructor(props: { instance: Site }) {
    super(props)
    completeAllElements()
    drawFromPlaces()
    const { instance } = props
    // From the start: whoever mounts may change something already.
    this.watches = [
      instance.$watch(instance.renderModel.content, () => void this.binding.waiting.add(this)),
      instance.$watchItems(instance.renderModel.render, this.binding.changed),
    ]
  }

  override componentDidMount(): void {
    const { flush, tell } = this.binding
    afterDrawing(tell)
    this.props.instance.$addListener(flush)
    flush()
  }

  override componentWillUnmount(): void {
    this.watches.forEach(stop => stop())
    this.props.instance.$removeListener(this.binding.flush)
  }

  drawAgain(): void {
    this.setState({})
  }

  render() {
    const { instance } = this.props
    return this.binding.withMarkers(instance.$read(instance.renderModel.content))
  }
}

/** The same in an element of its own, for pages that show several. */
export function IsolatedRenderer({ instance, ...props }: { instance: Site; id: string; [prop: string]: unknown }): VNode {
  return createElement('div', props as object, createElement(Renderer, { instance }))
}

const bindings = new WeakMap<object, Binding>()
function bindingOf(site: Site): Binding {
  let binding = bindings.get(site)
  if (!binding) bindings.set(site, (binding = new Binding(site)))
  return binding
}

/** The places of one instance, and who waits to be drawn again. */
class Binding {
  private readonly places = new Map<string, Place>()
  readonly waiting = new Set<{ drawAgain(): void }>()
  /** Elements of components that broke, and the markers in their stead. */
  readonly broken = new Map<VNode, VNode<any>>()
  /** What the model has not heard yet: components that came, went or were drawn. */
  private refs: Record<string, unknown> = dictionary()
  private drawn: string[] = []
  /** The first render tells when it has ended. */
  private isTellingLater = true
  constructor(readonly site: Site) {}

  placeOf(id: string): Place {
    let place = this.places.get(id)
    if (!place) this.places.set(id, (place = new Place(id, this)))
    return place
  }

  wasDrawn(id: string, component: Component | undefined): void {
    this.drawn.push(id)
    this.isNow(id, component)
  }

  isNow(id: string, component: Component | undefined): void {
    this.refs[id] = component
    if (this.isTellingLater) return
    this.isTellingLater = true
    afterDrawing(this.tell)
  }

  /** A thousand components are told at once: one by one they cost a tenth of the first render. */
  readonly tell = (): void => {
    const { site, refs, drawn } = this
    this.isTellingLater = false
    this.refs = dictionary()
    this.drawn = []
    site.$runInBatch(() => {
      site.$call('updateCompRefs', refs)
      site.$call('handleComponentsRender', drawn)
    })
  }

  readonly changed = (id: string): void => {
    const place = this.places.get(id)
    if (place) this.waiting.add(place)
  }

  /** Called after every pass. */
  readonly flush = (): void => afterDrawing(this.draw)

  /**
   * The document is right when it returns, so a layout that follows measures what it should. What the components say while
   * they mount is one batch: a thousand of them cost one pass.
   */
  private readonly draw = (): void => {
    const { site, waiting } = this
    if (!waiting.size || !site.$read(site.renderModel.isReady)) return
    const old = [...waiting]
    waiting.clear()
    site.$runInBatch(() => flushSync(() => old.forEach(one => one.drawAgain())))
  }

  withMarkers<T>(elements: T): T {
    const { broken } = this
    return broken.size && Array.isArray(elements) ? (elements.map(element => broken.get(element) ?? element) as T) : elements
  }
}

/** Where one component stands on the page. Its element carries the place as its ref. */
class Place {
  private element: VNode<any> | undefined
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
    private readonly binding: Binding,
  ) {}

  elementFor(type: ComponentType<any>, key: string): VNode<any> {
    const known = this.element
    if (known?.type === type && known.key === key) return known
    // Its usual maker would mix the class's default props with the parents' own.
    const element: VNode<any> = createElement('div', null)
    return (this.element = Object.assign(element, { type, props: { id: this.id }, key, ref: this }))
  }

  handOver(element: VNode<any>): void {
    const { site } = this.binding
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
  }

  /** A broken component leaves a marker, and the rest of the page renders on. A new visit tries it again. */
  breakDown(drawn: Drawn, error: unknown): void {
    console.warn(`The component ${this.id} could not be rendered.`, error)
    const { element, binding: { broken } } = this
    if (!element || broken.has(element)) return
    const stand = (marker?: Component): void => {
      if (!marker) broken.delete(element)
      this.binding.isNow(this.id, marker)
    }
    broken.set(element, createElement(Marker, { key: element.key, id: this.id, stand }))
    // Whoever holds the element gets the marker from the next component of the page above it.
    for (let above = drawn.__; above; above = above.__) {
      above.__c?.forceUpdate()
      if (placeOf(above) || above.type === Renderer) return
    }
  }
}

/** It counts as the component: who goes to a page waits until that one is there. */
class Marker extends Component<{ id: string; stand(marker?: Component): void }> {
  override componentDidMount(): void {
    this.props.stand(this)
  }
  override componentWillUnmount(): void {
    this.props.stand()
  }
  render() {
    return createElement('div', { id: this.props.id, 'data-dead-comp': true } as object)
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

let isDrawingFromPlaces = false
function drawFromPlaces(): void {
  if (isDrawingFromPlaces) return
  isDrawingFromPlaces = true
  const library = options as Hooks
  const { __b: compare, __r: render, diffed, unmount, __e: fail } = library
  library.__b = element => {
    compare?.(element)
    placeOf(element)?.handOver(element)
  }
  library.__r = element => {
    render?.(element)
    placeOf(element)?.isDrawnBy(element.__c!, Boolean((element.type as ComponentType).prototype?.render))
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
    // Whoever held it stays on the page, and is not to blame.
    if (element.__c?.componentWillUnmount === hasLeft) return console.warn('A component failed while it left the page.', error)
    // What is still loading is thrown as a promise.
    let isCaught = 'then' in Object(error)
    for (let at: Drawn | undefined = element; at; at = at.__) {
      isCaught ||= at !== element && catches(at)
      const place = placeOf(at)
      if (!place && at.type !== Renderer) continue
      // Widgets may have their own way to show it, and that may fail too.
      if (isCaught) {
        try {
          return fail(error, element, ...more)
        } catch (next) {
          error = next
        }
      }
      return place ? place.breakDown(at, error) : console.warn('A part of the page could not be rendered.', error)
    }
    fail(error, element, ...more)
  }
}

const hasLeft = (): void => {}
const catches = ({ __c: component, type }: Drawn): boolean =>
  Boolean(component?.componentDidCatch || (type as ComponentClass).getDerivedStateFromError)
