// Puts the view model's components on the page, and afterwards only what changed.
//
// Each component has one host. It reads its own record of the render tree, so a change deep in the page renders that
// component and none of its parents. The host is also the component's error boundary.
import { Component, createElement, type ComponentClass, type ComponentType, type VNode } from 'preact'
import { perKey, type Collection, type Source } from './define'
import { completeAllElements, elementWith } from './elements'
import { flushSync } from './flushSync'
import type { ModelBase } from './model'

/** What the view model says of one component. */
export interface RenderRecord {
  type: ComponentType<any>
  props: Record<string, unknown>
  /** Elements of its children, or null where it can have none. */
  children: VNode[] | null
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

interface HostProps {
  id: string
  [prop: string]: unknown
}

/** The element of a component. Parents find the id in its props and may add props of their own. */
export const componentElement = (id: string, key = id): VNode => createElement(RootComponent as ComponentClass<HostProps>, { id, key }) as VNode
/** One element for each component: as long as it stays the same, its parent has no reason to render it. */
export const componentElements = perKey(id => componentElement(id))

/** The whole tree of one instance. */
export class Renderer extends Component<{ instance: Site }> {
  private readonly binding = new Binding(this.props.instance)
  private stop = (): void => {}
  private shown: VNode[] | undefined

  constructor(props: { instance: Site }) {
    super(props)
    completeAllElements()
  }

  override componentDidMount(): void {
    const { instance } = this.props
    const { binding } = this
    const { content, render } = instance.renderModel
    const watches = [
      instance.$watch(content, () => binding.renderLater(this)),
      instance.$watchItems(render, binding.changed),
    ]
    instance.$addListener(binding.flush)
    this.stop = () => {
      watches.forEach(stop => stop())
      instance.$removeListener(binding.flush)
    }
    // Whoever mounted may have changed something already.
    if (instance.$read(content) !== this.shown) this.setState({})
    binding.flush()
  }

  override componentWillUnmount(): void {
    this.stop()
  }

  /** It never changes: so the older context serves, which keeps no list of a thousand readers. */
  override getChildContext(): SiteContext {
    return { binding: this.binding }
  }

  render() {
    const { instance } = this.props
    return (this.shown = instance.$read(instance.renderModel.content))
  }
}

/** The same in an element of its own, for pages that show several. */
export function IsolatedRenderer({ instance, ...props }: { instance: Site; id: string; [prop: string]: unknown }): VNode {
  return createElement('div', props as object, createElement(Renderer, { instance }))
}

/** Who waits to be rendered again, for one instance. */
class Binding {
  private readonly waiting = new Set<Component>()
  private readonly mounted = new Map<string, RootComponent[]>()
  constructor(readonly instance: Site) {}

  add(component: RootComponent): void {
    const others = this.mounted.get(component.props.id)
    if (others) others.push(component)
    else this.mounted.set(component.props.id, [component])
  }

  remove(component: RootComponent): void {
    const { id } = component.props
    const others = this.mounted.get(id)!.filter(other => other !== component)
    if (others.length) this.mounted.set(id, others)
    else this.mounted.delete(id)
    this.waiting.delete(component)
  }

  readonly changed = (id: string): void => {
    for (const component of this.mounted.get(id) ?? []) this.waiting.add(component)
  }

  renderLater(component: Component): void {
    this.waiting.add(component)
  }

  /**
   * Called after every pass. The document is right when it returns, so a layout that follows measures what it should.
   * What the components say while they mount is one batch: a thousand of them cost one pass.
   */
  readonly flush = (): void => {
    const { instance, waiting } = this
    if (!waiting.size || !instance.$read(instance.renderModel.isReady)) return
    const components = [...waiting]
    waiting.clear()
    instance.$runInBatch(() => flushSync(() => components.forEach(component => component.setState({}))))
  }
}

interface SiteContext {
  binding: Binding
}

class RootComponent extends Component<HostProps, { isDead?: boolean }> {
  declare context: SiteContext
  private setRef: ((component: unknown) => void) | undefined
  private shown: RenderRecord | undefined

  override componentDidMount(): void {
    this.context.binding.add(this)
    // A neighbour that mounted first may have changed it since.
    const { instance } = this.context.binding
    if (instance.$read(instance.renderModel.render, this.props.id) !== this.shown) this.setState({})
    this.tellRendered()
  }

  override componentDidUpdate(): void {
    this.tellRendered()
  }

  override componentWillUnmount(): void {
    this.context.binding.remove(this)
  }

  /** A broken component leaves a marker, and the rest of the page renders on. */
  override componentDidCatch(error: unknown): void {
    console.warn(`The component ${this.props.id} could not be rendered.`, error)
    this.setState({ isDead: true })
  }

  override shouldComponentUpdate(next: HostProps, state: { isDead?: boolean }): boolean {
    return state !== this.state || !isShallowEqual(next, this.props)
  }

  render() {
    const { id } = this.props
    if (this.state.isDead) return createElement('div', { id, 'data-dead-comp': true } as object)
    const { instance } = this.context.binding
    const record = instance.$read(instance.renderModel.render, id)
    this.shown = record
    if (!record) return null
    this.setRef ??= component => instance.$call('updateCompRef', id, component ?? undefined)
    const props: Record<string, unknown> = { ...record.props }
    for (const name in this.props) if (name !== 'id') props[name] = this.props[name]
    // Some are known on the page by another id than in the model.
    props['id'] ??= id
    props['children'] = record.children
    // A new key is a new component: a router's page for another address, say.
    return elementWith(record.type, props, this.setRef, (props['key'] as string) || undefined)
  }

  private tellRendered(): void {
    if (!this.state.isDead) this.context.binding.instance.$call('handleComponentRender', this.props.id)
  }
}

const isShallowEqual = (a: object, b: object): boolean => {
  const entries = Object.entries(a)
  return entries.length === Object.keys(b).length && entries.every(([key, value]) => Object.is(value, (b as Record<string, unknown>)[key]))
}
