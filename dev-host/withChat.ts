// The addresses of the chat, and the site's pages with it.
import type { Answer, Question } from './answers'
import { chatFrame, chatSite, ownerPage, picturePage, plainFrame } from './chat/pages'
import { chatServices } from './chat/service'
import { sampleScript } from './skins/route'

type Route = [address: RegExp, answer: (question: Question, rest: string) => Answer | Promise<Answer>]

export const chatRoutes: Route[] = [
  ...chatServices,
  [/^\/chat$/, ownerPage],
  [/^\/chat\.js$/, sampleScript('chat/owner/main.tsx')],
  [/^\/with-chat$/, chatSite],
  [/^\/chat-on-page\.js$/, sampleScript('chat/plainFrame.ts')],
  [/^\/chat-widget-server\/renderChatWidget\/index$/, chatFrame],
  [/^\/chat-widget-server\/renderChatWidget\/imagePreview$/, picturePage],
]

/** Adds the chat to a page for those who have come by "/with-chat". */
export const withChat = (question: Question, answer: Answer): Answer =>
  answer.type === 'text/html' ? { ...answer, body: answer.body + plainFrame(question) } : answer
