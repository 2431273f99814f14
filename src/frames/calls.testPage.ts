// A page that answers its frames and a worker, which call it with the same code.
import { answerCalls } from './calls'
import { fromFrame } from './door'
import { fromApplications, fromParent } from './protocol'

const { getCurrentPageId } = fromApplications.calls
const line = { ...fromApplications, calls: { getCurrentPageId } }

const settled = () => new Promise(resolve => setTimeout(resolve, 50))

/** Adds a frame that asks for the page's id, and keeps the answer as its title. */
async function addFrame(): Promise<HTMLIFrameElement> {
  const frame = document.createElement('iframe')
  frame.src = '/blank'
  document.body.append(frame)
  await new Promise(resolve => frame.addEventListener('load', resolve))
  const script = frame.contentDocument!.createElement('script')
  script.type = 'module'
  script.textContent = `
    import { ask } from '/src/frames/calls.ts'
    import { fromApplications as line } from '/src/frames/protocol.ts'
    const asked = ask({ line, here: window, there: parent, origin: location.origin }, 'getCurrentPageId', {})
    document.title = 'waits'
    document.title = await asked`
  frame.contentDocument!.body.append(script)
  while (frame.contentDocument!.title !== 'waits') await settled()
  await settled()
  return frame
}

/** One frame asks before the page can answer, another one asks and leaves. */
export async function answerFrames(): Promise<unknown> {
  const asked: string[] = []
  const answerAll = (frames: HTMLIFrameElement[]) =>
    answerCalls(window, line, {
      from: event => (frames.some(frame => fromFrame(event, frame)) ? {} : undefined),
      handlers: { getCurrentPageId: () => `page ${asked.push('frame')}` },
    })
  answerAll([])
  const [left, stays] = [await addFrame(), await addFrame()]
  // What has been removed still has its window here, but nobody in it.
  const gone = { contentWindow: left.contentWindow, src: left.src } as HTMLIFrameElement
  left.remove()
  const last = await addFrame()
  answerAll([gone, stays, last])
  await settled()
  return [stays, last].map(frame => frame.contentDocument!.title).concat(String(asked.length))
}

/** A worker asks for one end of a channel, and speaks through it. */
export function answerWorker(): Promise<unknown> {
  const call = { intent: 'DORVO_APPLICATION_CHANNEL_MESSAGE', type: 'openMessageChannel', callbackId: 1 }
  const code = `
    onmessage = ({ data, ports }) => ports[0].postMessage('answer to ' + data.callbackId)
    postMessage(${JSON.stringify(call)})`
  const worker = new Worker(URL.createObjectURL(new Blob([code], { type: 'text/javascript' })))
  const { port1, port2 } = new MessageChannel()
  answerCalls(worker, fromParent, {
    from: () => ({}),
    handlers: { openMessageChannel: async ({ answer }) => answer(undefined, [port2]) },
  })
  return new Promise(resolve => (port1.onmessage = ({ data }) => resolve(data)))
}
