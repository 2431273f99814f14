// How components of packages write their markup, and what the component library doesn't know of it:
//
//   ref: 'list'                                     puts the part into `refs.list` of the component that draws it
//   parentConst: createElement.bind(null, 'a')      says with a function what a part of the skin is made of
//   onDoubleClick, strokeWidth                      are names of the library for which packages are written
import { type Component, type ComponentChildren, createElement, options, type VNode } from 'preact'
import { baseComp, defineMixin, gesturesMixin, keys, registerRenderPlugin, skinBasedComp } from '../componentsCore'
import { refTo, type SkinProperties } from '../componentsCore/renderSkin'
import { contentOf } from '../model-runtime'
import { renderDoneMixin } from './renderDone'

const own = baseComp as unknown as { updateRootRefDataStyles(root: object): void }

let isReady = false
export function acceptOlderMarkup(): void {
  if (isReady) return
  isReady = true
  takeNamedRefs()
  registerRenderPlugin(takeFactories)
}

export const baseCompOfPackages = defineMixin({
  mixins: [renderDoneMixin, baseComp],
  /** The owner's action on a double click joins the component's own handler only if both have the same name. */
  updateRootRefDataStyles(root: Record<string, any>) {
    if (root['onDoubleClick']) root['onDblClick'] = root['onDoubleClick']
    delete root['onDoubleClick']
    own.updateRootRefDataStyles.call(this, root)
  },
  /** As long as a package is missing, what is in its components is shown. It stays if the package then fails. */
  getRemains(): ComponentChildren {
    return contentOf(this.props) as ComponentChildren
  },
})

/** The layer for the other library translates names when an element is created. Our own parts are made without it. */
export const skinBasedCompOfPackages = defineMixin({
  mixins: [skinBasedComp, baseCompOfPackages, gesturesMixin],
  // Our own components only ask for it if they use it, because it draws them again on the way to each page.
  propTypes: { currentUrlPageId: keys.Component.currentUrlPageId },
  createPart: (type: string, props: object, ref: unknown): VNode => createElement(type, { ...props, ref } as object),
})

type Drawing = Component & { refs?: Record<string, unknown> }
/** The library's own hook `__r` is called before a component renders. The component is in its element's `__c`. */
type Hooks = typeof options & { __r?(element: VNode & { __c?: Drawing }): void }

function takeNamedRefs(): void {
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

function takeFactories(parts: SkinProperties): void {
  for (const part of Object.values(parts)) {
    if (!part || typeof part !== 'object') continue
    if (part['parentConst']) part['parentConst'] = typeMadeBy(part['parentConst'])
    if (part['wrap']) part['wrap'] = [typeMadeBy(part['wrap'][0]), part['wrap'][1]]
  }
}
type Factory = ((props: null) => VNode) & { type?: unknown }
function typeMadeBy(given: string | Factory): unknown {
  if (typeof given === 'string') return given
  return given.type ?? (given.name.startsWith('bound ') ? given(null).type : given)
}
