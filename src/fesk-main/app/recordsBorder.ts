// The border for the records that the server wrote into the page. Whoever reads them may rely on their form: what is missing
// or of another kind is empty from here on, and named in the console.
import { pickBy } from 'es-toolkit'
import { isRecord } from '../../helpers/records'
import type { PageWindow } from '../../page/globals'

type Form = Readonly<Record<string, unknown>>

/** Lists and records that the page cannot do without. Some of the lists and tables hold records alone. */
const forms: Readonly<Record<'rendererModel' | 'serviceTopology' | 'commonConfig', Form>> = {
  rendererModel: {
    siteInfo: {}, siteMetaData: {}, clientSpecMap: {}, premiumFeatures: [], runningExperiments: {}, urlFormatModel: {},
    pagesPlatformApplications: {}, passwordProtectedPages: [], pageList: { pages: [], topology: [] },
  },
  serviceTopology: { scriptsLocationMap: {} },
  commonConfig: {},
}
const holdRecords = ['clientSpecMap', 'pages', 'topology']

export function checkRecords(window: PageWindow): void {
  const broken: string[] = []
  complete(window as unknown as Record<string, unknown>, forms, broken)
  if (window.publicModel && !isRecord(window.publicModel)) {
    broken.push('publicModel')
    window.publicModel = undefined
  }
  const { publicModel, location } = window
  if (publicModel && typeof publicModel.externalBaseUrl !== 'string') publicModel.externalBaseUrl = location.origin
  if (broken.length) console.warn(`The server's records are broken, and the page goes on without these: ${broken.join(', ')}.`)
}

function complete(record: Record<string, unknown>, form: Form, broken: string[]): void {
  for (const [name, part] of Object.entries(form)) {
    const given = record[name]
    const isSound = Array.isArray(part) ? Array.isArray(given) : isRecord(given)
    if (!isSound) record[name] = structuredClone(part)
    if (!isSound && given !== undefined) broken.push(name)
    if (holdRecords.includes(name)) dropBroken(record, name, broken)
    if (isRecord(part)) complete(record[name] as Record<string, unknown>, part, broken)
  }
}

function dropBroken(record: Record<string, unknown>, name: string, broken: string[]): void {
  const items = record[name] as Record<string, unknown> | unknown[]
  const wrong = Object.entries(items).filter(([, item]) => !isRecord(item))
  if (!wrong.length) return
  broken.push(...wrong.map(([key]) => `${name}/${key}`))
  record[name] = Array.isArray(items) ? items.filter(isRecord) : pickBy(items, isRecord)
}
