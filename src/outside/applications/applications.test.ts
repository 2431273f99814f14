/*
 * Checks the helpers that packages use to build addresses, look up widgets, place glued widgets
 * and ask the editor. The helpers run against a stubbed `window`, an event target whose parent
 * records what is posted to it. Most cases are rows of a table with an input and its expected
 * result. The last test plays both sides of the channel: it reads the posted questions back and
 * sends answers as events.
 */
import { expect, test, vi } from 'vitest'
import { rareSettings } from '../../helpers/rareSettings'

const parent = { postMessage: vi.fn() }
const page = Object.assign(new EventTarget(), { parent })
vi.stubGlobal('window', page)
/**
 * These imports wait until `window` is stubbed. Static ones would be hoisted and run before it.
 */
const { tpaPreviewEditorCommunicationService: channel } = await import('./editorChannel')
const { getGluedWidgetMeasurements } = await import('./gluedWidget')
const { clientSpecMapService, utils } = await import('./lookups')
const { TPAUrlBuilder } = await import('./urlBuilder')

const start = 'https://pots.example/app?own=1'
const builder = () => new TPAUrlBuilder(start)
// The rows hold functions, so that each address is built inside its own test. The last column is
// only what comes after the start address, so a second `own` ends up as `own=1&own=2`.
test.each([
  [
    'takes texts, and leaves out what is empty',
    () => builder().addLang('pt').addWidth('').addHeight(undefined),
    '&lang=pt',
  ],
  ['numbers must be made texts first', () => builder().addQueryParam('x', 5).addSiteRevision(37), '&siteRevision=37'],
  ['a second value joins the first', () => builder().addQueryParam('own', '2'), '&own=2'],
  ['but many at once take their places', () => builder().addMultipleQueryParams({ x: 5, y: false }), '&x=5&y=false'],
  ['a built-in name is one like others', () => builder().addQueryParam('__proto__', 'x'), '&__proto__=x'],
  ['a fragment gets its sign', () => builder().setHash('cups'), '#cups'],
])('an address builder: %s', (_, build, rest) => {
  expect(build().build()).toBe(start + rest)
})

test('an address builder keeps only the wanted parameters, and lets others change the address', () => {
  const address = builder()
    .addLang('pt')
    .filterQueryParams(['lang'])
    .mutateIframeSrc(record => ({ ...record, path: `${record.path}/cups` }))
  // The filter has dropped `own=1`, and the longer path still stands before the query.
  expect(address.build()).toBe('https://pots.example/app/cups?lang=pt')
})

// The first differing part decides, so 2.0.0 passes although its 0 is smaller than 42. A version
// with a part missing, or none at all, doesn't pass.
test.each([
  ['2.0.0', '1.42.0', true],
  ['1.50.3', '1.42.0', true],
  ['1.41.9', '1.42.0', false],
  ['1.42', '1.42.0', false],
  [undefined, '1.42.0', false],
])('a library of version %s is at least %s: %s', (version, smallest, expected) => {
  expect(utils.sdkVersionIsAtLeast(version, smallest)).toBe(expected)
})

test.each([
  ['of the table', {}, 'https://code.example/cups.js'],
  ['that a developer tries', { widgetsUrlOverride: 'cups=http://localhost:1/c.js' }, 'http://localhost:1/c.js'],
])('the code of a widget is at the address %s', (_, query, expected) => {
  const widgets = { cups: { componentFields: { componentUrl: 'https://code.example/cups' } } }
  const site = {
    getQueryParams: () => query,
    getClientSpecMapEntry: () => ({ widgets }),
    serviceTopology: { staticServerUrl: 'https://static.example' },
  }
  // The address in the table gets the ending `.js`, while the one from the query is used as it is.
  expect(clientSpecMapService.getNativeComponentUrl(site as never, 7, 'cups')).toBe(expected)
  // Plain objects inherit `constructor`, so a lookup that didn't ask for own keys would find a
  // function here instead of nothing.
  expect(clientSpecMapService.getNativeComponentUrl(site as never, 7, 'constructor')).toBeNull()
})

test('a glued widget without a wish stands where its application wants it', () => {
  // The widget has no `gluedOptions`, which leads to the placement at the bottom right.
  const table = { 7: { widgets: { chat: {} } } } as never
  const widget = {
    props: {},
    data: { applicationId: 7, widgetId: 'chat' } as never,
    layout: { width: 200, height: 100 },
  }
  expect(getGluedWidgetMeasurements(table, widget, 1200, 700)).toEqual({
    position: 'fixed',
    right: 0,
    bottom: 0,
    left: 1000,
    top: 600,
  })
})

test('each question to the editor gets its own answer once, and only from the editor', () => {
  const heard: unknown[] = []
  const asked = ['first', 'second'].map(name => {
    channel.doPostMessage('openHelp', { name }, 'comp', answer => heard.push(`${name}: ${answer}`))
    // Read right after asking, since `lastCall` only knows the latest question.
    return JSON.parse(parent.postMessage.mock.lastCall![0])
  })
  expect(asked[1]).toMatchObject({ intent: 'TPA_PREVIEW', type: 'openHelp', compId: 'comp', data: { name: 'second' } })
  const answer = (res: string, origin: string = rareSettings.editorOrigin) => {
    const data = JSON.stringify({ intent: 'TPA_PREVIEW_RESPONSE', callId: asked[1].callId, res })
    page.dispatchEvent(Object.assign(new Event('message'), { data, origin, source: parent }))
  }
  // This one has the right id and sender but another origin. The next is accepted, and the last
  // comes when nobody listens any more. The first question hears nothing, because the id isn't its
  // own.
  answer('forged', 'https://evil.example')
  answer('done')
  answer('again')
  expect(heard).toEqual(['second: done'])
})
