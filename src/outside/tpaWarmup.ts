// The frames of applications, as packages find them in the site's record.
import { steps as events } from '../features/applicationFrames/definitions'
import { isEarly } from '../features/applicationFrames/early'
import type { BiEventDefinition } from '../features/reports/gate'
import { isOpenExperiment } from '../helpers/addresses/site'
import { rareSettings } from '../helpers/rareSettings'
import { own, parseJson } from '../helpers/records'
import type { ApplicationEntry } from '../page/records'
import { frameTypes } from '../view-model/structure/componentTypes'
import { logger } from './logging/logger'
import { performanceUtility } from './logging/performance'
import type { SiteData } from './siteData'

const WORKER = 'tpa.viewer.classes.TPAWorker'
type Fields = Readonly<Record<string, any>>

/**
 * Looks for a component in one page, in the structure of the current view mode. The result is
 * undefined if the page, the structure or the id isn't there.
 */
const componentIn = (site: SiteData, pageId: string, id: string): Fields | undefined => {
  // The plain record pagesData serves sites that have no getPageData, or whose getPageData has
  // nothing for this page.
  const page = site['getPageData']?.(pageId) ?? own(site['pagesData'], pageId)
  return own(page?.structure?.[site['getViewMode']()], id) as Fields | undefined
}
/**
 * The current page is asked first, so its component wins if the master page has one with the same
 * id.
 */
const getComponentFromCurrentAndMasterPage = (site: SiteData, id: string): Fields | undefined =>
  componentIn(site, site['getPrimaryPageId'](), id) ?? componentIn(site, 'masterPage', id)

function getTpaDataContent(site: SiteData, query: string, pageId: string): unknown {
  const content = site['getDataByQuery'](query, pageId)?.content
  // Empty content isn't parsed, since an empty string is not valid JSON.
  return content ? parseJson(content) : undefined
}

// ---- Reports about iframes that load

interface Timing {
  getTime(): object
  getPageId(): string
  getPageNumber(): number
}

/** What a component shows: the id of its widget, and the application that has it. */
function widgetOf(site: SiteData, id: string): { widgetId?: string; application?: Fields } {
  // An empty or unknown id leads to an empty record, so the lookups below go on with undefined
  // instead of throwing.
  const { dataQuery } = (id && getComponentFromCurrentAndMasterPage(site, id)) || {}
  const item = (dataQuery && site['getDataByQuery'](dataQuery)) || {}
  return { widgetId: item.widgetId, application: site['getClientSpecMapEntry'](item.applicationId) }
}

// ---- Iframes that load before the page can be used

function isInFirstView(site: SiteData, id: string): boolean {
  // Without a window nothing can be measured, and every component counts as visible.
  if (typeof window === 'undefined') return true
  const element = document.getElementById(id)
  // The measured position comes first. If it is absent or 0, the element is asked, and scrollY
  // turns its distance from the window's edge into one from the top of the page. With neither, top
  // isn't a number and the answer is false.
  const top = site['measureMap']?.absoluteTop?.[id] || (element && element.getBoundingClientRect().top + window.scrollY)
  // Only the lower edge counts. Scrolled by 300 in a window 800 high, a top of 1000 is in view and
  // one of 1100 isn't, while anything further up passes.
  return typeof top === 'number' && top < window.scrollY + window.innerHeight
}

