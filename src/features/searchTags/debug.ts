// With "?seoDebug=true" in the address, records how the page's tags were computed.
import { value } from '../../model-runtime'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { isInSSR, primaryPageId, queryValue } from '../../view-model/site/site'
import { countingLayers, isNewPage, itemFields, mergedLayers, pageLayers, runtimeValues } from './layers'
import { resolvedSeoTags, tagsMarkup } from './tags'

export const isDebugging = value($ => queryValue($, 'seoDebug') === 'true')
const path = value($ => ($(isInSSR) ? 'ssr' : 'client'))

export function pushToDebug(site: ViewerSite, entries: readonly object[]): void {
  site.$runInBatch(() =>
    entries.forEach(entry => site.pushToDebugInfo(site.$read(path), { timestamp: Date.now(), ...entry })),
  )
}

const steps = value($ => {
  const {
    defaultStaticPatternSchema,
    defaultItemTypePatternSchema,
    userPatternSchema,
    editorPanelLegacyData,
    editorPanelData,
    localizedEditorPanelData,
  } = $(pageLayers)
  const [payload, context] = [Object.values($(pageLayers)), $(itemFields)]
  const filled = Object.fromEntries(Object.entries($(pageLayers)).filter(([, layer]) => layer?.tags?.length))
  const merge = [
    { method: 'resolvePayload', arguments: { payload }, mappedArguments: { payload: filled }, result: $(mergedLayers) },
    {
      method: 'getDataWithoutLantrySchemas',
      arguments: { payload },
      lantryOverrides: $(runtimeValues, 'LANTRY'),
      currentPageId: $(primaryPageId),
      result: $(mergedLayers),
    },
  ]
  return [
    ...($(isNewPage) ? [] : merge),
    {
      method: 'resolveWithPatterns',
      arguments: [$(countingLayers), context, true],
      mappedArguments: { resolvedData: $(countingLayers), context },
      result: $(resolvedSeoTags),
    },
    { method: 'renderToStaticMarkup', arguments: $(resolvedSeoTags), result: $(tagsMarkup) },
    {
      context,
      panelOverrides: { editorPanelLegacyData, editorPanelData, localizedEditorPanelData },
      patterns: { defaultStaticPatternSchema, defaultItemTypePatternSchema, userPatternSchema },
    },
  ]
})

export const debugSteps = effect(recordSteps, $ => $(isDebugging) && [$(steps)])
function recordSteps(this: ViewerSite, entries: readonly object[]): void {
  pushToDebug(this, entries)
}
