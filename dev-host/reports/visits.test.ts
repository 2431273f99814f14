/*
 * Checks how `visitsOf` sorts reports into visits and corrects their times, using made-up requests
 * that pass through the real channels.
 */
import { expect, test } from 'vitest'
import type { Received } from '../host'
import { visitsOf } from './visits'

const asked = (time: number, path: string, query: Record<string, string>, body = ''): Received => ({
  time,
  method: 'POST',
  path,
  address: `${path}?${new URLSearchParams(query)}`,
  query,
  body,
})
const beat = (time: number, vsi: string, name: string, tts: string) =>
  asked(time, '/bi/bt', { vsi, event_name: name, et: '1', tts })

// Ann's page opened at 1002, the smaller of 1010 - 5 and 1009 - 7, so her beats move to 1007 and
// 1009. The batched event happened at 1100 - 90 + 10 = 1020 and finds her by its "session" value.
// The server's report at 4990 goes to bob, whose visit starts just after it.
test('each report stands in its visit, when it happened', () => {
  const visits = visitsOf([
    beat(1010, 'ann', 'late on its way', '5'),
    beat(1009, 'ann', 'quick', '7'),
    asked(1020, '/', {}),
    asked(
      1100,
      '/bi/all',
      {},
      JSON.stringify({ dt: 90, e: [{ dt: 10, f: { src: 1, evid: 2, session: 'ann' } }], g: {} }),
    ),
    asked(4990, '/bi/x', { src: '72', evid: '23', appName: 'fesk-viewer_ssr' }),
    beat(5000, 'bob', 'other', '1'),
    asked(6000, '/bi/x', { src: '1', evid: '3' }),
    asked(6001, '/bi/x', {}, 'no JSON'),
  ])
  expect(visits.map(({ id, entries }) => [id, ...entries.map(({ title, time }) => `${title} ${time}`)])).toEqual([
    ['bob', 'on the server: application stands 4990', 'other (1) 5000', 'event 3 of 1 6000', 'unreadable 6001'],
    ['ann', 'late on its way (1) 1007', 'quick (1) 1009', 'event 2 of 1 1020'],
  ])
})
