// Checks the records that the server wrote into the page, so that all other code can rely on their form. Missing or
// invalid parts are replaced by empty ones, and the console names the invalid ones.
import { pickBy } from 'es-toolkit'
import { isRecord } from '../../helpers/records'

type Form = Readonly<Record<string, unknown>>

/** The lists and records that every page needs. */
const forms: Readonly<Record<'rendererModel' | 'serviceTopology' | 'commonConfig', Form>> = {
  rendererModel: {
    siteInfo: {},
    siteMetaData: {},
    clientSpecMap: {},
    premiumFeatures: [],
    runningExperiments: {},
    urlFormatModel: {},
    pagesPlatformApplications: {},
    passwordProtectedPages: [],
    pageList: { pages: [], topology: [] },
  },
  serviceTopology: { scriptsLocationMap: {} },
  commonConfig: {},
}
/** These lists and tables must contain only records. */
const listsOfRecords = ['clientSpecMap', 'pages', 'topology']

export function checkRecords(window: Window): void {
  const broken: string[] = []
  complete(window as unknown as Record<string, unknown>, forms, broken)
  if (window.publicModel && !isRecord(window.publicModel)) {
    broken.push('publicModel')
    window.publicModel = undefined
  }
  const { publicModel, warmupData, location } = window
  if (warmupData && !(isRecord(warmupData.rootNavigationInfo) && isRecord(warmupData.currentUrl))) {
    broken.push('warmupData')
    // Without this record, the page is drawn anew.
    window.warmupData = undefined
  }
  if (publicModel && typeof publicModel.externalBaseUrl !== 'string') publicModel.externalBaseUrl = location.origin
  if (broken.length)
    console.warn(
      `The server's records have invalid parts, which are ignored: ${broken.join(', ')}. Check the page's source.`,
    )
}

function complete(record: Record<string, unknown>, form: Form, broken: string[]): void {
  for (const [name, part] of Object.entries(form)) {
    const given = record[name]
    const isList = Array.isArray(part)
    const isSound = isList ? Array.isArray(given) : isRecord(given)
    // What belongs into it is added below.
    if (!isSound) record[name] = isList ? [] : {}
    if (!isSound && given !== undefined) broken.push(name)
    if (listsOfRecords.includes(name)) dropInvalid(record, name, broken)
    if (isRecord(part)) complete(record[name] as Record<string, unknown>, part, broken)
  }
}

function dropInvalid(record: Record<string, unknown>, name: string, broken: string[]): void {
  const items = record[name] as Record<string, unknown> | unknown[]
  const wrong = Object.entries(items).filter(([, item]) => !isRecord(item))
  if (!wrong.length) return
  broken.push(...wrong.map(([key]) => `${name}/${key}`))
  record[name] = Array.isArray(items) ? items.filter(isRecord) : pickBy(items, isRecord)
}
