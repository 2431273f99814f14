// The page "/applications": shows a page of the site, and the messages between it and the frames of its applications. A
// button for each type of message sends one.
import { createElement, render, type VNode } from 'preact'
import { useEffect, useRef, useState } from 'preact/hooks'
import { isRecord, parseJson } from '../../src/helpers/records'
import styles from './page.css?inline'
import { calls, sampleFor, unanswered } from './samples'
import type { Heard, Say } from './tap'

/**
 * The cast loosens preact's own typing, so `h` takes components, attributes and nested children
 * alike. A wrong property name is therefore not caught by the compiler.
 */
const h = createElement as (type: any, props?: object | null, ...children: unknown[]) => VNode

type Fields = Readonly<Record<string, unknown>>
/** A call of a frame with its answers, or an event that a frame was told of. */
interface Entry {
  /**
   * A call has its component and call id here, such as `cart 1`, and an event has a running
   * number, such as `event 3`. It finds the call of an answer and is the key of the drawn line.
   */
  id: string
  compId: string
  title: string
  fields: Fields
  answers: readonly Fields[]
  isEvent: boolean
}
/** The frames by component, each with its window. */
type Frames = ReadonlyMap<string, Window>

const MOST = 200
/**
 * Events and calls sent by hand draw on the same counter, so numbers may skip within either kind
 * but don't repeat until the page reloads.
 */
let count = 0

/**
 * The newest entry goes first, and the oldest fall off beyond `MOST`. `intent` is taken out so
 * that it doesn't show among the fields.
 */
function withCall(entries: readonly Entry[], message: Fields): Entry[] {
  const { type, callId, compId, intent: _, ...fields } = message
  const id = `${compId} ${callId}`
  return [{ id, compId: String(compId), title: String(type), fields, answers: [], isEvent: false }, ...entries].slice(
    0,
    MOST,
  )
}
/**
 * An answer is added to the entry whose id `withCall` made from the same component and call id. A
 * second answer is kept beside the first, and one that fits no entry changes nothing. Anything
 * else becomes an event of its own, where `params` that are no record are shown under that name.
 */
function withHeard(entries: readonly Entry[], compId: string, message: Fields): Entry[] {
  if (message['intent'] !== 'TPA_RESPONSE') {
    const { eventType, params } = message
    const fields = isRecord(params) ? params : { params }
    return [
      { id: `event ${++count}`, compId, title: String(eventType), fields, answers: [], isEvent: true },
      ...entries,
    ]
  }
  const { res, status, callId } = message
  return entries.map(entry =>
    entry.id === `${compId} ${callId}` ? { ...entry, answers: [...entry.answers, { res, status }] } : entry,
  )
}

/** Hears the site's window, which is another one after each reload. */
function useCalls(site: { current: HTMLIFrameElement | null }, hear: (message: Fields) => void): void {
  // Polling finds the new window soon after a reload. The effect runs once and keeps the first
  // `hear`, which works because that one only hands an updater to `setEntries`.
  useEffect(() => {
    const timer = setInterval(() => {
      // The mark is gone with the page.
      const window = site.current?.contentWindow as (Window & { isHeard?: boolean }) | null | undefined
      // Without the mark, every tick would add one more listener, and a message would be listed
      // many times.
      if (!window || window.isHeard) return
      window.isHeard = true
      window.addEventListener('message', ({ data }: MessageEvent) => {
        const message = parseJson(data)
        if (isRecord(message) && String(message['intent']).startsWith('TPA')) hear(message)
      })
    }, 20)
    return () => clearInterval(timer)
  }, [])
}

