// A frame of an application: what the model knows of it, and how others see its component.
import type { ApplicationEvent } from '../../frames/protocol'
import { type Read, value } from '../../model-runtime'
import type { ApplicationEntry, AppWidgetEntry, DataItem, NavigationInfo } from '../../page/records'
import { isMobileDevice } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { input, isMobileView } from '../../view-model/input/inputModel'
import { appOfItem, widgetOf } from '../../view-model/site/applications'
import { isDisplayedPage } from '../../view-model/site/pages'
import { isResponsive } from '../../view-model/site/site'
import { compData, compRootId } from '../../view-model/structure/component'
import { aspectCompProps } from '../../view-model/structure/structure'
import type { SectionPlace } from './sections'

export interface FrameFacts {
  readonly id: string
  readonly item: DataItem | null
  readonly application: ApplicationEntry | undefined
  readonly widget: AppWidgetEntry | undefined
  /** The page that holds it, or "masterPage". Windows and workers are on no page. */
  readonly pageId: string | null
}

/** The component around a frame. */
export interface FrameComponent {
  getIframe(): HTMLIFrameElement | undefined
  sendPostMessage(event: ApplicationEvent): void
  /** The application is there, so nothing covers its frame any more. */
  setAppIsAlive(): void
  /** Sides that are left out stay as they are. For null, the designed size counts again. */
  resizeWindow(size: WantedSize): void
  /**
   * Keeps what the application has asked for, under a key. `end` is called when the application no longer wants it, asks
   * for it again, or has left.
   */
  startListen(key: string, end: () => void): void
  stopListen(key: string): void
  isCompListensTo(key: string): boolean
  /**
   * While the application waits for the visitor's answer, its frame doesn't load anew for the member that he becomes. It
   * can ask who he is now, and hears of it.
   */
  stayFor?(answer: Promise<unknown>): void
  /** For an application's own page: the application is at this place already. */
  keepAt?(place: SectionPlace): void
  /** For windows over the page. */
  hide?(said: { message?: unknown }): void
  /** On phones, with the page that is below. */
  setFullScreen?(isFull: boolean, page?: NavigationInfo): void
  // Galleries of applications answer these.
  processImageZoom?(said: object): void
  processItemClicked?(said: object): void
  processItemChanged?(said: object): void
  setComponentInIframeReady?(): void
}
export interface WantedSize {
  width?: number | string | null
  height?: number | string | null
  /** Whether the frame lies over what is below it, which then keeps its place. */
  ignoreAnchors?: boolean
}

/** The frame that a message came from. */
export interface Frame extends FrameFacts {
  readonly component: FrameComponent
}

/** The hidden frame of an application. */
export const isWorker = (id: string): boolean => id.startsWith('tpaWorker_')

export function factsOf(id: string, $: Read): FrameFacts {
  // Windows and workers are in no page document, so they bring their data as a prop.
  const item = ($(aspectCompProps, id)?.['compData'] as DataItem | undefined) ?? compData(id, $)
  const application = appOfItem($, item)
  return { id, item, application, widget: widgetOf(application, item), pageId: compRootId(id, $) }
}

/** Frames of a page that was left stay alive. Windows and workers are on no page, and so always count. */
export const isSeen = ($: Read, { pageId }: FrameFacts): boolean => pageId === null || isDisplayedPage($, pageId)

const formFactor = input('formFactor')
/** Whether applications show what they have for phones. Responsive sites have no view of their own for those. */
export const isOnPhone = value($ => {
  if (!$(isResponsive)) return $(isMobileView)
  return $(isOpen, 'se_full_screen_by_form_factor_on_bramlo') ? $(formFactor) === 'mobile' : $(isMobileDevice)
})
export const frameOf = (id: string, component: FrameComponent, $: Read): Frame => ({ ...factsOf(id, $), component })

/** What the visitor sees of the component. Widgets in the page have no frame. */
export const elementOf = ({ id, component }: Frame): HTMLElement | null =>
  component.getIframe() ?? document.getElementById(id)