export const tpaWarmup = {
  events,
  getComponentFromCurrentAndMasterPage,
  isTpaSupported: isEarly,
  /** Whether the iframe loads early. Once it does, the answer stays. */
  isTpaSupportedInWarmup(site: SiteData, id: string): boolean {
    // The record lives on the site, so that reportWarmupPerformanceBiEvent can later tell which
    // iframes were early.
    const early: Record<string, boolean> = (site['tpasRenderedInSsr'] ??= {})
    // An empty id gives false. An id already noted gives true without further checks, even if the
    // page has been scrolled since.
    if (!id || own(early, id)) return Boolean(id)
    const { widgetId, application } = widgetOf(site, id)
    const isOpen = (name: string): boolean => isOpenExperiment(site as never, name)
    if (!application || !isEarly(application as ApplicationEntry, widgetId, isOpen)) return false
    // The widget of the trial needn't be in the first view, any other one must be.
    if (widgetId !== rareSettings.trialApplication.widgetId && !isInFirstView(site, id)) return false
    // Only a positive answer is kept. After a negative one, the next call checks everything again.
    early[id] = true
    return true
  },
  reportWarmupPerformanceBiEvent(event: BiEventDefinition, site: SiteData, id: string, more?: Fields): void {
    const { widgetId, application } = widgetOf(site, id)
    // Reads the record without creating it, and hides the imported function of the same name
    // within this method.
    const isEarly = Boolean(own(site['tpasRenderedInSsr'] ?? {}, id))
    const report = (definition: object, values: object): void =>
      logger.reportBI(site, definition as BiEventDefinition, values as Fields)
    tpaWarmup.reportPerformanceBiEvent(event, report, site['biData'], id, isEarly, application, widgetId, more)
    // Events are compared by their id, so a copy of the definition also ends the measurement of
    // the section.
    if (event.eventId === events.APP_LOADED_SUCCESSFULLY.eventId)
      performanceUtility.finish(`Section ${id}`, { category: 'sections', retainMarks: true })
  },
  isTPAComp(site: SiteData, id: string): boolean {
    // An unknown component has no type, and undefined is not in the list below, so the answer is
    // false.
    const { componentType } = (id && getComponentFromCurrentAndMasterPage(site, id)) || {}
    return [...frameTypes, WORKER].includes(componentType)
  },
  /** The names in "${7.url}?instance=${7.instance}". */
  getTemplateValuesFromUrl: (address: string): string[] =>
    [...address.matchAll(/\$\{([^}]*)\}/g)].map(([, name]) => name!),
  reportPerformanceBiEvent(
    event: object,
    report: (event: object, values: object) => unknown,
    timing: Timing,
    compId: string,
    ssr: boolean,
    { isQuvTPA, appDefinitionId }: Fields = {},
    widgetId?: string,
    more: Fields = {},
  ): void {
    // Only the presence of both names counts, not their values: the caller then names the widget
    // itself.
    const isNamed = 'widgetId' in more && 'appDefinitionId' in more
    // There are three outcomes: applications with isQuvTPA report their ids under the plain names,
    // others under the external names, and if more names both ids already, nothing is added, as
    // spreading false adds no fields.
    const ids = isQuvTPA
      ? { widgetId, appDefinitionId }
      : !isNamed && { externalWidgetId: widgetId, externalAppDefinitionId: appDefinitionId }
    const page = { pageId: timing.getPageId(), pageNo: timing.getPageNumber(), ...timing.getTime() }
    // Later spreads win, so a field in more replaces one of the same name that was worked out
    // here.
    report(event, { compId, ssr, ...page, ...ids, ...more })
  },
  tpaDataService: {
    getTpaDataContent,
    /** What an application has stored, for itself or for one of its components. */
    getValue(site: SiteData, { data }: { data: Fields }, pageId: string, component?: Fields): unknown {
      if (!component) return {}
      const { key, scope } = data
      // Data of scope APP is filed by application in the master page. For any other scope the
      // component must name its own item, which is looked up in the given page.
      const content = (
        scope === 'APP'
          ? getTpaDataContent(site, `tpaData-${component['applicationId']}`, 'masterPage')
          : component['tpaData'] && getTpaDataContent(site, component['tpaData'], pageId)
      ) as Fields | undefined
      // The key may be one name or a list. With color stored, the list of color and size gives
      // color alone, and size alone gives the error below.
      const found = [key].flat().filter(name => content && Object.hasOwn(content, name))
      if (!found.length) return { error: { message: `key ${key} not found in ${scope} scope` } }
      return Object.fromEntries(found.map(name => [name, content![name]]))
    },
  },
}
