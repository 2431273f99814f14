// Mixins that components of external packages ask for by name: for scrolling areas, for frames with messages, and for
// pictures that open.
import { defineMixin, keys } from '../componentsCore'
import { galleryImageExpandedActionMixin } from '../features/zoom/galleryActions'
import { mediaZoomWrapperMixin } from '../features/zoom/wrapper'

/** Gives the address by which services for shares and comments tell pages apart. */
const uniquePageIdMixin = defineMixin({
  propTypes: {
    rootId: keys.Component.rootId,
    externalBaseUrl: keys.PublicModel.externalBaseUrl,
    pageUrl: keys.pageUrl,
    isSinglePostPage: keys.isSinglePostPage,
    getUniquePageId: keys.getUniquePageId,
  },
  getUniquePageId(): string {
    const { rootId, externalBaseUrl, pageUrl, isSinglePostPage, getUniquePageId } = this.props
    if (rootId === 'masterPage') return externalBaseUrl ?? ''
    return (isSinglePostPage ? getUniquePageId() : pageUrl) ?? ''
  },
})

interface Message {
  id?: string
  [field: string]: unknown
}
function readMessage(data: unknown): Message | undefined {
  try {
    const message: unknown = JSON.parse(String(data))
    return typeof message === 'object' && message !== null ? (message as Message) : undefined
  } catch {
    return undefined
  }
}
type MessageListener = (event: MessageEvent) => void

/** Handlers for messages of the component's own frames. Messages of other frames are ignored. */
export const postMessageCompMixin = defineMixin({
  members: {} as { messageListeners: Map<string, MessageListener> },
  componentWillMount() {
    this.messageListeners = new Map()
  },
  componentWillUnmount() {
    for (const name of this.messageListeners.keys()) this.clearPostMessageHandlerNamed(name)
  },
  setPostMessageHandler(id: string | null, handler: (message: Message) => void) {
    this.setPostMessageHandlerNamed('default', id, handler)
  },
  /** A handler with an id gets the messages with that id. One without gets the messages without. */
  setPostMessageHandlerNamed(name: string, id: string | null, handler: (message: Message) => void) {
    this.clearPostMessageHandlerNamed(name)
    const listener: MessageListener = ({ source, data }) => {
      const root: Element | undefined = this.refs['']
      const isOwn = [...(root?.querySelectorAll('iframe') ?? [])].some(frame => frame.contentWindow === source)
      const message = source && isOwn ? readMessage(data) : undefined
      if (message && (message.id ?? null) === id) handler(message)
    }
    window.addEventListener('message', listener)
    this.messageListeners.set(name, listener)
  },
  clearPostMessageHandlerNamed(name: string) {
    const listener = this.messageListeners.get(name)
    if (listener) window.removeEventListener('message', listener)
    this.messageListeners.delete(name)
  },
})

/** Some wheels report lines, three at a time, instead of pixels. */
const LINE = 3
const PIXELS_PER_LINE = 10

/** Keeps the page still while the visitor scrolls an area, also when the area is at its end. */
export const blockOuterScrollMixin = defineMixin({
  blockOuterScroll(event: WheelEvent | TouchEvent) {
    event.stopPropagation()
    const area = event.currentTarget as HTMLElement
    const room = area.scrollHeight - area.offsetHeight
    if (!('deltaY' in event)) {
      // The browser handles touches: an area whose touches are cancelled at its end could never be scrolled back.
      area.style.overscrollBehavior = 'contain'
      if (room <= 0) event.preventDefault()
      return
    }
    const place = area.scrollTop + event.deltaY * (event.deltaY % LINE ? 1 : PIXELS_PER_LINE)
    if (place > 0 && place < room) return
    area.scrollTop = place <= 0 ? 0 : room
    event.preventDefault()
  },
})

export const mixinsForOutside = {
  blockOuterScrollMixin,
  galleryImageExpandedActionMixin,
  mediaZoomWrapperMixin,
  postMessageCompMixin,
  uniquePageIdMixin,
}
