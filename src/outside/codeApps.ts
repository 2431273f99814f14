// Completes the application table of sites whose owners write their own code. Such code needs further apps next to it.
import { mapValues } from 'es-toolkit'
import { joinURL } from '../helpers/addresses/address'
import { siteExtension } from '../helpers/addresses/platformApps'
import { isOpenExperiment } from '../helpers/addresses/site'
import type { ApplicationEntry, ClientSpecMap, RendererModel, ServiceTopology } from '../page/records'

type CodeSite = Pick<RendererModel, 'quvCodeModel'> & Partial<Pick<RendererModel, 'runningExperiments'>>
export const hasQuvCode = ({ quvCodeModel }: CodeSite): boolean => Boolean(quvCodeModel?.appData?.codeAppId)

interface Options {
  serviceTopology: Pick<ServiceTopology, 'scriptsDomainUrl' | 'scriptsLocationMap'>
  rendererModel: CodeSite
  dataBindingVersion?: string
}

/** Whether site code runs as a platform app. Its entry then needs the address of its script. */
export const isCodeMoved = (rendererModel: CodeSite): boolean =>
  isOpenExperiment({ rendererModel: rendererModel as RendererModel }, 'sv_moveQuvCodeToViewerApp')

/** Adds the apps that site code needs and the server doesn't list. Existing entries keep their values. */
export function addSiteExtensionsApps(applications: ClientSpecMap, options: Options): ClientSpecMap {
  const extension = siteExtension(applications)
  if (!extension || !hasQuvCode(options.rendererModel)) return applications
  const codeApp = isCodeMoved(options.rendererModel) ? withScript(extension, options) : extension
  const table = mapValues(applications, app => (app === extension ? codeApp : app))
  const hasDataBinding = Object.values(table).some(
    app => 'appDefinitionId' in app && app.appDefinitionId === 'dataBinding',
  )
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

/** The app that connects components to the site's database. It uses the signed `instance` of the site's code. */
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
