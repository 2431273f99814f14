// After a release, the server no longer has the files that an open chat hasn't loaded yet. Who opens it then would wait
// for ever. So its frame loads anew, which brings the new release.
import { isRecord } from '../../helpers/records'
import type { Chat, ChatStore } from '../chat'

/** Until the conversation is there, the visitor loses nothing. Returns how to end it. */
export function followReleases({ window, firstWords }: Chat, { getState }: ChatStore): () => void {
  const hear = async ({ detail: file }: CustomEvent<string>): Promise<void> => {
    const { status } = await window.fetch(file, { method: 'HEAD', cache: 'no-store' })
    if (hasEnded || ![404, 410].includes(status)) return
    end()
    window.history.replaceState({ isOpen: getState().widgetExpanded, firstWords }, '')
    window.location.reload()
  }
  // Without a connection, nobody knows whether the file is still there.
  const listener = (event: Event): void => void hear(event as CustomEvent<string>).catch(() => {})
  let hasEnded = false
  const end = (): void => {
    hasEnded = true
    window.removeEventListener('quv-code-missing', listener)
  }
  window.addEventListener('quv-code-missing', listener)
  return end
}

/** Goes on as before the frame has loaded anew, and says whether it has: once is enough. */
export function returnFromRelease({ window, bus, firstWords }: Chat): boolean {
  const { state } = window.history
  if (!isRecord(state) || !isRecord(state['firstWords'])) return false
  // The visitor may load the page around it, which is no reason to open the chat again.
  window.history.replaceState(null, '')
  Object.assign(firstWords, state['firstWords'])
  if (state['isOpen']) bus.expand()
  return true
}
