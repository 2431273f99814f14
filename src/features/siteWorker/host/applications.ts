// Which programs run on a page: the site owner's code, and the scripts that installed applications bring along.

import { siteExtension } from '../../../helpers/addresses/platformApps'
import { rareSettings } from '../../../helpers/rareSettings'
import { own } from '../../../helpers/records'
import { settings } from '../../../helpers/settings'
import { type Read, value } from '../../../host-model/kernel'
import { input, isPreview, publicModel, rendererModel, serviceTopology } from '../../../host-model/state'
import type { ApplicationEntry } from '../../../page/records'

/** A program, as the worker hears of it. Fields without a value are left out. */
interface Program {
  id: string
  name?: string
  displayName: string
  appInnerId: number | string
  instanceId: string
  instance: string
  url: string
  baseUrls?: Record<string, string>
  migratingToOoi?: true
  /** The scripts of the application's widgets. */
  controllerScriptMap: Record<string, string>
  isRollout?: true
  type: 'Application'
}

export const codeAppId = value($ => $(rendererModel).quvCodeModel?.appData?.codeAppId)
/** The application that stands for the owner's code. */
export const siteCode = value($ => siteExtension($(rendererModel).clientSpecMap ?? {}))
const places = value($ => $(serviceTopology).scriptsLocationMap ?? {})
const newestInstances = input('appInstanceMap')
/** Instances are renewed while the page is open. */
export const instanceOf = ($: Read, { applicationId, instance }: ApplicationEntry): string =>
  own($(newestInstances), String(applicationId)) ?? instance

/** The entry of the program that connects components with the site's data. No table lists it. */
const dataBinding = value(($): ApplicationEntry | undefined => {
  const [owner, place] = [$(siteCode), own($(places), settings.dataBindingScripts)]
  const isOff = Boolean($(input('platformModel')).disableDataBinding)
  const entries = Object.values($(rendererModel).clientSpecMap ?? {}) as ApplicationEntry[]
  const isListed = entries.some(({ appDefinitionId }) => appDefinitionId === 'dataBinding')
  if (!owner || !place || !$(codeAppId) || isOff || isListed) return undefined
  const file = $(isPreview) ? 'app.verbose.js' : 'app.js'
  return {
    type: 'Application',
    appDefinitionId: 'dataBinding',
    appDefinitionName: 'Data Binding',
    applicationId: 'fakeApplicationId',
    appFields: { platform: { viewerScriptUrl: `${place}/${file}` } },
    instance: instanceOf($, owner),
    instanceId: owner.instanceId,
  } as unknown as ApplicationEntry
})

/** All applications by their keys, with the one for data. */
export const applicationTable = value($ => ({
  ...($(rendererModel).clientSpecMap as Record<string, ApplicationEntry>),
  ...($(dataBinding) && { fakeApplicationId: $(dataBinding)! }),
}))

interface Platform {
  viewerScriptUrl?: string
  baseUrls?: Record<string, string>
  migratingToOoi?: boolean
  optionalApplication?: boolean
}
const platformOf = (entry: ApplicationEntry): Platform => entry.appFields?.platform ?? {}

/** The owner's code runs in a program of the hosting service. */
function scriptOf(entry: ApplicationEntry, $: Read): string | undefined {
  if (entry.type !== 'siteextension' || !$(codeAppId)) return platformOf(entry).viewerScriptUrl
  const place = own($(places), 'quv-code-viewer-app')
  return place && `${place}/app.js`
}

function programOf(entry: ApplicationEntry, url: string, $: Read): Program {
  const { baseUrls, migratingToOoi } = platformOf(entry)
  const scripts = Object.entries(entry.widgets ?? {}).flatMap(([id, widget]): [string, string][] => {
    const script = widget.componentFields?.['controllerUrl']
    return typeof script === 'string' ? [[id, script]] : []
  })
  return {
    id: entry.appDefinitionId,
    ...(entry.appDefinitionName && { name: entry.appDefinitionName }),
    displayName: entry.type,
    appInnerId: entry.applicationId,
    instanceId: entry.instanceId,
    instance: instanceOf($, entry),
    url,
    ...(baseUrls && { baseUrls }),
    ...(migratingToOoi && { migratingToOoi }),
    controllerScriptMap: Object.fromEntries(scripts),
    ...(entry.appFields?.['gradualRolloutOverrides'] ? { isRollout: true } : {}),
    type: 'Application',
  }
}

const programs = value(($): Program[] => {
  const entries = Object.values($(applicationTable)).filter(({ permissions }) => !permissions?.revoked)
  const scripted = entries.flatMap(entry => {
    const url = scriptOf(entry, $)
    return url ? [{ entry, url }] : []
  })
  // Optional ones only run beside others.
  const isWorthIt = scripted.some(({ entry }) => !platformOf(entry).optionalApplication)
  return isWorthIt ? scripted.map(({ entry, url }) => programOf(entry, url, $)) : []
})

const isSiteCode = ({ displayName }: Program): boolean => displayName === 'siteextension'
/** Whether the owner has written code for a page. */
export function hasCode($: Read, pageId: string): boolean {
  const pages = own($(rendererModel).pagesPlatformApplications as Record<string, Record<string, true>>, 'quvCode')
  return Boolean(own(pages, pageId))
}

/** The programs of a page. On the visitor's first page, only those with a widget there run. */
export function programsOf($: Read, pageId: string): Program[] {
  const isWritten = hasCode($, pageId) || hasCode($, 'masterPage')
  const all = $(programs).filter(program => !isSiteCode(program) || $(isPreview) || isWritten)
  const { platformControllersOnPage, landingPageId } = $(rendererModel)
  if (!$(publicModel) || !platformControllersOnPage || pageId !== landingPageId) return all
  const onPage = own(platformControllersOnPage, pageId) as Record<string, readonly string[]> | undefined
  return all
    .filter(
      program =>
        own(onPage, program.id) ||
        isSiteCode(program) ||
        rareSettings.programsOfEveryPage.includes(program.id) ||
        program.migratingToOoi,
    )
    .map(program => {
      const scripts = Object.entries(program.controllerScriptMap).filter(([id]) =>
        own(onPage, program.id)?.includes(id),
      )
      return { ...program, controllerScriptMap: Object.fromEntries(scripts) }
    })
}
