// A component of an external package, with all mixins that it can use.
import { createElement, render, type VNode } from 'preact'
import { componentClass, defineComponent } from '../componentsCore'
import { element } from '../componentsCore/element'
import { completeAllElements } from '../model-runtime/binding/elements'
import { animationsFor } from './animations/instance'
import { registerCommonComponents } from './componentModules'
import { acceptOlderMarkup } from './olderMarkup'
import { packages } from './packages'

completeAllElements()
acceptOlderMarkup()
registerCommonComponents()

const { mixins, utils } = packages.componentsCore
const { getDorvoTypesByDefinition } = packages['dorvo-components'].utils.dorvoTypesUtils
const noAction = (): void => {}

const Widget = defineComponent({
  mixins: [mixins.postMessageCompMixin, mixins.blockOuterScrollMixin],
  members: {} as { heard: unknown[] },
  componentDidMount() {
    this.heard = []
    this.setPostMessageHandler('7', message => this.heard.push(message['text']))
    this.setPostMessageHandlerNamed('all', null, message => this.heard.push(`no id: ${message['text']}`))
  },
  render() {
    const area = { style: { height: 100, overflow: 'auto' }, id: 'area', onWheel: this.blockOuterScroll }
    return element(
      'div',
      { ref: (root: unknown) => void (this.refs[''] = root) },
      element('iframe', { id: 'own' }),
      element('div', area, element('div', { style: { height: 300 } })),
    )
  },
})

export async function hear(): Promise<unknown> {
  document.body.innerHTML = '<iframe id="other"></iframe><div></div>'
  let widget: any
  const root = document.querySelector('div')!
  render(createElement(componentClass(Widget) as any, { id: 'w', ref: (it: unknown) => void (widget = it) }), root)
  const tell = (frame: string, message: string): void => {
    const { contentWindow } = document.getElementById(frame) as HTMLIFrameElement
    ;(contentWindow as any).eval(`parent.postMessage(${JSON.stringify(message)}, '*')`)
  }
  tell('own', '{"id":"7","text":"mine"}')
  tell('own', '{"text":"open"}')
  tell('own', 'no record')
  tell('other', '{"id":"7","text":"of somebody else"}')
  await new Promise(resolve => setTimeout(resolve, 100))
  const { heard } = widget
  render(null, root)
  return heard
}

/** How far the area scrolled by itself, and whether the page was kept from following. */
export function turnWheel(deltaY: number, from: number): unknown {
  document.body.innerHTML = '<div></div>'
  render(createElement(componentClass(Widget) as any, { id: 'w' }), document.querySelector('div')!)
  const area = document.getElementById('area')!
  area.scrollTop = from
  const event = new WheelEvent('wheel', { deltaY, cancelable: true, bubbles: true })
  area.dispatchEvent(event)
  return [area.scrollTop, event.defaultPrevented]
}

export function cover(): unknown {
  document.body.innerHTML = '<div></div>'
  const told: unknown[] = []
  const siteScrollingBlocker = { setSiteScrollingBlocked: (_: object, isBlocked: boolean) => void told.push(isBlocked) }
  const { wrap } = utils.fullScreenOverlay.createOverlay(
    { '': {} },
    {
      siteWidth: 320,
      siteScrollingBlocker,
      isMobileDevice: true,
      disableForcedBackground: noAction,
      forceBackground: (color: string) => void told.push(color),
      overlayBackgroundOpacity: '0.5',
    },
  )['']!
  const root = document.querySelector('div')!
  render(createElement(wrap[0], wrap[1], 'Menu'), root)
  told.push(document.querySelector('.fullScreenOverlayContent')?.textContent)
  render(null, root)
  return told
}

const items = ['a', 'b', 'c'].map(id => ({ id }))
const Opened = defineComponent({
  mixins: [mixins.mediaZoomWrapperMixin],
  given: {} as { dialog: string },
  getInitialState: () => ({ at: 0 }),
  getChildZoomComponentType(): string {
    return this.props.dialog
  },
  getPrevAndNextState() {
    return { prev: items.at(this.state.at - 1)!.id, next: items[(this.state.at + 1) % 3]!.id }
  },
  actualNavigateToItem(id: string) {
    this.setState({ at: items.findIndex(item => item.id === id) })
  },
  getBoxDimensions: () => ({}),
  isDataChanged: () => true,
  getChildZoomExtraProps: () => ({ galleryCompId: 'row', imageIndex: 1 }),
  getChildComp(): VNode {
    return createElement('b', {}, items[this.state.at]!.id) as VNode
  },
})

