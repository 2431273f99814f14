// Hidden frames for site code, which only note what they hear.
import { openFrames } from './frames'

const settled = () => new Promise(resolve => setTimeout(resolve, 50))
/**
 * The ? and & in the worker's address would break the frame's own address if they weren't encoded.
 * share() reads the address back from workerUrl and has to get it whole.
 */
const optionsFor = (isShared: boolean) => ({ window, page: '/blank', worker: '/a.js?b&c', isDebug: true, isShared })
const heardBy = (frame: HTMLIFrameElement): any[] => (frame.contentWindow as any).heard

async function loaded(): Promise<HTMLIFrameElement[]> {
  const frames = [...document.querySelectorAll('iframe')]
  for (const { contentWindow } of frames) {
    // A new frame starts on an empty page that can already be complete, so the path is checked as
    // well. Otherwise the listener could be set in a document that is about to be replaced.
    while (contentWindow!.location.pathname !== '/blank' || contentWindow!.document.readyState !== 'complete')
      await settled()
    ;(contentWindow as any).eval('heard = []; onmessage = ({ data }) => heard.push(data)')
  }
  return frames
}
/**
 * The eval runs the call inside the frame, so the event names the frame's window as its source. A
 * call from here would name this window.
 */
const say = (frame: HTMLIFrameElement, message: object): void =>
  (frame.contentWindow as any).eval(`parent.postMessage(${JSON.stringify(message)}, '*')`)

/** Two contexts in one frame. */
export async function share(): Promise<unknown> {
  const open = openFrames(optionsFor(true))
  const [home, popup] = [open('home'), open('popup')]
  // The frame hasn't said IFRAME_LOADED yet, so this waits behind both INIT messages and is told
  // third.
  home.sendMessage({ type: 'load', csrfToken: 'secret' })
  const [frame] = await loaded()
  say(frame!, { type: 'early', __messageContextId: 'home' })
  say(frame!, { type: 'IFRAME_LOADED' })
  await settled()
  const heard: string[] = []
  // The early message was kept for the first listener, so viewer alone gets it. Both hear the late
  // one.
  for (const name of ['viewer', 'partner']) home.listen(({ data }) => heard.push(`${name}: ${data.type}`))
  say(frame!, { type: 'late', __messageContextId: 'home' })
  say(frame!, { type: 'other', __messageContextId: 'popup' })
  // It names a known context but comes from this window, so nobody may hear it.
  window.postMessage({ type: 'strange', __messageContextId: 'home' })
  await settled()
  popup.end()
  await settled()
  const told = heardBy(frame!).map(({ type, __messageContextId }) => `${type} ${__messageContextId}`)
  const log = JSON.stringify((window as any).iframeMessages)
  return { heard, told, program: new URL(frame!.src).searchParams.get('workerUrl'), isSafe: !log.includes('secret') }
}

/** A frame for each context, which goes with it. */
export async function separate(): Promise<unknown> {
  const open = openFrames(optionsFor(false))
  const [home] = ['home', 'popup'].map(open)
  const ids = (await loaded()).map(frame => frame.getAttribute('contextId'))
  home!.end()
  return [ids, document.querySelectorAll('iframe').length]
}
