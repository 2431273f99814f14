// Widgets that were built with an application's studio. The site-assets service sends the components of each, and they
// become a template, of which the reference on the page shows a copy.

import { mapValues as mapFields } from 'es-toolkit'
import { hasSkins } from '../../components/skinsThere'
import { address, queryOf } from '../../helpers/addresses/address'
import { rareSettings } from '../../helpers/rareSettings'
import { isRecord, own } from '../../helpers/records'
import type { LoadedPage } from '../../host-model'
import { readPageDocument } from '../../host-model/pageDocument'
import { buildPageRecord } from '../../host-model/pageRecord'
import { mapValues, value } from '../../model-runtime'
import { filterBy } from '../../model-runtime/kernel/groups'
import type { ApplicationEntry, DataItem, PageDocument } from '../../page/records'
import {
  effect,
  input,
  isMobileView,
  items,
  serviceTopology,
  structureNodes,
  type ViewerSite,
} from '../../view-model/input/inputModel'
import { widgetOf } from '../../view-model/site/applications'
import { appsByDefinitionId } from '../../view-model/site/appsOfItems'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { primaryPageId } from '../../view-model/site/site'
import { siteAssetsFacts } from '../../view-model/site/siteAssets'
import { references } from './sharedBlocks'
import { REMOTE_REF_DEAD_COMP } from './types'

export interface RemoteWidget {
  rootId: string
  page: LoadedPage
  hasFailed?: boolean
}
interface Studio {
  id?: string
  variations?: Record<string, unknown>
}

const widgetReferences = filterBy(references, item => item?.type === 'WidgetRef')

const MODULE = 'remote-widget-structure-builder'
function siteOf({ appFields }: ApplicationEntry): Record<'siteId' | 'metaSiteId' | 'siteRevision', string> {
  const written = appFields?.platform?.baseUrls?.['siteAssets'] ?? ''
  const [, query = ''] = written.replace(/^\{(.*)\}$/s, '$1').split('?')
  const { siteId, metaSiteId, siteRevision } = { ...rareSettings.studioSite, ...queryOf(query) }
  return { siteId, metaSiteId, siteRevision }
}

function widgetQuery(item: DataItem, application: ApplicationEntry) {
  const studio = widgetOf(application, item)?.componentFields?.['appStudioFields'] as Studio | undefined
  const { variations = {}, id } = studio ?? {}
  const variationId = own(variations, item['variationId']) ? item['variationId'] : (Object.keys(variations)[0] ?? '')
  return {
    ...siteOf(application),
    pageCompId: variationId || id,
    appDefId: application.appDefinitionId,
    variationId,
    devCenterWidgetId: item['widgetId'],
  }
}

/** The address of each widget's components, or `undefined` if its application is no longer installed. */
const addresses = mapValues(widgetReferences, (item, _, $): string | undefined => {
  const application = $(appsByDefinitionId, item['appDefinitionId'])
  const { siteAssetsServerUrl, scriptsVersionsMap } = $(serviceTopology)
  return (
    application &&
    address(`${siteAssetsServerUrl}/pages/remoteWidgetStructureBuilder`, [], {
      ...$(siteAssetsFacts),
      ...widgetQuery(item, application),
      module: MODULE,
      moduleVersion: scriptsVersionsMap?.[MODULE],
      viewMode: $(isMobileView) ? 'mobile' : 'desktop',
      isEditorMode: $(effectiveRenderFlags).componentViewMode === 'editor',
    })
  )
})

const arrived = items('RemoteRefsCompsAspect/remoteStructures')

/** The note that is shown in place of a widget that could not be loaded. */
const placeholder: RemoteWidget = {
  rootId: REMOTE_REF_DEAD_COMP,
  hasFailed: true,
  page: recordOf({
    structure: { id: REMOTE_REF_DEAD_COMP, componentType: REMOTE_REF_DEAD_COMP, layout: {} },
    data: {},
  } as PageDocument),
}
const shown = mapValues(widgetReferences, (_, id, $) => {
  const from = $(addresses, id)
  return from ? $(arrived, from) : placeholder
})

// ---- Requests

