// The frames of applications, as packages find them in the site's record.
import { own, parseJson } from '../helpers/records'
import { frameTypes } from '../view-model/structure/componentTypes'
import type { SiteData } from './siteData'

const WORKER = 'tpa.viewer.classes.TPAWorker'
type Fields = Readonly<Record<string, any>>

const componentIn = (site: SiteData, pageId: string, id: string): Fields | undefined => {
  const page = site['getPageData']?.(pageId) ?? own(site['pagesData'], pageId)
  return own(page?.structure?.[site['getViewMode']()], id) as Fields | undefined
}
const getComponentFromCurrentAndMasterPage = (site: SiteData, id: string): Fields | undefined =>
  componentIn(site, site['getPrimaryPageId'](), id) ?? componentIn(site, 'masterPage', id)

function getTpaDataContent(site: SiteData, query: string, pageId: string): unknown {
  const content = site['getDataByQuery'](query, pageId)?.content
  return content ? parseJson(content) : undefined
}

interface Timing {
  getTime(): object
  getPageId(): string
  getPageNumber(): number
}
export const tpaWarmup = {
  getComponentFromCurrentAndMasterPage,
  isTPAComp(site: SiteData, id: string): boolean {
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
    const isNamed = 'widgetId' in more && 'appDefinitionId' in more
    const ids = isQuvTPA
      ? { widgetId, appDefinitionId }
      : !isNamed && { externalWidgetId: widgetId, externalAppDefinitionId: appDefinitionId }
    const page = { pageId: timing.getPageId(), pageNo: timing.getPageNumber(), ...timing.getTime() }
    report(event, { compId, ssr, ...page, ...ids, ...more })
  },
  tpaDataService: {
    getTpaDataContent,
    /** What an application has stored, for itself or for one of its components. */
    getValue(site: SiteData, { data }: { data: Fields }, pageId: string, component?: Fields): unknown {
      if (!component) return {}
      const { key, scope } = data
      const content = (
        scope === 'APP'
          ? getTpaDataContent(site, `tpaData-${component['applicationId']}`, 'masterPage')
          : component['tpaData'] && getTpaDataContent(site, component['tpaData'], pageId)
      ) as Fields | undefined
      const found = [key].flat().filter(name => content && Object.hasOwn(content, name))
      if (!found.length) return { error: { message: `key ${key} not found in ${scope} scope` } }
      return Object.fromEntries(found.map(name => [name, content![name]]))
    },
  },
}
