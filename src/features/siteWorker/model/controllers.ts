// Controllers: the parts of programs that act on components. The owner's code for a page is one, and so is each widget
// or component of an application that has a script.

import { siteExtension } from '../../../helpers/addresses/platformApps'
import { own, parseJson } from '../../../helpers/records'
import { dictionary, type Read, value } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { mergedData } from '../../../view-model/data/data'
import { input, rendererModel } from '../../../view-model/input/inputModel'
import { compBehaviors } from '../../../view-model/structure/behaviors'
import { compConnections, compData } from '../../../view-model/structure/component'
import { compIdsByType, structure } from '../../../view-model/structure/structure'
import { isLiveEditing } from '../livePreview'
import { contextOfComp } from './components'
import { widgetControllers, widgetTypes } from './widgets'

const types = ['AppController', 'AppWidget'].map(name => `platform.components.${name}`)
export const controllerTypes = [...types, ...widgetTypes]

/** The applications that bring the owner's code along, so that it isn't started twice. */
const ownersOfSiteCode = ['7d15c0e2-9a4b-4f36-b8d1-25e0c6a9f3b7']

interface Controller {
  id: string
  applicationId: string | undefined
  [field: string]: unknown
}
const isOff = value($ => {
  const apps = Object.values($(rendererModel).clientSpecMap ?? {}) as { appDefinitionId?: string }[]
  return apps.some(({ appDefinitionId }) => ownersOfSiteCode.includes(appDefinitionId ?? ''))
})

/** The pages whose code runs, with their contexts. */
const codeRoots = value($ => {
  const pages = own($(rendererModel).pagesPlatformApplications as Record<string, Record<string, true>>, 'quvCode')
  const current = Object.entries($(input('platformModel/currentContexts')) ?? {})
  return current.filter(([, pageId]) => own(pages, pageId) || own(pages, 'masterPage'))
})

const ofComponents = value(($): Record<string, Controller> => {
  const ids = types.flatMap(type => $(compIdsByType, type) ?? [])
  const controllers = ids.flatMap((compId): [string, Controller][] => {
    const item = compData(compId, $) as (DataItem & { applicationId?: string }) | null
    if (!item) return []
    const settings = parseJson(item['settings']) ?? {}
    const { templateCompId } = $(structure, compId) ?? {}
    return [[compId, { ...item, applicationId: item.applicationId, settings, templateCompId }]]
  })
  return { ...Object.fromEntries(controllers), ...$(widgetControllers) }
})

/** All connections of the site to a controller. */
const connectionsTo = ($: Read, controllerId: string): object[] =>
  Object.values($(mergedData.connections_data)).flatMap(({ items = [] }) =>
    (items as DataItem[])
      .filter(item => item.type === 'ConnectionItem' && item['controllerId'] === controllerId)
      .map(item => ({ ...item, config: parseJson(item['config']) ?? null })),
  )

function recordOf(compId: string, controller: Controller, $: Read): object {
  const own = compConnections(compId, $)
  const roots = $(codeRoots).map(([, pageId]) => pageId)
  return {
    compId,
    controllerData: controller,
    connections: connectionsTo($, controller.id),
    controllerBehaviors: compBehaviors(compId, $),
    dependencies: [...own.filter(({ type }) => type === 'ConnectionItem').map(item => item['controllerId']), ...roots],
    nickname: own[0]?.['role'] ?? '',
  }
}

const editorsWish = input('platformDSCommunicationAspect')
/** In the editor's live preview, only what it wants to refresh runs, and never the owner's code. */
const isWanted = value($ => {
  if (!$(isLiveEditing)) return () => true
  const { livePreviewAppsToRefresh: apps, livePreviewControllersToRefresh: controllers } = $(editorsWish)
  const owners = siteExtension($(rendererModel).clientSpecMap ?? {})?.appDefinitionId
  return (applicationId: string, id: string): boolean =>
    applicationId !== owners && apps.includes(applicationId) && (!controllers.length || controllers.includes(id))
})

type Programs = Record<string, { controllers: Record<string, object> }>
/** The controllers of a context, by application. */
export function controllersIn($: Read, contextId: string): Programs {
  const programs: Programs = dictionary()
  const add = (applicationId: string | undefined, id: string, controller: object): void => {
    if (applicationId && $(isWanted)(applicationId, id))
      (programs[applicationId] ??= { controllers: dictionary() }).controllers[id] = controller
  }
  const applicationId = siteExtension($(rendererModel).clientSpecMap ?? {})?.appDefinitionId
  for (const [id, pageId] of $(isOff) ? [] : $(codeRoots)) {
    if (id !== contextId) continue
    const place = { controllerId: pageId, applicationId }
    add(applicationId, pageId, {
      controllerData: { id: pageId, ...place },
      ...place,
      controllerBehaviors: [],
      dependencies: [],
    })
  }
  for (const [compId, controller] of Object.entries($(ofComponents))) {
    if ($(contextOfComp, compId) !== contextId) continue
    add(controller.applicationId, controller.id, recordOf(compId, controller, $))
  }
  return programs
}
