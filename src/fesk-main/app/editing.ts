// Opens the viewer inside the editor. The editor's adapter provides the site's documents, and gets access to the
// viewer.
import type { ExperimentReader } from '../../helpers/visitor/experiments'
import type { ModuleLoader } from '../../host-model'
import type { ViewerLogger } from '../../model-runtime'
import type { PageDocument, RendererModel } from '../../page/records'
import type { FeskInstance } from '../../view-model'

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

export async function openEditor(
  window: EditorWindow,
  loader: ModuleLoader,
  logger: ViewerLogger,
  experiments: ExperimentReader,
): Promise<EditorModels> {
  const base = window.dmBase ?? window.dsFeskBase
  const adapter = (await loader.load(`${base}/fesk-ds-adapter/dist/fesk-ds-adapter.min.js`)) as EditorAdapter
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
      const { coreUtils } = await loadOutsidePackages(window)
      const services = { hostWithDM, viewerManager: viewer, coreUtils, logger, experimentInst: experiments }
      await adapter.createDocumentServices(services)
    },
  }
}
