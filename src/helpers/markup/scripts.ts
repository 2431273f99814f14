// Scripts that are none of ours, added to the page while it runs.
import { markupPolicy } from './trustedMarkup'

/** A failure is not for good: who asks again may have more luck. */
export const addScript = (document: Document, address: string): Promise<void> =>
  new Promise((resolve, reject) => {
    const script = document.createElement('script')
    const onerror = () => {
      script.remove()
      reject(new Error(`${address} didn't load.`))
    }
    const src = markupPolicy()?.createScriptURL(address) ?? address
    document.head.append(Object.assign(script, { async: true, src, onload: () => resolve(), onerror }))
  })
