// Lets developers try their own scripts on a live site by naming them in the page's address. The code is loaded only
// then.
import { pickBy } from 'es-toolkit'
import { scriptOverrides } from '../../helpers/addresses/scriptOverrides'
import { isTrustedScript } from '../../helpers/addresses/trustedScript'
import { own, parseJson } from '../../helpers/records'
import type { ClientSpecMap, ServiceTopology } from '../../page/records'
import { entriesOf } from './applications'
import type { QueryReader } from './pageAddress'

export function overrideClientSpecMapScriptsFromQuery(
  query: QueryReader,
  { staticServerUrl }: ServiceTopology,
  applications: ClientSpecMap,
): void {
  const warn = (message: string): void => console.warn(message)
  const overrides = (name: string) => scriptOverrides(query.getParameterByName(name), [staticServerUrl], warn)
  const viewerScripts = overrides('viewerPlatformOverrides')
  const controllers = overrides('controllersUrlOverride')
  const widgets = overrides('widgetsUrlOverride')
  const baseUrls = baseUrlOverrides(query.getParameterByName('overridePlatformBaseUrls'), staticServerUrl)
  for (const { appDefinitionId, appFields, widgets: ownWidgets = {} } of entriesOf(applications)) {
    const platform = appFields?.platform
    const script = own(viewerScripts, appDefinitionId)
    if (platform?.viewerScriptUrl && script) platform.viewerScriptUrl = script
    if (platform?.baseUrls) Object.assign(platform.baseUrls, own(baseUrls, appDefinitionId))
    for (const [id, { componentFields }] of Object.entries(ownWidgets)) {
      const [controllerUrl, componentUrl] = [own(controllers, id), own(widgets, id)]
      if (componentFields)
        Object.assign(componentFields, controllerUrl && { controllerUrl }, componentUrl && { componentUrl })
    }
  }
}

/** Parses `id={"name":"address"}`. Several entries are separated by commas. */
function baseUrlOverrides(text: string, base: string): Record<string, Record<string, string>> {
  const isTrusted = (address: unknown): boolean => typeof address === 'string' && isTrustedScript(address, [base])
  const pairs = [...text.matchAll(/([^=,{}]+)=(\{[^}]*\})/g)]
  const entries = pairs.map(([, id, json]) => [
    id!.trim(),
    pickBy((parseJson(json) ?? {}) as Record<string, string>, isTrusted),
  ])
  return Object.fromEntries(entries)
}
