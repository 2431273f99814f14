// The pages of the chat: that of its frame, that of its owner, and the window for a picture.
import { randomUUID } from 'node:crypto'
import { safeAddress } from '../../src/helpers/addresses/safeAddress'
import { getRgbA, readable } from '../../src/site-widget/look/colors'
import { getFileSize } from '../../src/site-widget/server/media'
import type { ChatPage } from '../../src/site-widget/start/page'
import { languageOf } from '../../src/site-widget/texts/languages'
import type { Answer, Question } from '../answers'
import { chatsOf } from './chats'
import { visitorOf } from './instance'
import { globals as usual } from './neighbours/framePage'
import { startFor, startForOwner } from './service'

/**
 * Part of the address of the frame's scripts, so another number here means other addresses for
 * them and misses what browsers have cached.
 */
const VERSION = '1.0.0'
const COOKIE = 'chat'

/**
 * The ampersand has to go first. Later, it would also change the entities that the other two steps
 * put in: `<` would end as `&amp;lt;`. The result is for text and for attributes in double quotes.
 */
const escaped = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('"', '&quot;')
/**
 * Undefined values are left out, since `JSON.stringify` gives no text for them and `replaceAll`
 * would throw. `{ a: 1, b: undefined }` becomes `var a=1`, and `b` isn't declared at all. A `<` is
 * written as its JSON escape, so a value with `</script>` in it can't end the script early, and
 * the script still reads the same character.
 */
const globals = (values: object): string =>
  `<script>${Object.entries(values)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `var ${name}=${JSON.stringify(value).replaceAll('<', '\\u003c')}`)
    .join(';')}</script>`

/** The site with its chat. A cookie remembers it for all pages. */
export const chatSite = ({ cookies, query }: Question): Answer => {
  // A visitor who has the cookie keeps his id, and with it his conversation. Others get a new
  // random one.
  const visitorId = cookies[COOKIE] ?? randomUUID()
  // Only pages of this site.
  const to = /^\/(?!\/)/.exec(query['to'] ?? '') ? query['to']! : '/'
  // The cookie is set on each visit here, also when it was there before, so its 31536000 seconds
  // (365 days) begin anew.
  return { status: 302, headers: { location: to, 'set-cookie': `${COOKIE}=${visitorId}; Path=/; Max-Age=31536000` } }
}

/** Tells those who watch over the service that a chat has begun to load. */
const loadStart = (origin: string): string =>
  `suvaroLogger.setHost('${escaped(origin)}/bi');suvaroLogger.reportAppLoadStarted('chat-widget')`

/**
 * The visitor is taken from `instance` in the query, not from the cookie that `chatSite` sets.
 * What the chat has to know before it starts goes into the page as global variables, so the plain
 * script with them must stay above the scripts that read them.
 */
export function chatFrame(question: Question): Answer {
  const { query, origin, members } = question
  const chats = chatsOf(members)
  const visitorId = visitorOf(query['instance'])
  const { name, email } = chats.roomOfVisitor(visitorId)
  const { isRound, isLeft, isForPots, opensOnMessage, wantsAddress, isTemplate } = chats.settings
  const statics = `${origin}/services/chat-widget/${VERSION}/`
  // Keys below replace those of `usual` as a whole. That is why `__SETTINGS__` and `__SITE_JSON__`
  // spread their usual values again: without that, their other fields would be lost. For a
  // template, `__CHAT_INIT_RESULT__` is undefined, so `globals` leaves it out and no tokens are
  // made.
  const values: ChatPage = {
    ...usual,
    __STATICS_BASE_URL__: statics,
    __EXPERIMENTS__: { 'specs.chat.LeanWidget': 'true', 'specs.chat.MobileResponsiveNotifications': 'true' },
    __SETTINGS__: { ...usual.__SETTINGS__, chatOnboarded: !isTemplate },
    __CHAT_INIT_RESULT__: isTemplate ? undefined : startFor(question, visitorId),
    __IS_LCF_MANDATORY__: { isContact: Boolean(email && name), isMandatory: wantsAddress },
    __SITE_JSON__: {
      ...usual.__SITE_JSON__,
      pages: {
        masterPage: {
          widgetComponents: {
            chat: {
              style: { colors: { primaryColor: { value: '#A9532F' }, textColor: { value: '#243940' } } },
              data: {
                layout: { collapsedAsRounded: isRound, position: isLeft ? '2' : '1' },
                behaviour: {
                  onNewMessage: opensOnMessage ? 'expand' : 'showNotification',
                  pagesWithChat: [isForPots ? 'pots' : '*'],
                },
                design: {
                  selectedBackgroundPattern: 'squiggles',
                  selectedImageOption: '3',
                  customImg: [{ relativeUri: 'logo.png' }],
                },
              },
            },
          },
        },
      },
    },
    __IDENTITY_URL__: origin,
    __ERROR_REPORTS_URL__: `${origin.replace('//', '//key@')}/errors/2`,
    __BI_URL__: `${origin}/bi`,
    __PUBLIC_FILES_URL__: `${origin}/chat-files/`,
    __PRIVATE_FILES_URL__: `${origin}/chat-files/`,
  }
  const lang = languageOf(query['lang'] ?? '')
  // English gets no link here. For other languages the link fetches the file of texts early, while
  // the page is still being read.
  const texts = lang === 'en' ? '' : `<link rel="modulepreload" crossorigin href="${statics}chat/messages_${lang}.js">`
  // The address of this page bears the visitor's `instance`. The header keeps browsers from
  // sending that address along with the requests that the page makes.
  return {
    type: 'text/html',
    headers: { 'referrer-policy': 'no-referrer' },
    body: `<!doctype html>
<html dir="ltr">
<head>
<meta charset="utf-8">
<title>Chat</title>
<meta name="viewport" content="width=device-width, height=device-height, initial-scale=1">
<script>var startLoadTime=Date.now()</script>
${globals(values)}
<script async src="${statics}chat/operations.js" onload="${loadStart(origin)}"></script>
${texts}
<script type="module" crossorigin src="${escaped(statics)}chat/chat.js"></script>
<style>body{margin:0;overflow:hidden;background:none}</style>
</head>
<body><div id="root"></div></body>
</html>
`,
  }
}

