// The widgets of applications as controllers: their application has a script that acts on them.
import { getQueryIdFromRuntimeId, type Read, record } from '../../../model-runtime'
import { appOfItem, widgetOf } from '../../../view-model/site/applications'
import { appsByDefinitionId } from '../../../view-model/site/appsOfItems'
import { publicDataOf } from '../../../view-model/site/publicData'
import { compData } from '../../../view-model/structure/component'
import { frameTypes, NATIVE_WIDGET } from '../../../view-model/structure/componentTypes'
import { compIdsByType, structure } from '../../../view-model/structure/structure'
import { compStyleParams } from '../../../view-model/styles/styleParams'

function controllerOf(compId: string, $: Read) {
  const item = compData(compId, $)
  const definitionId = item?.['appDefinitionId'] as string | undefined
  if (!item || !$(appsByDefinitionId, definitionId)?.appFields?.platform?.viewerScriptUrl) return undefined
  const widget = widgetOf(appOfItem($, item), item)
  return {
    ...item,
    compId,
    controllerType: item['widgetId'],
    controllerName: widget?.tpaWidgetId ?? widget?.appPage?.id,
    applicationId: definitionId,
    settings: {
      externalId: item['referenceId'],
      style: { styleParams: $(compStyleParams, compId) },
      publicData: publicDataOf($, item),
    },
    id: getQueryIdFromRuntimeId(item.id),
    templateCompId: $(structure, compId)?.templateCompId,
  }
}

export const widgetTypes = [...frameTypes, NATIVE_WIDGET]
/** Their data by component id. */
export const widgetControllers = record($ => {
  const ids = widgetTypes.flatMap(type => $(compIdsByType, type) ?? [])
  const controllers = ids.flatMap(id => controllerOf(id, $) ?? [])
  return Object.fromEntries(controllers.map(controller => [controller.compId, controller]))
})
