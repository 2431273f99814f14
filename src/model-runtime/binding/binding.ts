// Renders the view model's components on the page, and after each change only those that have changed.
//
// Every component has a place. The component's element only refers to this place. Just before the component library
// renders the component, the place passes it the latest props from the model. So a change deep in the page renders only
// that component and none of its parents. An extra component around each one would also work, but it took a tenth of
// the first render.
import { Component, type ComponentType, createElement, type VNode } from 'preact'
import type { ErrorContext } from '../features'
import { boundCallback, type Collection, kept, type Source } from '../kernel/define'
import { dictionary } from '../kernel/dictionary'
import { type AnyModel, instanceOf } from '../kernel/model'
import type { Adoption } from './adoption'
import { completeAllElements } from './elements'
import { afterDrawing, flushSync } from './flushSync'
import { pairing } from './markup'
import { drawFromPlaces, Place } from './places'

/** One component in the render tree of the view model. */
export interface RenderRecord {
  type: ComponentType<any>
  /**
   * The component's props, including its id. `children` has the elements of the components inside, and is null if there
   * can't be any.
   */
  props: Readonly<Record<string, unknown>>
}

/** What the binding reads from a view model. */
export interface RenderModel {
  render: Collection<RenderRecord | undefined>
  content: Source<VNode[]>
  /** While this is false, components on the page keep their last output. New ones appear at once. */
  isReady: Source<boolean>
  /** The pages that the visitor has left. They go at once, or he would see two over each other. */
  leftPages: Source<readonly string[]>
  /** The id of the page that the visitor has opened. */
  pageId: Source<string | undefined>
}
export interface Site extends AnyModel {
  readonly renderModel: RenderModel
  $call(name: 'updateCompRefs', components: Record<string, unknown>): unknown
  $call(name: 'handleComponentsRender', ids: readonly string[]): unknown
  $call(name: 'tellVisitor', place: Element): unknown
  $call(name: 'captureError', error: Error, context?: ErrorContext): unknown
}

/**
 * The element of a component. While the class and the key are the same, it is the same object, so its parent doesn't
 * render it again. A new key creates a new component, for example when a router's page shows another address. Parents
 * find the id in the element's props, and can add other props.
 */
export const componentElement = boundCallback(
  instanceOf,
  (site, id: string, type: ComponentType<any>, key?: string): VNode<any> =>
    bindingOf(site)
      .placeOf(id)
      .elementFor(type, key || id),
)

/** The whole tree of one instance. */
export class Renderer extends Component<{ instance: Site }> {
  private readonly binding = bindingOf(this.props.instance)
  private readonly watches: readonly (() => void)[]

  constructor(props: { instance: Site }) {
    super(props)
    completeAllElements()
    drawFromPlaces(Renderer)
    const { instance } = props
    // The binding watches from the start, because components may change the model while they mount.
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

/** A renderer with its own element, for pages that show several instances. */
export function IsolatedRenderer({
  instance,
  ...props
}: {
  instance: Site
  id: string
  [prop: string]: unknown
}): VNode {
  return createElement('div', props as object, createElement(Renderer, { instance }))
}

export const createFeskSiteElement = (instance: Site): VNode<any> => createElement(Renderer, { instance })

/** Whether the visitor sees a marker instead of the page, because the page or a component around it has failed. */
export const isPageBroken = (site: Site): boolean => bindingOf(site).isPageBroken()

const binding = kept(instanceOf, site => new Binding(site as unknown as Site))
export const bindingOf = (site: Pick<Site, '$read'>): Binding => site.$read(binding)

/** The places of one instance, and the components that must render again. */
export class Binding {
  readonly places = new Map<string, Place>()
  readonly waiting = new Set<{ drawAgain(): void }>()
  /** The elements of components that have failed, and the markers that replace them. */
  readonly broken = new Map<VNode, VNode<any>>()
  /** The components that were added, removed (`undefined`) or rendered since the model was last informed. */
  private refs: Record<string, unknown> = dictionary()
  private drawn: string[] = []
  /** True until the first render has ended, which then tells the model of all components at once. */
  private isTellingLater = true
  /** Set while the server's markup is being adopted. */
  adoption: Adoption | undefined
  constructor(readonly site: Site) {}

  placeOf(id: string): Place {
    let place = this.places.get(id)
    if (!place) this.places.set(id, (place = new Place(id, this)))
    return place
  }

  wasDrawn(id: string, component: unknown): void {
    this.drawn.push(id)
    this.isNow(id, component)
  }

  isNow(id: string, component: unknown): void {
    this.refs[id] = component
    if (this.isTellingLater) return
    this.isTellingLater = true
    afterDrawing(this.tell)
  }

  /**
   * Informs the model about all new components together. One by one, this took a tenth of the first render of a
   * thousand.
   */
  readonly tell = (): void => {
    const { site, refs, drawn } = this
    if (this.adoption) return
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
   * The document is up to date when this returns, so that a layout measures the new state. Changes that components
   * make to the model while they mount are one batch: a thousand of them cost one pass.
   */
  private readonly draw = (): void => {
    const { site, waiting } = this
    if (!waiting.size) return
    const { isReady, leftPages } = site.renderModel
    const left = () => site.$read(leftPages).flatMap(id => this.places.get(id) ?? [])
    const old = site.$read(isReady) ? [...waiting] : left().filter(place => waiting.has(place))
    if (!old.length) return
    for (const one of old) waiting.delete(one)
    site.$runInBatch(() => flushSync(() => old.forEach(one => one.drawAgain())))
  }

  /** Whether this component is the page that the visitor has opened, or contains it. */
  holdsPage(id: string): boolean {
    const { $read, renderModel } = this.site
    type Child = VNode<{ id?: string }> | null | undefined
    const children = [$read(renderModel.render, id)?.props['children']].flat() as Child[]
    return id === $read(renderModel.pageId) || children.some(child => child?.props.id && this.holdsPage(child.props.id))
  }

  /** Reports what the server's markup lacked. */
  readonly tellOfMissingMarkup = (): void => {
    const ids = pairing.takeMissing?.() ?? []
    const problem = `The server's markup isn't that of this page. These parts were drawn anew: ${ids.join(', ')}.`
    if (ids.length) this.site.$call('captureError', new Error(problem), { level: 'warning' })
  }

  isPageBroken(): boolean {
    return [...this.broken.values()].some(({ props }) => !props.getRemains && this.holdsPage(props.id))
  }

  withMarkers<T>(elements: T): T {
    const { broken } = this
    return broken.size && Array.isArray(elements)
      ? (elements.map(element => broken.get(element) ?? element) as T)
      : elements
  }
}
