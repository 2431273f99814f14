// Opens the viewer inside the editor. The editor's adapter provides the site's documents, and gets access to the
// viewer.
import type { ExperimentReader } from '../../helpers/visitor/experiments'
import type { ModuleLoader } from '../../host-model'
import type { ViewerLogger } from '../../model-runtime'
import type { PageDocument, RendererModel } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { createQueryReader, flagsOf, isLocal } from './pageAddress'

export interface EditorModels {
  rendererModel?: RendererModel
  documentServicesModel?: object
  fetchPage?(pageId: string, viewMode: string): Promise<PageDocument>
  /** Must be called when the page is rendered. */
  createDocumentServices(viewer: FeskInstance): Promise<void>
}

interface EditorAdapter {
  initDocumentServicesDocument(
    nothing: undefined,
    logger: ViewerLogger,
    experiments: ExperimentReader,
  ): Promise<{
    modelsToApplyFromHost?: Pick<EditorModels, 'rendererModel' | 'documentServicesModel'>
    fetchPage: EditorModels['fetchPage']
    hostWithDM?: unknown
  }>
  createDocumentServices(options: Record<string, unknown>): Promise<void>
}
type EditorWindow = Window & { dmBase?: string; dsFeskBase?: string; documentServicesModel?: object }

/** Developers get its readable form, or their own from the local machine. */
function adapterAddress({ dmBase, dsFeskBase, location }: EditorWindow): string {
  const base = dmBase ?? dsFeskBase
  const query = createQueryReader(location)
  if (isLocal(query.getParameterByName('DmSource'))) return `${base}fesk-ds-adapter.js`
  return `${base}/fesk-ds-adapter/dist/fesk-ds-adapter${flagsOf(query).isDebug ? '' : '.min'}.js`
}

export async function openEditor(
  window: EditorWindow,
  loader: ModuleLoader,
  logger: ViewerLogger,
  experiments: ExperimentReader,
): Promise<EditorModels> {
  const adapter = (await loader.load(adapterAddress(window))) as EditorAdapter
  // The editor's own packages ask for it by this name.
  window.define!('fesk-ds-adapter-amd', () => adapter)
  const { modelsToApplyFromHost, fetchPage, hostWithDM } = await adapter.initDocumentServicesDocument(
    undefined,
    logger,
    experiments,
  )
  return {
    documentServicesModel: window.documentServicesModel,
    ...modelsToApplyFromHost,
    fetchPage,
    async createDocumentServices(viewer) {
      const { loadOutsidePackages } = await import('./outsideModules')
      const { coreUtils } = (await loadOutsidePackages(window)).packages
      const services = { hostWithDM, viewerManager: viewer, coreUtils, logger, experimentInst: experiments }
      await adapter.createDocumentServices(services)
    },
  }
}