/** What a visitor sees and an application hears while its own part stands open over the page. */
export async function openPart(dialog: string): Promise<unknown> {
  document.body.innerHTML = '<button>Open</button><div></div>'
  const told: unknown[] = []
  const actions = new Set<string>()
  const call = (name: string) => (): void => void told.push(name)
  const silent = new Proxy({}, { get: () => noAction })
  const root = document.querySelector('div')!
  document.querySelector('button')!.focus()
  let opened: any
  const props = {
    id: 'part',
    dialog,
    compData: { id: 'part' },
    styleId: 's',
    windowKeyboardEvent: silent,
    windowTouchEvents: silent,
    skin: dialog.includes('Mobile') ? 'wysiwyg.skins.MobileAppPartZoomSkin' : 'wysiwyg.skins.AppPartZoomSkin',
    siteScrollingBlocker: silent,
    enterFullScreenMode: call('covered'),
    exitFullScreenMode: call('free'),
    forceBackground: noAction,
    disableForcedBackground: noAction,
    closeFunction: call('closed'),
    isCalm: true,
    performanceNow: () => 0,
    handleAction: ({ name, sourceId }: Record<string, string>) => void actions.add(`${sourceId}: ${name}`),
    isTabletDevice: () => false,
    ref: (it: unknown) => void (opened = it),
  }
  // As an application does: the dialog's keys are its own, so that it can hand them down.
  const { mediaZoom, mobileMediaZoom } = packages.imageZoom
  const propTypes = { ...getDorvoTypesByDefinition(mediaZoom), ...getDorvoTypesByDefinition(mobileMediaZoom) }
  const Part = componentClass({ ...Opened, propTypes }) as any
  render(createElement(Part, props), root)
  const dialogs = document.querySelectorAll('[role=dialog]')
  told.push(dialogs[0]!.contains(document.activeElement))
  const shows = async (id: string): Promise<void> => {
    while (document.querySelector('b')!.textContent !== id) await new Promise(requestAnimationFrame)
    told.push(id)
  }
  await shows('a')
  document.querySelector<HTMLElement>('[id$=buttonNext]')!.click()
  await shows('b')
  opened.onArrowLeftKey()
  await shows('a')
  opened.onEscapeKey()
  render(null, root)
  return [...told, document.activeElement!.textContent, ...actions]
}

/** Draws a group with each of these lists of children in turn, and notes who can be seen after each, and in the end. */
export async function replace(...lists: string[][]): Promise<unknown> {
  document.body.innerHTML = '<div></div>'
  const root = document.querySelector('div')!
  const seen = (): string[] =>
    [...root.querySelectorAll('p')].flatMap(({ id, style, dataset }) =>
      Number(style.opacity || 1) && parseFloat(style.scale || '1') ? `${id}${dataset['leaving'] ? ' leaves' : ''}` : [],
    )
  const found: unknown[] = []
  const transitionCallback = (finish: () => void): void => {
    found.push(seen())
    finish()
  }
  const group = { animations: animationsFor(false), transition: 'Shrink', transitionDuration: 0.05, transitionCallback }
  for (const ids of lists) {
    const children = ids.map(id => createElement('p', { id }, id))
    render(createElement(packages.componentsCore.quvTransitionGroup as any, group, children), root)
    found.push(seen())
  }
  await new Promise(resolve => setTimeout(resolve, 500))
  found.push(seen())
  render(null, root)
  return found
}

/** A wrapper that hands its reference on, around a component with a type and a behavior. */
export function forward(): unknown {
  const cup = Object.assign(({ size, forwardedRef }: any) => element('i', { ref: forwardedRef, title: size }), {
    compType: 'Cup',
    behaviors: { fill: {} },
  })
  const wrap = (component: any) =>
    Object.assign((props: any) => createElement(component, { ...props, size: 'L' }), { behaviors: { pour: {} } })
  const Wrapped: any = packages['fesk-main'].forwardRefHOC(wrap)(cup)
  let found: HTMLElement | null = null
  render(createElement(Wrapped, { ref: (it: HTMLElement | null) => void (found ??= it) }), document.body)
  return [found!.title, Wrapped.compType, Wrapped.behaviors]
}

/** What an owner's action hears of a component without mixins. */
export function act(): unknown {
  const told: unknown[] = []
  const Lamp: any = packages['dorvo-components'].HOC.withHandleAction((({ handleAction }: any) =>
    element('button', { onClick: () => handleAction('switched', { on: true }) })) as any)
  const props = { id: 'lamp', compActions: { switched: { name: 's' } }, now: () => 1 }
  const startAction = (...heard: unknown[]): void => void told.push(...heard)
  render(createElement(Lamp, { ...props, startAction }), document.body)
  document.querySelector('button')!.click()
  render(null, document.body)
  return [...told, Object.keys(Lamp.propTypes)]
}

/** The parts of a component that are named as older packages do. */
export function name(): unknown {
  const Lid = defineComponent({ render: () => element('i', {}) })
  const parts = () => createElement('p', null, createElement(componentClass(Lid) as any, { ref: 'lid' }))
  let pot: any
  const Pot = defineComponent({ render: () => createElement('div', { ref: 'body' } as object, parts()) as VNode })
  render(createElement(componentClass(Pot) as any, { ref: (it: unknown) => void (pot ??= it) }), document.body)
  const { body, lid } = pot.refs
  render(null, document.body)
  return [body.tagName, lid.constructor.displayName, Object.keys(pot.refs)]
}

/** The parts of a skin, as packages describe them, and what its handlers hear. */
export async function describeParts(): Promise<unknown> {
  await import('preact/compat')
  const skin = { react: ['link', 'note', 'text', 'field'].map(part => ['span', part, [], {}, part]) }
  const told: string[] = []
  const hear = ({ type }: Event): void => void told.push(type)
  const Card = componentClass({
    mixins: [packages['dorvo-components'].mixins.skinBasedComp({ Card: skin as never })],
    getSkinProperties: () => ({
      link: { parentConst: createElement.bind(null, 'a'), href: '#top', onDoubleClick: hear },
      note: null,
      text: { wrap: [Object.assign(() => null, { type: 'b' }), {}] },
      field: { parentConst: 'input', children: null, onChange: hear },
    }),
  } as object)
  render(createElement(Card as any, { id: 'card', skin: 'Card', isMobileDevice: true, compProp: {} }), document.body)
  const parts = [...document.getElementById('card')!.children]
  parts[0]!.dispatchEvent(new MouseEvent('dblclick'))
  parts[2]!.dispatchEvent(new InputEvent('input'))
  const drawn = parts.map(part => part.outerHTML.replace(/ (id|class|style)="[^"]*"/g, ''))
  render(null, document.body)
  return [...drawn, ...told]
}
