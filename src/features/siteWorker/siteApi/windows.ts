// Site code asks about the window and the browser, and speaks with the page around the site.
import { tell } from '../../../frames/door'
import { address } from '../../../helpers/addresses/address'
import { own } from '../../../helpers/records'
import { detectedBrowser, windowObject } from '../../../view-model/input/browser'
import { input, isMobileView, type ViewerSite } from '../../../view-model/input/inputModel'
import { windowBoundingRect } from '../../../view-model/site/boundingRect'
import { visitorLanguage } from '../../../view-model/site/languages'
import { isPreview } from '../../../view-model/site/site'
import type { SiteApi } from '.'

const windowOf = (site: ViewerSite): Window => {
  const window = site.$read(windowObject)
  if (!window) throw 'There is no window.'
  return window
}
/** All fields of a browser's record, also those of its prototype: they are lost on the way to a worker. */
function plainCopy(record: object): Record<string, unknown> {
  const copy: Record<string, unknown> = {}
  for (const name in record) {
    const value = (record as Record<string, unknown>)[name]
    if (typeof value !== 'function') copy[name] = value
  }
  return copy
}

/** Lets the visitor copy the text himself, where the browser wants a click for it. */
function offerToCopy({ $read, $call }: ViewerSite, textToCopy: string): Promise<unknown> {
  const [isMobile, { os }] = [$read(isMobileView), $read(detectedBrowser)]
  const query = { isMobileView: isMobile, isMac: os.mac === true, language: $read(visitorLanguage) }
  return $call('showModal', {
    origCompId: '',
    url: address(`${$read(input('feskBase'))}/node_modules/fesk-main/static/modals/copyToClipboard.html`, [], query),
    title: 'Copy to Clipboard',
    ...(isMobile ? { width: 280, height: 342 } : { width: 580, height: 300 }),
    message: { textToCopy, waitForIFrameToLoad: true, isExperimentOpen: true },
  })
}

/** The browser's newer way needs a click just before, and a page that is in front. */
async function copyText({ document, navigator }: Window, text: string): Promise<boolean> {
  const field = document.createElement('textarea')
  field.value = text
  field.setAttribute('style', 'position:fixed;top:0;height:0;overflow:hidden;border:none')
  document.body.append(field)
  const focused = document.activeElement as HTMLElement | null
  field.select()
  const isDone = document.execCommand('copy')
  field.remove()
  focused?.focus({ preventScroll: true })
  return isDone || navigator.clipboard.writeText(text).then(() => true)
}

export const windows = {
  windowBoundingRect({ site }) {
    windowOf(site)
    return site.$read(windowBoundingRect)
  },
  async copyToClipboard({ site, data }) {
    // Prices and coupons may be numbers.
    const text = String(data.text ?? '')
    const isDone = await copyText(windowOf(site), text).catch(() => false)
    return isDone ? {} : offerToCopy(site, text)
  },
  async getCurrentGeolocation({ site }) {
    const { timestamp, coords } = await site.$call('getCurrentPosition', windowOf(site))
    return { timestamp, coords: plainCopy(coords) }
  },
  getComponentViewportState: ({ compId = '' }) =>
    new Promise(resolve => {
      const element = document.getElementById(compId)
      if (!element) return resolve({ in: false })
      const observer = new IntersectionObserver(
        ([entry]) => {
          observer.disconnect()
          resolve({ in: Boolean(entry?.isIntersecting) })
        },
        { threshold: 0.01 },
      )
      observer.observe(element)
    }),
  /** Any page may show the site, so owners must not tell it secrets. */
  sendMessageToParent({ site, message }) {
    const window = windowOf(site)
    if (!site.$read(isPreview) && window.parent !== window) tell(window.parent, message['data'], '*')
  },
  postHtmlMessage({ site, data: { id = '', msg } }) {
    site.$call('postMessageToHtmlComponent', id, msg)
  },
  startFileUpload({ site, compId = '' }) {
    const component = own(site.$model.ComponentsRenderAspect.compRefs, compId) as unknown as Uploader | undefined
    if (!component?.uploadFiles) return false
    return new Promise((resolve, reject) =>
      // Only `null` means that nothing went wrong.
      component.uploadFiles!((answer, error) => (error === null ? resolve(answer) : reject(error))),
    )
  },
} satisfies Partial<SiteApi>

interface Uploader {
  uploadFiles?(done: (answer: unknown, error: unknown) => void): void
}
