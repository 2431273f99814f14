// A component of an external package, with all mixins that it can use.
import { createElement, render } from 'preact'
import { componentClass, defineComponent } from '../componentsCore'
import { element } from '../componentsCore/element'
import { completeAllElements } from '../model-runtime/elements'
import { packages } from './packages'

completeAllElements()

const { mixins, utils } = packages.componentsCore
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
    return element('div', { ref: (root: unknown) => void (this.refs[''] = root) },
      element('iframe', { id: 'own' }), element('div', area, element('div', { style: { height: 300 } })))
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
  const { wrap } = utils.fullScreenOverlay.createOverlay({ '': {} }, {
    siteWidth: 320, siteScrollingBlocker, isMobileDevice: true, disableForcedBackground: noAction,
    forceBackground: (color: string) => void told.push(color), overlayBackgroundOpacity: '0.5',
  })['']!
  const root = document.querySelector('div')!
  render(createElement(wrap[0], wrap[1], 'Menu'), root)
  told.push(document.querySelector('.fullScreenOverlayContent')?.textContent)
  render(null, root)
  return told
}
