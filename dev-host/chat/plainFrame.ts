// Puts the chat into a corner of the site, and answers its messages. The viewer does both for applications that are in
// the site's table.
import { answerCalls } from '../../src/frames/calls'
import { fromFrame, listen, tell, tellFrame } from '../../src/frames/door'
import { fromApplications } from '../../src/frames/protocol'
import { setUrlParams } from '../../src/helpers/addresses/address'
import { isRecord, parseJson } from '../../src/helpers/records'
import { settings } from '../../src/helpers/settings'

/**
 * The page must define this before the script runs, or reading it for `frame.src` throws.
 */
declare const chatFrameAddress: string
/**
 * Measured once, at the start. The frame's address and its first style depend on it, and neither
 * follows when the window later changes its width.
 */
const isPhone = matchMedia('(max-width: 767px)').matches

const frame = document.createElement('iframe')
frame.title = 'Chat'
frame.src = setUrlParams(chatFrameAddress, { deviceType: isPhone ? 'mobile' : 'desktop' })
frame.allow = 'autoplay'
frame.dataset['hook'] = 'chat-frame'
const place = 'position:fixed;z-index:50;border:0;color-scheme:normal;'
/**
 * The style at rest, to which `setFullScreenMobile` returns. On phones it hides the frame, so the
 * chat is seen there only in full screen.
 */
const corner = `${place}bottom:0;inset-inline-end:0;width:376px;height:70px;${isPhone ? 'display:none' : ''}`
frame.style.cssText = corner
// It waits until the page rests.
const add = (): void => document.body.append(frame)
// The script has to run before the page's `load` event, or the frame is never added. Browsers
// without `requestIdleCallback` wait 200 ms instead.
addEventListener('load', () => ('requestIdleCallback' in window ? requestIdleCallback(add) : setTimeout(add, 200)))

const tellOf = (eventType: string, params: object): void =>
  tellFrame(frame, JSON.stringify({ intent: 'addEventListener', eventType, params }))

const { appIsAlive, applicationLoaded, registerEventListener, removeEventListener, publish } = fromApplications.calls
const { resizeWindow, siteInfo, getCurrentPageId, getViewMode, onReady } = fromApplications.calls
const { openModal } = fromApplications.calls
const { setFullScreenMobile } = fromApplications.calls
const { setMobileActionBarButton } = fromApplications.calls
const { getValue } = fromApplications.calls
/**
 * The protocol, cut down to the calls that have a handler below. A call added here needs its
 * handler there too.
 */
const line = {
  ...fromApplications,
  calls: {
    appIsAlive,
    applicationLoaded,
    registerEventListener,
    removeEventListener,
    publish,
    resizeWindow,
    siteInfo,
    getCurrentPageId,
    getViewMode,
    onReady,
    openModal,
    setFullScreenMobile,
    setMobileActionBarButton,
    getValue,
  },
} as const

type Viewer = Window & { feskInstance?: { $call(name: string, ...values: unknown[]): unknown } }
/**
 * 376 becomes `376px`, while a text such as `100%` stays as it is.
 */
const length = (value: unknown): string => (typeof value === 'number' ? `${value}px` : String(value))
/**
 * `/pots/blue` splits into an empty text, `pots` and `blue`, so the page is `pots`. For `/` the
 * second part is empty, which gives `home`.
 */
const pageId = (): string => location.pathname.split('/')[1] || 'home'

