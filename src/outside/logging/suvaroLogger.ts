// Reports the interactions of external packages that visitors wait for. They go to the operations logger, and are
// listed in the next error report. Either of the two can be missing.
import { setHost } from '../../features/reports/biLogger'
import { create, type SuvaroAppLogger } from '../../features/reports/logger/operations'
import { performanceMetrics } from './beats'

/**
 * The names can't be derived from their keys: `DESIGN_DUPLICATED_IDS` stands for
 * 'design-duplicate-ids-fixer'. `INTERACTIONS` spreads this table next to `ALL`, so a key added
 * here is offered to packages as well.
 */
const fixers = {
  BADLY_DUPLICATED_PAGES: 'badly-duplicated-pages-fixer',
  FIVE_GRID_LINE_FULL_WIDTH: 'five-grid-line-full-width-fixer',
  TOBRIL_GROUP: 'tobril-group-fixer',
  BROKEN_ANCHORS: 'broken-anchors-fixer',
  DESIGN_DUPLICATED_IDS: 'design-duplicate-ids-fixer',
  ORPHAN_SLIDER: 'orphan-slider-fixer',
  EMPTY_MOBILE_STRIP_COLUMN_CONTAINER: 'empty-mobile-strip-column-container-fixer',
  SITE_MEMBERS: 'site-members-fixer',
  TEXT_COMPONENET: 'text-component-fixer',
  VECTOR_IMAGE: 'vector-image-fixer',
  VISUAL_FOCUS: 'visual-focus-fixer',
  MOBILE_ANIMATION: 'mobile-animation-fixer',
  STYLES: 'styles-fixer',
  DUPLICATE_ITEMS_REF_IN_MENU: 'duplicate-items-refs-in-menu-fixer',
  SOAP_ORDER: 'soap-order-fixer',
  MESH_LAYOUT_READY_SITE: 'mesh-layout-ready-site-fixer',
  ROUTERS: 'routers-fixer',
  SOSP: 'sosp-fixer',
  COMPONENT_SKIN: 'component-skin-fixer',
  MENU_CONTAINER: 'menu-container-fixer',
  ADD_MISSING_PAGE_STYLE: 'add-missing-page-style-fixer',
}

/**
 * The start and the end of an interaction are matched by name, so both calls need the same text
 * from here. The name of `AUTOSAVE` is taken from the beats' metrics, which keeps the two equal.
 */
const INTERACTIONS = {
  SAVE_BEFORE_PUBLISH: 'save-before-publish',
  SAVE_BEFORE_PUBLISH_RC: 'save-before-publish-rc',
  AUTOSAVE: performanceMetrics.AUTOSAVE,
  SAVE: { FIRST_PRESAVE_OPERATIONS: 'first-save-presave-operations', PRESAVE_OPERATIONS: 'save-presave-operations' },
  USER_FILE_UPLOAD: { START: 'user-file-upload-start', END: 'user-file-upload-end' },
  NAVIGATE_TO_PAGE: 'navigate_to_page',
  DATA_FIXED_PAGE_REQUEST: 'data-fixed-page-request',
  PAGE: { INITIALIZE: 'document-services-initialize-pages' },
  DOCUMENT_SERVICES_INITIALIZATION: 'document-services-initialization',
  DOCUMENT_SERVICES_DATA_FIXER: 'document-services-data-fixer',
  DOCUMENT_SERVICES_DATA_FIXERS: { ALL: 'all-document-services-data-fixers', ...fixers },
  REGISTER_COMPONENT_TYPE: 'register-component-type',
  APP_MARKET_SERVICE: { CALL_SERVER: 'app-market-call-server' },
  MEMBERS: { SOCIAL_APP_LOGIN: 'members-social-app-login' },
  MESH_LAYOUT_READY_DATA_FIXER: 'mesh-layout-ready-data-fixer',
  COMPONENT_SKIN_DATA_FIXER: 'component-skin-data-fixer',
  CALCULATE_SITE_META_DATA_RENDER_HINTS: 'calculate-site-meta-data-render-hints',
  MESH_SITE_MIGRATION: 'mesh-site-migration',
}

interface OlderClient {
  captureBreadcrumb?(breadcrumb: { category?: string; message: string; additionalData?: unknown }): void
  captureException?(error: unknown, options?: object): void
}

/**
 * Both belong to the module, so its users share one client and one operations logger. Until `init`
 * or `create` has run, the methods below that use them do nothing.
 */
let client: OlderClient | undefined
let operations: SuvaroAppLogger | null = null

/**
 * The category drops the ending of the event: 'started' gives "interaction start", and 'ended'
 * gives "interaction end". The message keeps the whole word, as in "interaction autosave ended".
 */
const step = (name: string, event: 'started' | 'ended'): void =>
  client?.captureBreadcrumb?.({
    category: `interaction ${event.replace(/ed$/, '')}`,
    message: `interaction ${name} ${event}`,
  })

export const suvaroLogger = {
  INTERACTIONS,
  // A call without `Raven` also forgets an earlier client. The operations logger is made either
  // way.
  init({ Raven }: { Raven?: OlderClient }): void {
    client = Raven
    suvaroLogger.create()
  },
  // Can be called without `init` by those who have no client for errors. It needs
  // `serviceTopology` on the window and throws without it. The `create` called inside is the
  // imported function, not this method, and its result replaces an earlier logger.
  create(): void {
    setHost(window.serviceTopology.biServerUrl)
    operations = create('dorvo')
  },
  // The step is noted even when there is no operations logger, because the two receivers are
  // independent of each other.
  interactionStarted(name: string): void {
    step(name, 'started')
    operations?.interactionStarted(name)
  },
  interactionEnded(name: string): void {
    step(name, 'ended')
    operations?.interactionEnded(name)
  },
  // Unlike the steps of interactions, these have no category.
  breadcrumb: (message: string, additionalData?: unknown): void =>
    client?.captureBreadcrumb?.({ message, additionalData }),
  captureError: (error: unknown, options?: object): void => client?.captureException?.(error, options),
  appLoaded: (): void => void operations?.appLoaded(),
}