/**
 * The page gets its tokens, paths and settings as globals, so it can connect without asking first.
 * A module script runs only after the document is parsed, so it finds them, and `#root`, in place.
 */
export const ownerPage = (question: Question): Answer => ({
  type: 'text/html',
  body: `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<title>Chats</title>
<meta name="viewport" content="width=device-width, initial-scale=1">
<link rel="icon" href="data:,">
${globals({ chatStart: startForOwner(question), chatSettings: chatsOf(question.members).settings })}
<script type="module" src="/chat.js"></script>
</head>
<body><div id="root"></div></body>
</html>
`,
})

export function picturePage({ query }: Question): Answer {
  // Where `safeAddress` gives no address, the picture and the link get an empty one.
  const url = escaped(safeAddress(query['url'], ['http:', 'https:']) ?? '')
  const name = escaped(query['fileName'] ?? '')
  // Without a size in the query this is NaN. `NaN > 0` is false, as it is for 0 and for negative
  // numbers, so the link then shows no size.
  const size = Number(query['fileSize'])
  // `||` rather than `??`, so that an empty string gives white too. The styles below need a real
  // color, both for the background and for `readable`.
  const color = getRgbA(query['buttonColor']) || '#ffffff'
  // The button starts out hidden and waits for the script to show it. `all:unset` also undoes the
  // browser's own rule for `hidden`, so `button[hidden]{display:none}` is needed to keep it out of
  // sight until then.
  return {
    type: 'text/html',
    body: `<!doctype html>
<html lang="en">
<title>${name}</title>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>
body{box-sizing:border-box;margin:0;height:100vh;padding:56px 16px 16px;display:flex;flex-direction:column;gap:16px;
  align-items:center;justify-content:center;background:#14181c;font:15px system-ui,sans-serif}
img{min-height:0;max-width:100%;object-fit:contain;border-radius:6px}
a{flex:none;max-width:100%;box-sizing:border-box;padding:10px 18px;border-radius:20px;overflow:hidden;
  text-overflow:ellipsis;white-space:nowrap;text-decoration:none;background:${color};color:${readable('#ffffff', color)}}
button{all:unset;position:fixed;top:8px;right:8px;width:40px;height:40px;border-radius:50%;text-align:center;
  font-size:28px;line-height:38px;color:#fff;cursor:pointer}
button[hidden]{display:none}
button:hover{background:rgba(255,255,255,.15)}
button:focus-visible,a:focus-visible{outline:2px solid #fff;outline-offset:2px}
</style>
<button type="button" aria-label="Close" hidden>×</button>
<img src="${url}" alt="${name}">
<a href="${url}" download="${name}">${name || 'Download'}${size > 0 ? ` · ${getFileSize(size)}` : ''}</a>
<script type="module" src="/chat-picture.js"></script>
`,
  }
}
