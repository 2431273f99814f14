// The application table for sites with code of their own: the programs that run beside it.
import { mapValues } from 'es-toolkit'
import { joinURL } from '../helpers/addresses/address'
import { siteExtension } from '../helpers/addresses/platformApps'
import type { ApplicationEntry, ClientSpecMap, RendererModel, ServiceTopology } from '../page/records'

type CodeSite = Pick<RendererModel, 'quvCodeModel'>
export const hasQuvCode = ({ quvCodeModel }: CodeSite): boolean => Boolean(quvCodeModel?.appData?.codeAppId)

interface Options {
  serviceTopology: Pick<ServiceTopology, 'scriptsDomainUrl' | 'scriptsLocationMap'>
  rendererModel: CodeSite
  /** Site code is a program like others: its entry names its script. */
  isCodeMoved?: boolean
  dataBindingVersion?: string
}

/** The table with the programs that the server does not list. Given entries stay as they are. */
export function addSiteExtensionsApps(applications: ClientSpecMap, options: Options): ClientSpecMap {
  const extension = siteExtension(applications)
  if (!extension || !hasQuvCode(options.rendererModel)) return applications
  const codeApp = options.isCodeMoved ? withScript(extension, options) : extension
  const table = mapValues(applications, app => (app === extension ? codeApp : app))
  const hasDataBinding = Object.values(table).some(app => 'appDefinitionId' in app && app.appDefinitionId === 'dataBinding')
  const dataBinding = hasDataBinding ? undefined : dataBindingApp(extension, options)
  return dataBinding ? { ...table, fakeApplicationId: dataBinding } : table
}

function withScript(extension: ApplicationEntry, { serviceTopology }: Options): ApplicationEntry {
  const base = serviceTopology.scriptsLocationMap['quv-code-viewer-app']
  const platform = extension.appFields?.platform
  if (!base || platform?.viewerScriptUrl) return extension
  const viewerScriptUrl = `${base}/app.js`
  return { ...extension, appFields: { ...extension.appFields, platform: { ...platform, viewerScriptUrl } } }
}

/** It acts for the site's own code, and carries its signature. */
function dataBindingApp({ instance, instanceId }: ApplicationEntry, options: Options): ApplicationEntry | undefined {
  const { scriptsDomainUrl, scriptsLocationMap } = options.serviceTopology
  const name = 'data-binding-viewer-app'
  const version = options.dataBindingVersion
  const base = version ? joinURL(scriptsDomainUrl, 'services', name, version) : scriptsLocationMap[name]
  if (!base) return undefined
  const app = {
    appDefinitionId: 'dataBinding',
    applicationId: 'fakeApplicationId',
    type: 'Application',
    instance,
    instanceId,
    appFields: {
      platform: { viewerScriptUrl: joinURL(base, 'app.js'), viewerVerboseScriptUrl: joinURL(base, 'app.verbose.js') },
    },
  }
  return app as unknown as ApplicationEntry
}
