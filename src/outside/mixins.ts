// Mixins that components of external packages ask for by name: for scrolling areas, for frames with messages, and for
// pictures that open.
import { defineMixin, keys } from '../componentsCore'
import { blockOuterScrollMixin } from '../componentsCore/mixins/blockOuterScroll'
import { galleryImageExpandedActionMixin } from '../features/zoom/galleryActions'
import { mediaZoomWrapperMixin } from '../features/zoom/wrapper'
import { listen } from '../frames/door'
import { isRecord, parseJson } from '../helpers/records'
import { baseCompOfPackages } from './olderMarkup'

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

type Message = Readonly<Record<string, unknown>>

/** Handlers for messages of the component's own frames. Messages of other frames are ignored. */
export const postMessageCompMixin = defineMixin({
  members: {} as { messageListeners: Map<string, () => void> },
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
    const end = listen(window, ({ source, data }) => {
      const root: Element | undefined = this.refs['']
      const isOwn =
        source && [...(root?.querySelectorAll('iframe') ?? [])].some(frame => frame.contentWindow === source)
      const message = isOwn ? parseJson(data) : undefined
      if (!isRecord(message) || (message['id'] ?? null) !== id) return false
      handler(message)
      return true
    })
    this.messageListeners.set(name, end)
  },
  clearPostMessageHandlerNamed(name: string) {
    this.messageListeners.get(name)?.()
    this.messageListeners.delete(name)
  },
})

export const mixinsForOutside = {
  blockOuterScrollMixin,
  galleryImageExpandedActionMixin,
  mediaZoomWrapperMixin: defineMixin({ mixins: [mediaZoomWrapperMixin, baseCompOfPackages] }),
  postMessageCompMixin,
  uniquePageIdMixin,
}
