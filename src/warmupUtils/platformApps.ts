// The application table for sites with code of their own: the programs that run beside it.
import { joinURL } from '../coreUtils/address'
import type { ApplicationEntry, ClientSpecMap, RendererModel, ServiceTopology } from '../page/records'

export const hasQuvCode = ({ quvCodeModel }: Pick<RendererModel, 'quvCodeModel'>): boolean => Boolean(quvCodeModel?.appData?.codeAppId)

/** The first site-extension application, unless it is revoked. */
export function siteExtension(applications: ClientSpecMap): ApplicationEntry | undefined {
  const found = Object.values(applications).find(app => app.type === 'siteextension') as ApplicationEntry | undefined
  return found?.permissions?.revoked ? undefined : found
}

interface Options {
  serviceTopology: Pick<ServiceTopology, 'scriptsDomainUrl' | 'scriptsLocationMap'>
  rendererModel: Pick<RendererModel, 'quvCodeModel'>
  /** Site code is a program like others: its entry names its script. */
  isCodeMoved?: boolean
  dataBindingVersion?: string
}

/** The table with the data-binding program, which the server does not list. Given entries stay as they are. */
export function addSiteExtensionsApps(applications: ClientSpecMap, { serviceTopology, rendererModel, isCodeMoved, dataBindingVersion }: Options): ClientSpecMap {
  const extension = siteExtension(applications)
  if (!extension || !hasQuvCode(rendererModel)) return applications
  const { scriptsDomainUrl, scriptsLocationMap } = serviceTopology
  const result = { ...applications }
  const platform = extension.appFields?.platform
  const codeBase = scriptsLocationMap['quv-code-viewer-app']
  if (isCodeMoved && !platform?.viewerScriptUrl && codeBase) {
    const appFields = { ...extension.appFields, platform: { ...platform, viewerScriptUrl: `${codeBase}/app.js` } }
    result[extension.applicationId] = { ...extension, appFields }
  }
  if (Object.values(applications).some(app => 'appDefinitionId' in app && app.appDefinitionId === 'dataBinding')) return result
  const base = dataBindingVersion
    ? joinURL(scriptsDomainUrl, 'services', 'data-binding-viewer-app', dataBindingVersion)
    : scriptsLocationMap['data-binding-viewer-app']
  const fake = {
    appDefinitionId: 'dataBinding',
    applicationId: 'fakeApplicationId',
    type: 'Application',
    instance: extension.instance,
    instanceId: extension.instanceId,
    appFields: { platform: { viewerScriptUrl: joinURL(base ?? '', 'app.js'), viewerVerboseScriptUrl: joinURL(base ?? '', 'app.verbose.js') } },
  }
  return { ...result, fakeApplicationId: fake as unknown as ApplicationEntry }
}
