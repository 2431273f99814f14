// Adds scripts of other services to the page while it runs.
import { markupPolicy } from './trustedMarkup'

/** Resolves when the script has run. If it fails to load, its element is removed, so that it can be added again. */
export const addScript = (document: Document, address: string): Promise<void> =>
  new Promise((resolve, reject) => {
    const script = document.createElement('script')
    const onerror = () => {
      script.remove()
      reject(new Error(`The script ${address} could not be loaded. Check its address.`))
    }
    const src = markupPolicy()?.createScriptURL(address) ?? address
    document.head.append(Object.assign(script, { async: true, src, onload: () => resolve(), onerror }))
  })
