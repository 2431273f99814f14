// A container for external packages. When some of its children are replaced by as many others, a transition leads from
// the old ones to the new ones, and only then the old ones are removed.
import { type ComponentChildren, createElement, toChildArray, type VNode } from 'preact'
import { defineComponent, keys } from '../componentsCore'
import { componentClass } from '../componentsCore/defineComponent'
import { refTo } from '../componentsCore/renderSkin'

interface GroupProps {
  /** The type of the container's element. */
  component?: string
  transition?: string
  transitionDuration?: number
  reverse?: boolean
  getTransitionParams?(): Record<string, unknown>
  /** Gets a function that removes the old children. Without this callback, they are removed at once. */
  transitionCallback?(finish: () => void): void
}
type Child = VNode<Record<string, any>>
type Children = ReadonlyMap<string, Child>

function childrenOf({ children }: { children?: ComponentChildren }): Children {
  const all = toChildArray(children).filter((child): child is Child => typeof child === 'object')
  return new Map(
    all.map((child, at) => {
      const { refInParent, id } = child.props
      return [String(refInParent ?? id ?? child.key ?? at), child]
    }),
  )
}

const TransitionGroup = defineComponent({
  displayName: 'quvTransitionGroup',
  propTypes: { animator: keys.animator },
  given: {} as GroupProps,
  members: {} as {
    /** The keys of children that wait until as many others come or go. */
    coming: Set<string>
    going: Set<string>
    moving: Set<string>
  },
  getInitialState(): { drawn: Children } {
    return { drawn: childrenOf(this.props) }
  },
  componentWillMount() {
    this.coming = new Set()
    this.going = new Set()
    this.moving = new Set()
  },
  componentWillReceiveProps(next) {
    const [before, now] = [childrenOf(this.props), childrenOf(next)]
    const isFree = (key: string): boolean => ![this.coming, this.going, this.moving].some(keys => keys.has(key))
    for (const key of now.keys()) if (!before.has(key) && isFree(key)) this.coming.add(key)
    for (const key of before.keys()) if (!now.has(key) && isFree(key)) this.going.add(key)
    this.setState(({ drawn }: { drawn: Children }) => ({ drawn: new Map([...drawn, ...now]) }))
  },
  componentDidUpdate() {
    if (this.coming.size && this.coming.size === this.going.size) this.change([...this.coming], [...this.going])
  },

  elementsOf(keys: readonly string[]): HTMLElement[] {
    const drawn = [...this.state.drawn.keys()]
    const { children } = this.refs[''] as HTMLElement
    return keys.flatMap(key => (children[drawn.indexOf(key)] as HTMLElement | undefined) ?? [])
  },
  change(coming: string[], going: string[]) {
    const { animator, transition = 'CrossFade', transitionDuration = 2, reverse = false } = this.props
    const { getTransitionParams, transitionCallback = (finish: () => void) => finish() } = this.props
    this.coming.clear()
    this.going.clear()
    this.moving = new Set([...this.moving, ...coming, ...going])
    const [source, destination] = [this.elementsOf(going), this.elementsOf(coming)]
    source.forEach(element => element.setAttribute('data-leaving', 'true'))
    destination.forEach(element => element.removeAttribute('data-leaving'))
    const keys = [...coming, ...going]
    if (!animator) return transitionCallback(() => this.finish(keys))
    const params = { reverse, ...getTransitionParams?.() }
    animator.transition(
      source,
      destination,
      { name: transition, duration: transitionDuration, params },
      {
        // The end of the transition stays on the page until the old children are gone.
        onComplete: timeline => transitionCallback(() => this.finish(keys, () => timeline.clear())),
      },
    )
  },
  /** The children may have changed again during the transition. Those that are wanted now stay. */
  finish(keys: readonly string[], done?: () => void) {
    const wanted = childrenOf(this.props)
    const drawn = new Map(this.state.drawn)
    for (const key of keys) {
      this.moving.delete(key)
      if (!wanted.has(key)) drawn.delete(key)
    }
    this.elementsOf(keys.filter(key => wanted.has(key))).forEach(element => element.removeAttribute('data-leaving'))
    this.setState({ drawn }, done)
  },

  render(): VNode {
    const { component = 'div', transition, transitionDuration, reverse, getTransitionParams, ...others } = this.props
    const { transitionCallback, animations, children, isSiteBusy, ...attributes } = others as Record<string, unknown>
    const items = [...this.state.drawn].map(([key, child]) => createElement(Item, { key }, child))
    return createElement(component, { ...attributes, ref: refTo(this, '') } as object, items) as VNode
  },
})
/** Gives a child its key, whatever the package has called it. */
const Item = ({ children }: { children?: unknown }): any => children

export const quvTransitionGroup = componentClass(TransitionGroup)