const missing = value($ => {
  const all = Object.keys($(widgetReferences)).flatMap(id => $(addresses, id) ?? [])
  return [...new Set(all)].filter(from => !$(arrived, from))
})
const onTheWay = new WeakMap<ViewerSite, Set<string>>()
const INTERACTION = 'remote-refs-site-assets'

export const widgetRequests = effect(requestWidgets, $ => $(missing).length > 0 && [$(missing)])
function requestWidgets(this: ViewerSite, all: readonly string[]): void {
  const asked = onTheWay.get(this) ?? new Set()
  onTheWay.set(this, asked)
  for (const from of all.filter(from => !asked.has(from))) {
    asked.add(from)
    void askFor(this, from).then(() => asked.delete(from))
  }
}

async function askFor(site: ViewerSite, from: string): Promise<void> {
  site.$call('interactionStarted', INTERACTION)
  try {
    const answer = await new Promise((resolve, reject) => site.$call('fetch', from, undefined, 'json', resolve, reject))
    const widget = readWidget(answer, from)
    // Skins must be there before the components are added.
    if (!hasSkins([widget.page])) {
      await new Promise<unknown>(resolve => site.$call('requireFn', 'otherSkins', resolve, resolve))
    }
    site.setRemoteStructures(from, widget)
  } catch (cause) {
    const error = new Error('Failed to fetch remoteRef data', { cause })
    site.$call('captureError', error, { tags: { description: error.message } })
    site.setRemoteStructures(from, placeholder)
  }
  site.$call('interactionEnded', INTERACTION)
}

function readWidget(answer: unknown, from: string): RemoteWidget {
  const root = isRecord(answer) && answer['structure']
  const rootId = String((isRecord(root) && root['id']) || '')
  if (!rootId) throw new Error(`${from.split('?')[0]} sent no components.`)
  return { rootId, page: recordOf(readPageDocument(answer, rootId, from)) }
}

/** The widget's components belong to the master page, because any page can show copies of them. */
function recordOf(document: PageDocument): LoadedPage {
  const page = buildPageRecord('masterPage', document, false)
  const data = mapFields(page.data, map =>
    mapFields(map, item => ({ ...item, metaData: { ...item.metaData, pageId: 'masterPage' } })),
  )
  return { ...page, data }
}

/** Forgets failed requests when the page changes, so that they are made again. */
export const secondChances = effect(forgetFailures, $ => [$(primaryPageId)])
function forgetFailures(this: ViewerSite): void {
  const all = this.$model.RemoteRefsCompsAspect.remoteStructures
  this.$runInBatch(() => {
    for (const from in all) if (all[from]?.hasFailed) this.setRemoteStructures(from, undefined)
  })
}

// ---- Display

const bound = input('templatesRefs')
const toBind = value($ =>
  Object.keys($(widgetReferences)).filter(id => {
    const widget = $(shown, id)
    return widget && ($(bound)?.[id] !== widget.rootId || !$(structureNodes, widget.rootId))
  }),
)
/** Runs again after a switch between the mobile and the desktop view, which drops all components. */
export const bindWidgets = effect(bindTemplates, $ => $(toBind).length > 0 && [$(toBind)])
function bindTemplates(this: ViewerSite, ids: readonly string[]): void {
  this.$runInBatch(() => {
    for (const id of ids) {
      const { page, rootId } = this.$read(shown, id)!
      this.$call('addPageStructureAndData', page, rootId, this)
      this.setTemplateRef(id, rootId)
    }
  })
}

/** The references whose widgets are still on their way. */
export const widgetsToCome = value($ => [...Object.keys($(widgetReferences)).filter(id => !$(shown, id)), ...$(toBind)])

const orphans = value($ => Object.keys($(widgetReferences)).filter(id => !$(addresses, id)))
export const orphanReports = effect(reportOrphans, $ => $(orphans).length > 0 && [$(orphans)])
function reportOrphans(this: ViewerSite, ids: readonly string[]): void {
  const error = new Error(`Malformed refComp data: no installed application has built ${ids.join(', ')}.`)
  this.$call('captureError', error, { tags: { description: 'Malformed refComp data' } })
}
