// Lets components of older packages name their parts: `ref: 'list'` puts an element or a component into `refs.list` of
// the component that draws it. The component library only knows references that are functions or records.
import { type Component, options, type VNode } from 'preact'
import { refTo } from '../componentsCore/renderSkin'

type Drawing = Component & { refs?: Record<string, unknown> }
/** The library's own hook `__r` is called before a component renders. The component is in its element's `__c`. */
type Hooks = typeof options & { __r?(element: VNode & { __c?: Drawing }): void }

let isListening = false
export function takeNamedRefs(): void {
  if (isListening) return
  isListening = true
  const hooks: Hooks = options
  const { __r: beforeRender, vnode: afterCreation } = hooks
  let drawing: Drawing | undefined
  hooks.__r = element => {
    beforeRender?.(element)
    drawing = element.__c
  }
  hooks.vnode = element => {
    // A component has its reference among its props.
    const holder = (typeof element.type === 'string' ? element : element.props) as { ref?: unknown } | null
    if (typeof holder?.ref === 'string') holder.ref = refIn(drawing, holder.ref)
    afterCreation?.(element)
  }
}

function refIn(component: Drawing | undefined, name: string) {
  if (!component) return undefined
  component.refs ??= {}
  return refTo(component as Required<Drawing>, name)
}
