// The addresses of the chat.
import type { Answer, Question } from './answers'
import { chatFrame, chatSite, ownerPage, picturePage } from './chat/pages'
import { chatServices } from './chat/service'
import { sampleScript } from './skins/route'

type Route = [address: RegExp, answer: (question: Question, rest: string) => Answer | Promise<Answer>]

/**
 * Most patterns here are anchored at both ends, so "/chat" doesn't also catch "/chat.js" or
 * "/chat-picture.js". Dots are escaped for the same reason. The chat's services come first in the
 * list.
 */
export const chatRoutes: Route[] = [
  ...chatServices,
  [/^\/chat$/, ownerPage],
  [/^\/chat\.js$/, sampleScript('chat/owner/main.tsx')],
  [/^\/chat-picture\.js$/, sampleScript('chat/picture.tsx')],
  [/^\/with-chat$/, chatSite],
  [/^\/chat-widget-server\/renderChatWidget\/index$/, chatFrame],
  [/^\/chat-widget-server\/renderChatWidget\/imagePreview$/, picturePage],
]
