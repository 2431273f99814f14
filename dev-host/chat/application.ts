// The chat as the site's table of applications lists it.
import type { ApplicationEntry } from '../../src/page/records'
import type { Question } from '../answers'
import { applicationOrigin } from '../applications/table'
import { chatsOf } from './chats'
import { chatInstance } from './instance'
import { CHAT } from './neighbours/framePage'

interface Whom {
  memberId?: string | undefined
  /** What is kept for all visitors names none of them. */
  isForAll?: boolean
}

/** `undefined` for those who haven't come by "/with-chat". */
export function chatApplication(
  { origin, cookies, members }: Question,
  { memberId, isForAll }: Whom,
): ApplicationEntry | undefined {
  const visitorId = cookies['chat']
  if (!visitorId) return undefined
  const { isLeft, isTemplate } = chatsOf(members).settings
  const placement = isLeft ? 'BOTTOM_LEFT' : 'BOTTOM_RIGHT'
  return {
    type: 'public',
    applicationId: 15,
    appDefinitionId: CHAT,
    appDefinitionName: 'Chat',
    instance: chatInstance(isForAll ? 'anybody' : visitorId, memberId, isTemplate),
    instanceId: 'chat-1',
    appFields: null,
    permissions: { revoked: false },
    widgets: {
      chat: {
        widgetId: 'chat',
        widgetUrl: `${applicationOrigin(origin)}/chat-widget-server/renderChatWidget/index`,
        published: true,
        gluedOptions: { placement, verticalMargin: 0, horizontalMargin: 0 },
      },
    },
  }
}
