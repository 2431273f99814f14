// Passes messages between components' frames and site code, and hears how large the frames of social services are.
import { listen, tell } from '../../frames/door'
import { isRecord, parseJson } from '../../helpers/records'
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { compActions, handleAction } from '../../view-model/structure/behaviors'

/** So many messages wait for a frame, or for the code that hears it. */
const LIMIT = 100
interface Frame {
  window?: Window | undefined
  toFrame: unknown[]
  fromFrame: MessageEvent[]
}
const frames = kept(() => new Map<string, Frame>())
function frameOf(site: ViewerSite, id: string): Frame {
  const all = site.$read(frames)
  const frame = all.get(id) ?? { toFrame: [], fromFrame: [] }
  all.set(id, frame)
  return frame
}
/** A frame that waited for its address is put into the page anew when it starts. Then its first window is closed. */
function windowOf(site: ViewerSite, id: string): Window | undefined {
  const frame = frameOf(site, id)
  if (frame.window?.closed) {
    const element = site.$read(windowObject)?.document.getElementById(id)
    frame.window = element?.querySelector('iframe')?.contentWindow ?? frame.window
  }
  return frame.window
}
const keep = <T>(waiting: T[], message: T): void => void (waiting.push(message) > LIMIT && waiting.shift())

// ---- The owner's markup

export function meetFrame(site: ViewerSite, id: string, window: Window | null | undefined): void {
  site.setMarkupFrame(id, window ? true : undefined)
  if (!window) return void site.$read(frames).delete(id)
  const frame = frameOf(site, id)
  frame.window = window
  for (const message of frame.toFrame.splice(0)) tell(window, message, '*')
}
/** Any page may be in this frame, so site code must not tell it secrets. */
export function tellMarkup(site: ViewerSite, id: string, message: unknown): void {
  const window = windowOf(site, id)
  if (window) tell(window, message, '*')
  else keep(frameOf(site, id).toFrame, message)
}

const known = input('HtmlComponentAspect/frames')
/** What site code does with the messages of each frame. */
const hearers = value($ =>
  Object.keys($(known)).flatMap(id => {
    const action = compActions(id, $)['message']
    return action ? [{ id, action }] : []
  }),
)
const waiting = effect(handOver, $ => $(hearers).length > 0 && [$(hearers)])
function handOver(this: ViewerSite): void {
  for (const { id, action } of this.$read(hearers))
    for (const event of frameOf(this, id).fromFrame.splice(0)) this.$read(handleAction, id)!(action as never, event)
}

// ---- Social services

/** Whether a message comes from a frame inside this component. */
function isInside(id: unknown, { source }: MessageEvent, { document }: Window): id is string {
  const element = typeof id === 'string' ? document.getElementById(id) : null
  return [...(element?.querySelectorAll('iframe') ?? [])].some(frame => frame.contentWindow === source)
}
function hearSize(site: ViewerSite, event: MessageEvent, window: Window): boolean {
  const message = parseJson(event.data)
  if (!isRecord(message)) return false
  const { type, compId, showError, height, width, id } = message
  if (type === 'pinterest' && isInside(compId, event, window)) {
    const size = { shouldShowError: 'noError', iframeDimensions: { height, width } }
    site.setComponentsData(compId, showError ? { shouldShowError: 'error' } : size)
    return true
  }
  if (!width || !isInside(id, event, window)) return false
  site.setSizes(id, message)
  return true
}

const messages = effect(hearFrames, () => [])
function hearFrames(this: ViewerSite): void {
  const window = this.$read(windowObject)
  if (!window) return
  const hear = (event: MessageEvent): boolean => {
    const id = [...this.$read(frames).keys()].find(id => event.source && windowOf(this, id) === event.source)
    if (id === undefined) return hearSize(this, event, window)
    keep(frameOf(this, id).fromFrame, event)
    handOver.call(this)
    return true
  }
  listen(window, hear, 'early')
}

export default part({ effects: [waiting, messages] })
