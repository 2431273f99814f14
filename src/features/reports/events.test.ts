import { expect, test } from 'vitest'
import { sendReport } from './events'
import { type BiEventDefinition, isWanted } from './gate'

/** A visit, and the queries of the reports that leave it. */
function visit({
  id = '0000000a-1',
  query = {},
  documentType = 'UGC',
  policy = { analytics: true, functional: true },
} = {}) {
  const sent: Record<string, string>[] = []
  const window = {
    document: { cookie: 'userType=owner' },
    consentPolicyManager: { getCurrentConsentPolicy: () => ({ policy }) },
    serviceTopology: { biServerUrl: 'https://bi.example/', serverName: 'one.example' },
    rendererModel: { siteInfo: { siteId: 'site', documentType }, metaSiteId: 'meta' },
    quvBiSession: {
      viewerSessionId: id,
      initialTimestamp: Date.now(),
      requestId: 'r1',
      sendBeacon: (address: string) =>
        void sent.push({ to: address.split('?')[0]!, ...Object.fromEntries(new URL(address).searchParams) }),
    },
  } as unknown as Window
  const report = (definition: BiEventDefinition, values = {}): boolean => {
    if (!isWanted(definition, window, query)) return false
    sendReport(definition, values, { window, query, isMobileView: false })
    return true
  }
  return { report, sent }
}

test('an event tells the chosen values, and what it says of the page', () => {
  const { report, sent } = visit()
  report(
    { eventId: 7, params: { place: 'pageId', text: 'typed', from: 'address' } },
    {
      pageId: 'home',
      typed: 'Calendar 2025-2026 for ann@a.example',
      address: 'https://a.example/x?instance=secret&q=rye',
      other: 1,
    },
  )
  expect(sent).toEqual([
    {
      to: 'https://bi.example/ugc-viewer',
      ts: expect.any(String),
      rid: 'r1',
      src: '42',
      evid: '7',
      place: 'home',
      text: 'Calendar 2025-2026 for ***',
      from: 'https://a.example/x?q=rye',
      site_id: 'site',
      msid: 'meta',
      majorVer: '3',
      server: 'one',
      viewMode: 'DESKTOP',
      vsi: '0000000a-1',
    },
  ])
})

test('no value tells a secret', () => {
  const { report, sent } = visit()
  const secret = 's3cr3t'
  const values = {
    relative: `/reset?token=${secret}`,
    embedded: `Failed to fetch "https://a.example/x?t=${secret}#${secret}" for ann@a.example`,
    encoded: `next=https%3A%2F%2Fa.example%2Freset%3Ft%3D${secret}`,
    bare: `https://a.example/reset?${secret}`,
    login: `https://ann:${secret}@a.example/`,
    cut: `Smith&token=${secret}`,
    path: `/shop;session=${secret}/cart`,
    record: { address: `/a?t=${secret}` },
    list: [`/a?t=${secret}`],
    emoji: '\ud83d',
    description: { text: `/a?t=${secret}` },
    dsOrigin: `/a?t=${secret}`,
    esi: `/a?t=${secret}`,
  }
  expect(report({ errorCode: 1 }, values)).toBe(true)
  expect(JSON.stringify(sent)).not.toMatch(/s3cr3t|ann@/)
  expect(sent[0]).toMatchObject({
    relative: '/reset?token',
    embedded: 'Failed to fetch "https://a.example/x?t" for ***',
    dsOrigin: '/a?t',
  })
  const usual = 'Cannot read x?.y of #masterPage at https://a.example/app.js:10:5'
  report({ errorCode: 2 }, { usual })
  expect(sent[1]).toMatchObject({ usual })
})

test('an error tells its weight and its origin', () => {
  const { report, sent } = visit({ query: { isEdited: 'true' } })
  report({ errorCode: 9, errorName: 'LOST', severity: 'fatal', packageName: 'data' }, { description: { path: 'x' } })
  expect(sent[0]).toMatchObject({
    to: 'https://bi.example/trg',
    src: '44',
    evid: '10',
    errc: '9',
    errn: 'LOST',
    sev: '40',
    errscp: 'data',
    cat: '1',
    ut: 'owner',
    desc: '{"path":"x"}',
  })
  expect(sent[0]).not.toHaveProperty('vsi')
})

test.each<[string, Parameters<typeof visit>[0], BiEventDefinition, boolean]>([
  ['one visit in ten reports', {}, { evid: 1 }, true],
  ['the others do not', { id: '0000000b-1' }, { evid: 1 }, false],
  ['errors are told by all', { id: '0000000b-1' }, { errorCode: 1 }, true],
  [
    'a site of the company has its own ratio',
    { id: '0000000b-1', documentType: 'VidEziz' },
    { evid: 1, vidEzizSampleRatio: 0 },
    true,
  ],
  ['the address can ask for all', { id: '0000000b-1', query: { sampleratio: 'none' } }, { evid: 1 }, true],
  ['the address can ask for silence', { query: { suppressbi: 'true' } }, { errorCode: 1 }, false],
  ['so can the visitor', { policy: { analytics: true, functional: false } }, { errorCode: 1 }, false],
])('%s', (_, from, definition, expected) => {
  expect(visit(from).report(definition)).toBe(expected)
})

test('a definition with a limit falls silent', () => {
  const { report } = visit()
  const definition = { errorCode: 1, callLimit: 2 }
  expect([1, 2, 3].map(() => report(definition))).toEqual([true, true, false])
})
