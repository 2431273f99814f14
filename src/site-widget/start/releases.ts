// After a release, the server no longer has the files that an open chat hasn't loaded yet. Who opens it then would wait
// for ever. So its frame loads anew, once, which brings the new release.
import type { Chat, ChatStore } from '../chat'

export function followReleases({ window, bus, firstWords }: Chat, { getState }: ChatStore): void {
  const { document, history, location } = window
  const before = history.state as { isOpen: boolean; firstWords: object } | null
  if (before) {
    // The visitor may load the page around it, which is no reason to open the chat again.
    history.replaceState(null, '')
    Object.assign(firstWords, before.firstWords)
    if (before.isOpen) bus.expand()
    return
  }
  window.addEventListener('quv-code-missing', async event => {
    const file = (event as CustomEvent<string>).detail
    // Without a connection, nobody knows whether the file is still there.
    const answer = await fetch(file, { method: 'HEAD', cache: 'no-store' }).catch(() => undefined)
    // Who is already in the conversation would lose his place.
    if (answer?.status !== 404 || document.querySelector('[data-hook=chat-room]')) return
    history.replaceState({ isOpen: getState().widgetExpanded, firstWords }, '')
    location.reload()
  })
}
