/*
 * Runs tpaWarmup against a small hand-made site with one frame in the desktop structure of its
 * home page. Every test builds its site anew with siteWith, because a positive answer about early
 * loading is noted on the site object and would otherwise carry over to later checks.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { rareSettings } from '../helpers/rareSettings'
import { logger } from './logging/logger'
import type { SiteData } from './siteData'
import { tpaWarmup } from './tpaWarmup'

afterEach(() => vi.restoreAllMocks())

const { trialApplication: trial } = rareSettings
const experiments = { sv_ssrLoadTrevolan: 'new' }
const frame = { componentType: 'wysiwyg.viewer.components.tpapps.TPAWidget', dataQuery: 'data' }
const siteWith = (widgetId: string, runningExperiments: object = experiments) =>
  ({
    getViewMode: () => 'DESKTOP',
    getPrimaryPageId: () => 'home',
    pagesData: { home: { structure: { DESKTOP: { frame } } } },
    // Answers any query with the same item, whose content is JSON text as in stored data.
    getDataByQuery: () => ({ widgetId, applicationId: 7, content: '{"color":"red"}' }),
    getClientSpecMapEntry: () => ({ appDefinitionId: trial.id }),
    rendererModel: { runningExperiments },
    biData: { getTime: () => ({ loadingTime: 5 }), getPageId: () => 'home', getPageNumber: () => 1 },
  }) as unknown as SiteData

test.each([
  ['the one in the trial', trial.widgetId, experiments, true],
  ['another one of the same application', 'other', experiments, false],
  ['without the trial', trial.widgetId, {}, false],
  ['if no iframe may', trial.widgetId, { ...experiments, bv_stopRenderIframeWithSrc: 'new' }, false],
])('which iframes load early: %s', (_, widgetId, running, expected) => {
  const site = siteWith(widgetId, running)
  expect(tpaWarmup.isTpaSupportedInWarmup(site, 'frame')).toBe(expected)
  // No structure has this id, so no widget is found, though the site still names an application.
  expect(tpaWarmup.isTpaSupportedInWarmup(site, 'gone')).toBe(false)
})

test('reports about an iframe name its widget, and whether it loaded early', () => {
  const report = vi.spyOn(logger, 'reportBI').mockReturnValue()
  const site = siteWith(trial.widgetId)
  // Has to run before the report: it notes the frame as early on the site, and the report reads
  // ssr from there.
  tpaWarmup.isTpaSupportedInWarmup(site, 'frame')
  tpaWarmup.reportWarmupPerformanceBiEvent(tpaWarmup.events.APP_LOADED_PARTIALLY, site, 'frame', { stage: 'ready' })
  const [, event, values] = report.mock.calls[0]!
  // Comparing the list of names also fixes their order.
  expect(Object.keys(event.params!)).toEqual([
    ...['widget_id', 'instance_id', 'appId', 'loading_time', 'stage', 'stage_number', 'pid', 'pn', 'iss', 'tts'],
    ...['external_app_id', 'external_widget_id'],
  ])
  expect(values).toMatchObject({ compId: 'frame', ssr: true, stage: 'ready', externalWidgetId: trial.widgetId })
})

test('an application finds what it has stored', () => {
  const { getValue } = tpaWarmup.tpaDataService
  const ask = (key: string | string[]) =>
    getValue(siteWith('w'), { data: { key, scope: 'APP' } }, 'home', { applicationId: 7 })
  // A list of keys gives those that were found and leaves out the others. An error comes back only
  // if none was found.
  expect([ask('color'), ask(['color', 'size']), ask('size')]).toEqual([
    { color: 'red' },
    { color: 'red' },
    { error: { message: 'key size not found in APP scope' } },
  ])
})