function Applications(): VNode {
  const site = useRef<HTMLIFrameElement>(null)
  const [entries, setEntries] = useState<readonly Entry[]>([])
  const [frames, setFrames] = useState<Frames>(new Map())
  const [chosen, setChosen] = useState('')
  const [draft, setDraft] = useState({ type: '', data: '' })
  useCalls(site, message => setEntries(before => withCall(before, message)))
  useEffect(() => {
    const hear = ({ data, source }: MessageEvent<Heard>): void => {
      if (!isRecord(data) || typeof data.heard !== 'string') return
      const message = parseJson(data.heard)
      // A new map makes preact draw again. A component that is heard again keeps its place in the
      // list but gets its latest window, to which `send` then posts.
      setFrames(before => new Map([...before, [data.compId, source as Window]]))
      if (isRecord(message) && message['intent']) setEntries(before => withHeard(before, data.compId, message))
    }
    addEventListener('message', hear)
    return () => removeEventListener('message', hear)
  }, [])

  // Until a known frame is chosen, the first one heard of speaks. With no frames this is empty,
  // and `send` posts nothing.
  const sender = frames.has(chosen) ? chosen : ([...frames.keys()][0] ?? '')
  // The draft is kept first, so the form below shows what was sent and can send it again. The call
  // id is a text like `by-hand-4`, which doesn't collide with the plain numbers of the frames.
  const send = (type: string, data: string): void => {
    setDraft({ type, data })
    frames
      .get(sender)
      ?.postMessage({ say: { type, data: parseJson(data), callId: `by-hand-${++count}` } } satisfies Say, '*')
  }
  // The site's page comes from the query: `?page=/shop` shows `/shop`, and without it `/wheel` is
  // shown.
  return h(
    'div',
    { class: 'applications-panes' },
    h('iframe', { ref: site, src: new URLSearchParams(location.search).get('page') ?? '/wheel', title: 'The site' }),
    h(
      'div',
      {},
      h(
        'label',
        {},
        'Say as ',
        h(
          'select',
          { value: sender, onChange: ({ target }: { target: HTMLSelectElement }) => setChosen(target.value) },
          [...frames.keys()].map(id => h('option', {}, id)),
        ),
      ),
      h(Types, { send }),
      draft.type &&
        h(
          'form',
          {
            // The browser's own submit would reload this page and lose all entries.
            onSubmit: (event: Event) => {
              event.preventDefault()
              send(draft.type, draft.data)
            },
          },
          h('textarea', {
            'aria-label': `Data of ${draft.type}`,
            value: draft.data,
            rows: draft.data.split('\n').length,
            onInput: ({ target }: { target: HTMLTextAreaElement }) => setDraft({ ...draft, data: target.value }),
          }),
          h('button', {}, `Send ${draft.type}`),
        ),
      entries.map(entry => h(Line, { key: entry.id, entry })),
    ),
  )
}

/**
 * `JSON.stringify` gives undefined for undefined, which becomes an empty text here, while null
 * stays `null`.
 */
const inText = (value: unknown): string => JSON.stringify(value) ?? ''

function Types({ send }: { send(type: string, data: string): void }): VNode {
  return h(
    'div',
    { class: 'applications-types' },
    calls.map(([type]) =>
      h(
        'button',
        { key: type, type: 'button', onClick: () => send(type, JSON.stringify(sampleFor(type), null, 1)) },
        type,
      ),
    ),
    h('p', {}, 'Only older libraries still send these, and nobody answers: ', unanswered.join(', '), '.'),
  )
}

function Line({ entry }: { entry: Entry }): VNode {
  const { title, compId, fields, answers, isEvent } = entry
  // An answer with neither `res` nor failure reads `done`. One with a false status and `res` 7
  // reads `refused: 7`.
  const said = answers.map(({ res, status }) => `${status ? '' : 'refused: '}${inText(res) || 'done'}`)
  // Several answers repeat the names `res` and `status`, so the rows below are keyed by index.
  const rows = [...Object.entries(fields), ...answers.flatMap(answer => Object.entries(answer))]
  return h(
    'details',
    { class: 'entry', 'data-event': isEvent },
    h(
      'summary',
      {},
      h('b', {}, title),
      h('span', {}, isEvent ? `told to ${compId}` : `${compId} ${inText(fields['data'])}`),
      said.length > 0 && h('span', { class: 'answer' }, said.join(', ')),
    ),
    h(
      'table',
      {},
      h(
        'tbody',
        {},
        rows.map(([name, value], index) => h('tr', { key: index }, h('td', {}, name), h('td', {}, inText(value)))),
      ),
    ),
  )
}

// The container must be in the document before this module runs.
render(
  h('main', { class: 'applications' }, h('style', {}, styles), h('h1', {}, 'Applications'), h(Applications)),
  document.getElementById('SITE_CONTAINER')!,
)
