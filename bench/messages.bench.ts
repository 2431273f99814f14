// Compares the answers to an application's messages with the same answers written by hand.
import { answers } from '../src/features/applicationFrames/answering'
import { documentsOf } from './documents'
import { type Row, ratio } from './measure'
import { startSite } from './site'

const COUNT = 1000
const ROUNDS = 15

async function addFrame(): Promise<HTMLIFrameElement> {
  const frame = document.createElement('iframe')
  frame.src = location.href
  document.body.append(frame)
  await new Promise(resolve => frame.addEventListener('load', resolve))
  return frame
}

/** Returns what ends it. */
function answerByHand(frame: HTMLIFrameElement): () => void {
  const hear = ({ source, origin, data }: MessageEvent): void => {
    if (source !== frame.contentWindow || origin !== location.origin) return
    const { callId, type } = JSON.parse(data)
    const answer = { intent: 'TPA_RESPONSE', callId, type, res: 'home', status: true }
    frame.contentWindow!.postMessage(JSON.stringify(answer), origin)
  }
  window.addEventListener('message', hear)
  return () => window.removeEventListener('message', hear)
}

function answerBySite(frame: HTMLIFrameElement): void {
  const site = startSite({
    ...documentsOf(10),
    getWindowObject: () => window,
    ComponentsRenderAspect: { compRefs: { text1: { getIframe: () => frame } } },
  })
  site.$startEffects([answers])
}

/** The time until the frame has all answers, in milliseconds. */
function timeOf({ contentWindow }: HTMLIFrameElement): Promise<number> {
  const call = { intent: 'TPA2', type: 'getCurrentPageId', compId: 'text1', data: {} }
  // The frame must say it itself, or the page would be the sender.
  const say = (contentWindow as unknown as typeof globalThis).Function('text', 'parent.postMessage(text, "*")')
  return new Promise(resolve => {
    const start = performance.now()
    let left = COUNT
    const hear = ({ data }: MessageEvent): void => {
      if (JSON.parse(data).res !== 'home') throw new Error('The answer is wrong.')
      if (--left) return
      contentWindow!.removeEventListener('message', hear)
      resolve(performance.now() - start)
    }
    contentWindow!.addEventListener('message', hear)
    for (let callId = 0; callId < COUNT; callId++) say(JSON.stringify({ ...call, callId }))
  })
}

async function fastest(frame: HTMLIFrameElement): Promise<number> {
  const times: number[] = []
  for (let round = 0; round < ROUNDS; round++) times.push(await timeOf(frame))
  return Math.min(...times)
}

export async function measure(): Promise<Row[]> {
  const frame = await addFrame()
  // Both would hear all messages of the page, so they take turns only once.
  const end = answerByHand(frame)
  const hand = await fastest(frame)
  end()
  answerBySite(frame)
  return [ratio(`${COUNT} messages of an application, against answers by hand`, await fastest(frame), hand, 2)]
}
