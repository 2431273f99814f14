// The page "/reports": shows what visits reported, in order of time. It updates itself, so the site can be open in
// another window.
import { createElement, render, type VNode } from 'preact'
import { useEffect, useState } from 'preact/hooks'
import styles from './page.css?inline'
import type { ShownEntry, Visit } from './visits'

const h = createElement as (type: any, props?: object | null, ...children: unknown[]) => VNode
const colors = ['#a9532f', '#243940', '#8a8f3c', '#c08a2e', '#5f4b8b', '#3c7a78', '#b03a5b', '#777']
const PAUSE = 1000

function Reports(): VNode {
  // Undefined until the first answer arrives. An empty list means that there was an answer, but no
  // visits.
  const [visits, setVisits] = useState<Visit[]>()
  // Holds the channels that are switched off, so a channel that turns up later is shown at first.
  const [hidden, setHidden] = useState<string[]>([])
  useEffect(() => {
    // If a request fails or its answer isn't JSON, the empty handler keeps the visits already
    // shown, and the next round asks again.
    const ask = () =>
      fetch('/reports.json')
        .then(answer => answer.json())
        .then(setVisits, () => {})
    // A page in the background skips its requests, but the timer runs on, so it catches up within
    // a second of being seen again.
    const timer = setInterval(() => document.hidden || ask(), PAUSE)
    void ask()
    return () => clearInterval(timer)
  }, [])
  if (!visits) return h('p', {}, 'One moment')
  // Sorted, so that buttons and colors don't depend on which report came first. A new channel can
  // still shift the colors of those after it.
  const channels = [...new Set(visits.flatMap(visit => visit.entries.map(({ channel }) => channel)))].sort()
  // With eight colors, the ninth channel (index 8) gets the first color again, as 8 % 8 is 0.
  const colorOf = (channel: string): object => ({ '--channel': colors[channels.indexOf(channel) % colors.length] })
  const toggle = (channel: string): void =>
    setHidden(hidden.includes(channel) ? hidden.filter(name => name !== channel) : [...hidden, channel])
  return h(
    'div',
    {},
    h('p', {}, visits.length ? 'The newest visit first. Each line opens.' : 'Nobody has visited the site yet.'),
    h(
      'div',
      { class: 'reports-channels' },
      channels.map(channel => {
        const isShown = !hidden.includes(channel)
        return h(
          'button',
          { key: channel, style: colorOf(channel), 'aria-pressed': isShown, onClick: () => toggle(channel) },
          channel,
        )
      }),
    ),
    visits.map(({ id, start, entries }) =>
      h(
        'section',
        { key: id, class: 'visit' },
        h('h2', {}, new Date(start).toLocaleTimeString()),
        h('p', {}, firstAddress(entries), ' · ', id),
        withNews(entries)
          .filter(({ channel }) => !hidden.includes(channel))
          .map(entry =>
            h(Line, { key: `${entry.time} ${entry.title} ${entry.news}`, entry, start, style: colorOf(entry.channel) }),
          ),
      ),
    ),
  )
}

const firstAddress = (entries: readonly ShownEntry[]): string =>
  entries.find(({ fields }) => fields['url'])?.fields['url'] ?? ''

/** Fields that are already shown in the entry's title. */
const said = ['src', 'evid', 'event_name', 'et', 'errn', 'name', 'ts', 'tts', 'c', '_', '_ms', '_lv', '_rp', 'corrId']

/** The fields whose values are new in this visit. */
function withNews(entries: readonly ShownEntry[]): (ShownEntry & { news: string })[] {
  // Shared by all entries of the visit, so they must come in order of time. Hidden channels count
  // too, because the caller filters afterwards: hiding one doesn't change the news of the others.
  const known = new Set<string>()
  return entries.map(entry => {
    const pairs = Object.entries(entry.fields)
      .filter(([name, value]) => value && !said.includes(name))
      .map(pair => pair.join(' '))
    // If two entries both have "url /a", only the first shows it. A value that returns after a
    // change isn't news either, since pairs are never forgotten.
    const news = pairs.filter(pair => !known.has(pair)).join(', ')
    for (const pair of pairs) known.add(pair)
    return { ...entry, news }
  })
}

/**
 * The time is relative to the visit's start: 1500 ms later gives "1.50 s". Server reports can come
 * before the start, so 4990 in a visit from 5000 gives "-0.01 s".
 */
function Line({ entry, start, style }: { entry: ShownEntry & { news: string }; start: number; style: object }): VNode {
  const { title, time, fields, news } = entry
  // The opened table has all fields, even those that the summary leaves out.
  const pairs = Object.entries(fields)
  return h(
    'details',
    { class: 'entry', style },
    h('summary', {}, h('time', {}, `${((time - start) / 1000).toFixed(2)} s`), h('b', {}, title), h('span', {}, news)),
    h(
      'table',
      {},
      h(
        'tbody',
        {},
        pairs.map(([name, value]) => h('tr', { key: name }, h('td', {}, name), h('td', {}, value))),
      ),
    ),
  )
}

render(
  h('main', { class: 'reports' }, h('style', {}, styles), h('h1', {}, 'Reports'), h(Reports)),
  document.getElementById('SITE_CONTAINER')!,
)
