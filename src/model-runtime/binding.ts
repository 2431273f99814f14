// Puts the view model's components on the page, and afterwards only what changed.
//
// Every component has a place. Its element names the place and nothing else; just before the component library draws it,
// the place hands over the props that the model last gave. So a change deep in the page renders that component and none of
// its parents, and no layer of our own stands between a component and its parent: it took a tenth of the first render.
import { Component, createElement, options, type ComponentType, type VNode } from 'preact'
import { boundCallback, type Collection, type Source } from './define'
import { dictionary } from './dictionary'
import { completeAllElements, withDefaults } from './elements'
import { flushSync } from './flushSync'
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
  private readonly stop: () => void
  private isContentOld = false

  constructor(props: { instance: Site }) {
    super(props)
    completeAllElements()
    drawFromPlaces()
    const { instance } = props
    // From the start: whoever mounts may change something already.
    const watches = [
      instance.$watch(instance.renderModel.content, () => void (this.isContentOld = true)),
      instance.$watchItems(instance.renderModel.render, this.binding.changed),
    ]
    this.stop = () => {
      watches.forEach(stop => stop())
      instance.$removeListener(this.flush)
    }
  }

  override componentDidMount(): void {
    const { binding } = this
    binding.tell()
    this.props.instance.$addListener(this.flush)
    this.flush()
  }

  override componentWillUnmount(): void {
    this.stop()
  }

  /** Called after every pass. */
  private readonly flush = (): void => {
    const isContentOld = this.isContentOld
    this.binding.flush(isContentOld && (() => this.setState({})))
  }

  render() {
    this.isContentOld = false
    const { instance } = this.props
    return instance.$read(instance.renderModel.content)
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

/** The places of one instance, and which of them wait to be drawn again. */
class Binding {
  private readonly places = new Map<string, Place>()
  private readonly waiting = new Set<Place>()
  /** What the model has not heard yet: components that came, went or were drawn. */
  private refs: Record<string, unknown> = dictionary()
  private drawn: string[] = []
  /** The first render, then each flush: what happens meanwhile is told in one piece. */
  private isDrawing = true
  constructor(readonly site: Site) {}

  placeOf(id: string): Place {
    let place = this.places.get(id)
    if (!place) this.places.set(id, (place = new Place(id, this)))
    return place
  }

  wasDrawn(id: string, component: Component | undefined): void {
    this.refs[id] = component
    this.drawn.push(id)
    if (!this.isDrawing) this.tell()
  }

  hasLeft(id: string, other: Component | undefined): void {
    this.refs[id] = other
    if (!this.isDrawing) this.tell()
  }

  /** A thousand components are told at once: one by one they cost a tenth of the first render. */
  tell(): void {
    const { site, refs, drawn } = this
    this.isDrawing = false
    this.refs = dictionary()
    this.drawn = []
    site.$call('updateCompRefs', refs)
    site.$call('handleComponentsRender', drawn)
  }

  readonly changed = (id: string): void => {
    const place = this.places.get(id)
    if (place) this.waiting.add(place)
  }

  /**
   * The document is right when it returns, so a layout that follows measures what it should. What the components say while
   * they mount is one batch: a thousand of them cost one pass.
   */
  flush(renderContent: false | (() => void)): void {
    const { site, waiting } = this
    if ((!waiting.size && !renderContent) || !site.$read(site.renderModel.isReady)) return
    const places = [...waiting]
    waiting.clear()
    site.$runInBatch(() => {
      this.isDrawing = true
      flushSync(() => {
        if (renderContent) renderContent()
        places.forEach(place => place.drawAgain())
      })
      this.tell()
    })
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
    for (const name in own) if (name !== 'id') props = { ...props, [name]: own[name] }
    const { defaultProps } = element.type as { defaultProps?: Record<string, unknown> }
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
    this.binding.hasLeft(this.id, this.component)
    if (!this.component) this.record = undefined
  }

  drawAgain(): void {
    const { site } = this.binding
    this.record = site.$read(site.renderModel.render, this.id) ?? this.record
    this.component?.setState({})
    this.twins?.forEach(component => component.setState({}))
  }

  /** A broken component leaves a marker, and the rest of the page renders on. */
  breakDown(component: Component | undefined, error: unknown): void {
    console.warn(`The component ${this.id} could not be rendered.`, error)
    // Its class could not even make one.
    if (!component) return
    const marker = createElement('div', { id: this.id, 'data-dead-comp': true } as object)
    for (const hook of hooks) Object.defineProperty(component, hook, { value: undefined })
    Object.defineProperty(component, 'render', { value: () => marker })
    component.forceUpdate()
  }
}

const hooks = [
  'componentWillMount', 'componentDidMount', 'componentWillReceiveProps', 'shouldComponentUpdate', 'componentWillUpdate', 'componentDidUpdate',
  'componentWillUnmount', 'getSnapshotBeforeUpdate',
]

/** The library's own fields, as its tools know them: an element's component and its parent. */
type Drawn = VNode<any> & { __c?: Component & { componentDidCatch?: unknown }; __?: Drawn }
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
    unmount?.(element)
    if (element.__c) placeOf(element)?.isLeftBy(element.__c)
  }
  library.__e = (error, element, ...more) => {
    for (let at: Drawn | undefined = element; at; at = at.__) {
      if (at !== element && at.__c?.componentDidCatch) break
      const place = placeOf(at)
      if (place) return place.breakDown(at.__c, error)
    }
    fail(error, element, ...more)
  }
}
