// Finds out which frame a message comes from, and whether it may send it.
import { fromFrame } from '../../frames/door'
import { fromApplications, type Row } from '../../frames/protocol'
import { own } from '../../helpers/records'
import type { NavigationInfo } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import { rendererModel, serviceTopology, type ViewerSite } from '../../view-model/input/inputModel'
import { type Frame, type FrameComponent, frameOf, isSeen, isWorker } from './frame'
import { frameOrNone } from './noFrame'

/** What handlers know of the sender. */
export interface Sender {
  readonly site: ViewerSite
  readonly frame: Frame
  /** What its ways to other pages have in common. Those of site code may take the place of their page in the history. */
  readonly way?: NavigationInfo
}
type Message = Pick<MessageEvent, 'source' | 'origin'>

/** In the editor, the editor answers these. */
const ofEditor = ['smCurrentMember', 'refreshCurrentMember', 'getValue', 'getValues', 'revalidateSession']

/** Whether a window belongs to this page: itself, the page around it, or one of its frames. */
function isNear(source: MessageEventSource | null, page: Window): boolean {
  const window = source as Window | null
  return window !== null && (window === page || window === page.parent || window.parent === page)
}

/** The hosting service's domain, or one below it. */
const isInDomain = (origin: string, domain: string): boolean =>
  domain !== '' && ['.', '/'].some(sign => origin.toLowerCase().endsWith(sign + domain.toLowerCase()))

/** In the editor's preview, the page around this one may speak for a component. */
function isFromEditor({ $read }: ViewerSite, { source, origin }: Message, page: Window): boolean {
  return (
    Boolean($read(rendererModel).previewMode) &&
    source === page.parent &&
    isInDomain(origin, $read(serviceTopology).baseDomain ?? '')
  )
}

/** `undefined` while the component isn't there yet, `null` if it may never send this. */
export function senderOf(
  site: ViewerSite,
  event: Message,
  { compId = '', originFrame }: { compId?: string; originFrame?: string },
  type: string,
): Sender | null | undefined {
  const page = site.$read(windowObject)
  if (!page || !isNear(event.source, page) || (site.$model.isDS && ofEditor.includes(type))) return null
  const component = own(site.$model.ComponentsRenderAspect.compRefs, compId) as FrameComponent | undefined
  if (!component) return undefined
  const isOwn =
    originFrame === 'editor' && site.$read(rendererModel).previewMode
      ? isFromEditor(site, event, page)
      : // Site code speaks for widgets without a frame. Its messages come from the page itself.
        (event.source === page && event.origin === page.location.origin) || fromFrame(event, component.getIframe?.())
  if (!isOwn) return undefined

  const frame = frameOf(compId, frameOrNone(component), site.$read)
  const row = own<Row>(fromApplications.calls, type)
  if ((isWorker(compId) && !row?.alsoFromWorkers) || (row?.onlyFromOurs && !frame.application?.isQuvTPA)) return null
  // Frames of pages that were left stay alive, but must not move the visitor: not now, and not when he comes back.
  if (type === 'appStateChanged' && !isSeen(site.$read, frame)) return null
  return { site, frame }
}
