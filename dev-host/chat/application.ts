// The chat as the site's table of applications lists it.
import { settings } from '../../src/helpers/settings'
import type { ApplicationEntry } from '../../src/page/records'
import { applicationOrigin } from '../applications/table'
import { chatInstance } from './instance'

export const chatApplication = (origin: string, visitorId: string): ApplicationEntry => ({
  type: 'public',
  applicationId: 15,
  appDefinitionId: settings.chatApplication,
  appDefinitionName: 'Chat',
  instance: chatInstance(visitorId),
  instanceId: 'chat-1',
  appFields: null,
  permissions: { revoked: false },
  widgets: {
    chat: {
      widgetId: 'chat',
      widgetUrl: `${applicationOrigin(origin)}/chat-widget-server/renderChatWidget/index`,
      published: true,
      gluedOptions: { placement: 'BOTTOM_RIGHT', verticalMargin: 0, horizontalMargin: 0 },
    },
  },
})
