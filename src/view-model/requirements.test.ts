// Checks what a page waits for before it is shown.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { takeConsole } from '../../tests/console'
import { componentClass, defineComponent } from '../componentsCore/defineComponent'
import { addProps } from './props'
import { testSite } from './testSite'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const LoginButton = { login: { type: 'LoginButton', language: 'JP' } }

const Button = componentClass(defineComponent({ propTypes: { title: { id: 'LoginButton.actionTitle' } } }))
const withButton = {
  nodes: { login: { componentType: 'Button' } },
  compClasses: { Box: Button, Button },
  data: { document_data: LoginButton },
}

test('a missing translation is requested once, and pages that need it wait for it', async () => {
  const fetch = vi.fn()
  expect(testSite({ data: { document_data: LoginButton }, library: { fetch() {} } }).dataRequirementsState).toBe(true)
  const site = testSite({ ...withButton, library: { fetch } })
  site.updateDataItem('document_data', 'other', { id: 'other', type: 'LoginButton', language: 'ja' })
  const [[address, , type, arrived]] = fetch.mock.calls as [any[]]
  expect([fetch.mock.calls.length, type, address]).toEqual([
    1,
    'json',
    expect.stringMatching(/^https:\/\/static\.example\/fesk\/.*_ja\.json$/),
  ])
  expect(site.dataRequirementsState).toBe(false)
  arrived({ SM: {} })
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
})

test('components of external packages also find the English texts that are not built in', async () => {
  addProps(await import('./props/other'))
  const fetch = vi.fn()
  const Calendar = componentClass(
    defineComponent({ propTypes: { texts: { id: 'Translations.getTranslationAllKeys' } } }),
  )
  const site = testSite({
    nodes: { calendar: { componentType: 'Calendar' } },
    compClasses: { Box: Calendar, Calendar },
    TranslationsLoaderAspect: { translations: { en: { SM: { close: 'Close' } } } },
    library: { fetch },
  })
  const [[address, , , arrived]] = fetch.mock.calls as [any[]]
  expect([address.endsWith('_en.json'), site.dataRequirementsState]).toEqual([true, false])
  arrived({ datePicker: { may: 'May' }, SM: { close: 'X', open: 'Open' } })
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  const { texts } = site.compProps['calendar'] as { texts(namespace: string, language: string): unknown }
  expect([texts('datePicker', 'fr'), texts('SM', 'en')]).toEqual([{ may: 'May' }, { close: 'Close', open: 'Open' }])
  expect(fetch).toHaveBeenCalledTimes(1)
})

test('a page does not wait for requests that fail or never get an answer', async () => {
  const logOnError = vi.fn()
  const fetch = (...[, , , , failed]: any[]) => failed('offline')
  const failing = testSite({ ...withButton, library: { fetch, logOnError } })
  await vi.waitFor(() => expect(failing.dataRequirementsState).toBe(true))
  expect(logOnError.mock.calls).toEqual([['ja', 'offline']])

  const silent = testSite({ navigationInfos: { primaryPage: { pageId: 'late' } } })
  expect(silent.dataRequirementCheckers).toMatchObject({ NavigationAspect: false, TranslationsLoaderAspect: true })
  vi.runAllTimers()
  expect(silent.dataRequirementsState).toBe(true)
  expect(takeConsole()).toEqual([expect.stringContaining('NavigationAspect: late')])
})

test('a page waits for its site code, but not for the code of a protected page', () => {
  const rendererModel = { siteInfo: {}, pageList: { pages: [{ pageId: 'secret' }] } }
  const site = testSite({
    rendererModel,
    platformModel: { hasPlatform: true, currentContexts: { first: 'home', second: 'secret' } },
  })
  expect(site.dataRequirementCheckers).toMatchObject({ PlatformAspect: false })
  site.settleRequirement('PlatformAspect: first', true)
  expect(site.dataRequirementsState).toBe(true)
})
