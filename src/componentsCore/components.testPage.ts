// Draws small components from small skins.
import { createElement, render } from 'preact'
import { completeAllElements } from '../model-runtime/binding/elements'
import {
  compRegistrar,
  createChildComponentMixin,
  cyclicTabbingMixin,
  defineComponent,
  gesturesMixin,
  getTabbaleElements,
  inlineContentMixin,
  skinBasedComp,
  skinsMap,
} from '.'
import { el, skin } from './skin-utils/format'

completeAllElements()

// The names after `#` are the keys that `getSkinProperties` fills. An entry in `exports` gives the
// skin for children created under that name.
skinsMap.addBatch({
  box: skin({
    parts: [el('div._bg'), el('a#link', { tabindex: 0 }, el('span#label._soft', {}, 'empty'))],
    exports: { item: { skin: 'line' } },
  }),
  line: skin({ parts: [el('hr#line')] }),
  bare: skin({}),
})

/**
 * One log for all handlers, in the order they ran. Nothing empties it, so the exact lists in the
 * tests hold only if the page is loaded afresh for each call.
 */
const calls: unknown[] = []
const Box = defineComponent({
  displayName: 'Box',
  mixins: [skinBasedComp, gesturesMixin, createChildComponentMixin, cyclicTabbingMixin],
  given: {} as { label?: string; items?: string[]; isBroken?: boolean },
  // These two values make up `data-state`, in this order: `center notMobile`.
  getInitialState: () => ({ $align: 'center', $mobile: 'notMobile' }),
  // The key `''` stands for the root element. `inlineContent` shows up with the skin `bare`, which
  // has no parts; the markup expected for `box` has no `<i>`.
  getSkinProperties() {
    const { label, items = [], isBroken } = this.props
    // Thrown while the component renders, not in an event handler, so it tests how a failed render
    // is caught.
    if (isBroken) throw new Error('broken')
    return {
      '': { tagName: 'section', className: 'own', onClick: () => calls.push('own') },
      link: {
        href: '#there',
        // These are no DOM events: they are recognised from the touch events that `touches`
        // dispatches on this link.
        onSwipeLeft: () => calls.push('left'),
        onTap: () => calls.push('tap'),
        addChildren: items.map(id => this.createChildComponent({ id }, 'Line', 'item')),
      },
      label: { children: label, className: 'given' },
      inlineContent: { children: createElement('i', null) },
    }
  },
})
const Line = defineComponent({ mixins: [skinBasedComp], getSkinProperties: () => ({ '': {} }) })
// Both are looked up by name, `Box` in `show` and `Line` through `createChildComponent`, so they
// must be registered before the first render.
compRegistrar.register('Box', Box).register('Line', Line)

function show(props: object = {}) {
  const type = compRegistrar.getCompReactClass('Box')!
  let component: any
  // The given props come last, so a test can replace a default such as `skin`.
  const all = { id: 'b', styleId: 's', skin: 'box', style: { top: 5, width: 10 }, isTouchDevice: true, ...props }
  // Preact sets the ref before `render` returns, so `component` is filled when it is returned
  // below.
  render(createElement(type as any, { ...all, ref: (it: unknown) => (component = it) }), document.body)
  return component
}

export function markup(props?: object) {
  show(props)
  return document.body.innerHTML
}

/**
 * Returns the log and the root's cursor, which shows whether the component looks clickable.
 */
export function actions(compProp: object) {
  const handleAction = (action: { name: string }, { id, type }: any) => calls.push([action.name, id, type])
  show({
    compProp,
    handleAction,
    setCustomClickOccurred: () => calls.push('custom'),
    compActions: { click: { name: 'click' } },
  })
  // The click starts at the innermost part and bubbles up to the root, where the component's own
  // handler is. The link leads only to a fragment, so the page isn't left.
  document.getElementById('blabel')!.click()
  return [calls, document.getElementById('b')!.style.cursor]
}

export async function touches(...path: [number, number][]) {
  const component = show()
  const link = document.getElementById('blink')!
  // As with a real finger that is lifted, `touchend` lists no touches. The end of a swipe must
  // therefore be known from the last `touchmove`; the position passed for `touchend` is dropped.
  const touch = (type: string, [clientX, clientY]: [number, number]) => {
    const touches = type === 'touchend' ? [] : [new Touch({ identifier: 1, target: link, clientX, clientY })]
    link.dispatchEvent(new TouchEvent(type, { touches, bubbles: true }))
  }
  touch('touchstart', path[0]!)
  path.slice(1).forEach(at => touch('touchmove', at))
  // Preact doesn't render at once here. Waiting for a frame puts the new render between the moves
  // and `touchend`, so what was noted about the touch has to outlast it.
  component.forceUpdate()
  await new Promise(requestAnimationFrame)
  touch('touchend', path.at(-1)!)
  return calls
}

const Strip = defineComponent({
  mixins: [skinBasedComp, inlineContentMixin],
  getSkinProperties() {
    // Makes the strip the origin of `offsetLeft`, so the margin of the body isn't counted in
    // `places`.
    return {
      '': { style: { position: 'relative' } },
      inlineContent: { children: this.getChildrenRenderer({ contentArea: { width: 400, alignment: 0.5 } }) },
    }
  },
})
compRegistrar.register('Strip', Strip)

/** The places of the children in a strip that is 600 pixels wide. */
export function places(props: object) {
  const children = ['in', 'fixed'].map(id => createElement('i', { id, style: { position: 'absolute', left: 10 } }))
  const strip = createElement(
    compRegistrar.getCompReactClass('Strip')! as any,
    { id: 's', skin: 'bare', style: { width: 600 }, fixedChildrenIDs: ['fixed'], ...props },
    children,
  )
  render(strip, document.body)
  return children.map(({ props }) => document.getElementById(props.id!)!.offsetLeft)
}

/** The component's state while an animation runs, right after it, and after one more change. */
export async function animate() {
  const component = show()
  const state = () => document.getElementById('b')!.getAttribute('data-state')
  const next = () => new Promise(requestAnimationFrame)
  component.animationStarted()
  // Two changes of state and a forced update all have to wait for the end of the animation, and
  // then show together as `left mobile`.
  component.setState({ $align: 'left' })
  component.setState({ $mobile: 'mobile' })
  component.forceUpdate()
  await next()
  const during = state()
  component.animationEnded()
  await next()
  const after = state()
  // Checks that changes render normally again once the animation is over.
  component.setState({ $align: 'right' })
  await next()
  return [during, after, state()]
}

export function tabOrder() {
  document.body.innerHTML =
    '<input id="a"><b id="b" tabindex="2"></b><b id="c" tabindex="1"></b><b id="d" tabindex="-1"></b>' +
    '<input type="hidden"><p style="display:none"><input></p><button disabled></button><a id="e" href="#"></a>'
  return [false, true].map(negative =>
    getTabbaleElements(document.body, negative)
      .map(({ id }) => id)
      .join(''),
  )
}
