// The services of the chat: start, settings, uploads, presence and visits.
import { newId } from '../../helpers/newId'
import { settings } from '../../helpers/settings'
import type { ChatInitResult } from '../start/page'
import type { Http } from './http'

const CHAT = '/_api/crm-inbox-server/chat'
const LEAD_FORM = '/_api/auto-messages-server/v1/lcf'
/**
 * `imagePreview` is the only path here outside `/_api/`. `createHttp` adds the widget's own
 * headers, the language among them, just for paths that begin so, and a request to the preview
 * would go without them.
 */
export const chatApiPaths = {
  init: `${CHAT}/init`,
  editorVisibility: `${CHAT}/settings/editor`,
  uploadToken: `${CHAT}/uploadToken`,
  imagePreview: '/chat-widget-server/renderChatWidget/imagePreview',
  submissions: `${LEAD_FORM}/submissions`,
  firstExpand: `${LEAD_FORM}/firstExpand`,
  status: '/_api/availability-hours-server/v1/chat/status',
  paymentSummary: '/_api/chat-payments/api/get-payment-summary',
  userPresence: '/_api/chat-presence-server/v1/presence/user-presence',
  reportEvent: '/_api/action-triggers-server/v1/report-event',
} as const

/**
 * What `uploadFileToMedia` needs to begin. `folderId` decides there how the file is described:
 * with it, by name and kind in the query and the folder in the form; without it, by the kind in
 * the form alone.
 */
export interface UploadToken {
  token: string
  url: string
  folderId?: string
}
/** Sent again after a merge of visitors. */
export interface ReconnectData {
  refresh: true
  oldVisitorInstanceId: string
  prevChatToken: string
}

export type ChatServer = ReturnType<typeof createChatServer>

/**
 * The instance is built into `headers` once, so a server made before the instance changed goes on
 * sending the old one: make a new server then. `initPath` changes the address of `init` and of
 * nothing else.
 */
export function createChatServer(http: Http, instance: string, initPath: string = chatApiPaths.init) {
  const headers = { 'X-Quv-Chat-Instance': instance, Authorization: instance }
  // Without a body the option is left out entirely, so `http` sends neither content nor a JSON
  // content type.
  const post = (path: string, body?: object) => http('POST', path, { headers, ...(body && { body }) })
  const get = (path: string, query = {}) => http('GET', path, { headers, query })
  return {
    // A POST whose data travel in the query, not in a body. The type of the answer is asserted
    // here and not checked at run time.
    init: (query: object) => http('POST', initPath, { headers, query: { ...query } }) as Promise<ChatInitResult>,
    setEditorVisibility: (editorVisibility: boolean) =>
      http('PUT', chatApiPaths.editorVisibility, { headers, body: { editorVisibility } }),
    getUploadToken: () => get(chatApiPaths.uploadToken) as Promise<UploadToken>,
    getChatStatus: () => get(chatApiPaths.status),
    getPaymentSummary: (orderId: string) => get(chatApiPaths.paymentSummary, { orderId }),
    reportFirstExpand: (allowInput: boolean) => post(chatApiPaths.firstExpand, { allowInput }),
    /** The form with which a visitor says who he is. */
    submitForm: (fields: object) => post(chatApiPaths.submissions, fields),
    setPresence: (userPresence: object, token: string, context: object) =>
      post(chatApiPaths.userPresence, { userPresence, token, context }),
    // `eventUniqueId` is new for every call, even for the same page and visitor. The time is that
    // of the browser's clock, in UTC.
    reportVisitorOnPageEvent: (pageId: string, visitorId: string, pageName: string) =>
      post(chatApiPaths.reportEvent, {
        eventIdentifier: {
          eventUniqueId: newId(),
          eventType: 'chatVisitor/visitOnPage',
          sourceUniqueId: settings.chatApplication,
        },
        eventUTCTime: new Date().toISOString(),
        detailedEventPayload: {
          pageId: { value: pageId },
          visitorId: { value: visitorId },
          pageName: { value: pageName },
        },
        idempotencyKey: visitorId,
      }),
  }
}