answerCalls(window, line, {
  // Other frames and windows can send messages to this window as well. Only those from the chat's
  // own frame get a context here.
  from: event => (fromFrame(event, frame) ? {} : null),
  handlers: {
    appIsAlive: () => false as const,
    applicationLoaded: () => {},
    // Nothing is remembered of what the chat registers for. `tellOf` sends its events in either
    // case.
    registerEventListener: () => ({ data: [], drain: true as const }),
    removeEventListener: () => {},
    publish: ({ data }) => console.debug('The chat tells of', data.eventKey, data.eventData),
    resizeWindow({ data }) {
      frame.style.width = length(data.width)
      frame.style.height = length(data.height)
      return Promise.resolve(undefined)
    },
    siteInfo: () => ({
      pageTitle: document.title,
      pageTitleOnly: document.title,
      siteDescription: '',
      siteKeywords: '',
      url: location.href,
      baseUrl: location.origin,
      referer: '',
    }),
    getCurrentPageId: pageId,
    getViewMode: () => ({ editMode: 'site' }),
    onReady: () => Promise.resolve(undefined),
    openModal({ data }) {
      window.open(data.url, '_blank', 'noopener')
    },
    setFullScreenMobile({ data }) {
      // This replaces the whole inline style, so sizes that `resizeWindow` has set are gone
      // afterwards. `place` already has a `z-index` of 50; the later 2000 wins because it comes
      // after it.
      frame.style.cssText = data.isFullScreen ? `${place}z-index:2000;inset:0;width:100%;height:100%` : corner
      ;(window as Viewer).feskInstance?.$call(data.isFullScreen ? 'enterFullScreenMode' : 'exitFullScreenMode')
    },
    /** The site's own bar on phones has a place for it. */
    setMobileActionBarButton({ data }) {
      // The bar gets 1 whenever there are notifications, and not their number.
      const { visible, notifications, color } = data
      ;(window as Viewer).feskInstance?.$call('setQuickAction', settings.chatApplication, {
        enabled: visible,
        notificationCount: notifications ? 1 : 0,
        color,
      })
    },
    getValue: () => ({}),
  },
})

/** Storage for the chat, by lines of text on a port. */
listen(
  window,
  event => {
    // The result says whether this message was meant for the storage. The first message brings the
    // port on which all later lines travel.
    if (event.data !== 'req_con|storage-bridge' || !fromFrame(event, frame)) return false
    const port = event.ports[0]!
    listen(port, ({ data }) => {
      // A line is an id, a part that isn't used, a command and JSON. The JSON may contain `|`
      // itself, so its pieces are joined again: `7|x|setItem|{"data":["a","b|c"]}` gives id `7`,
      // key `a` and value `b|c`.
      const [id, , command, ...rest] = String(data).split('|')
      const values = parseJson(rest.join('|'))
      const [key, value] = isRecord(values) && Array.isArray(values['data']) ? values['data'] : []
      // The prefix keeps the chat's keys apart from those of the site, which share the same
      // storage.
      const place = `chat-storage-${key}`
      const stored = localStorage.getItem(place)
      if (command === 'setItem') localStorage.setItem(place, JSON.stringify(value))
      // `getItem` gives null only for a key that isn't there. The chat then gets a rejection under
      // its id, and not a null that it could take for a stored value.
      const isMissing = command === 'getItem' && stored === null
      const result = JSON.stringify({ data: command === 'getItem' ? parseJson(stored) : value })
      tell(port, isMissing ? `${id}|reject|Key was not found in storage` : `${id}|resolve|${result}`)
      return true
    })
    // Sent only once the port has its listener, so the chat's first command finds someone to
    // answer it.
    tell(port, 'connection_success')
    return true
  },
  'early',
)

/** The visitor has gone to another page of the site. */
let last = location.pathname
// `history.pushState` fires no event on the window, so the path is compared twice a second.
// Someone who leaves and comes back between two looks isn't noticed.
setInterval(() => {
  if (location.pathname === last) return
  last = location.pathname
  const change = {
    toPage: pageId(),
    fromPage: '',
    isAppOnPage: true,
    wasAppOnPage: true,
    didDynamicPageChange: false,
    didLanguageChange: false,
  }
  tellOf('PAGE_NAVIGATION', change)
}, 500)

/** A click on the chat in the bar on phones. The other actions there are links. */
document.addEventListener('click', ({ target }) => {
  // `closest` also finds the button when the click lands on an icon or a text inside it.
  const isChat = target instanceof Element && target.closest('#QUICK_ACTION_BAR button[data-quick-action="action"]')
  if (isChat) tellOf('QUICK_ACTION_TRIGGERED', {})
})
