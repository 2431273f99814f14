// Browsers let a page copy a text only right after a click. Where site code comes too late for that, the visitor gets a
// window with the text and a button. `copyPage.ts` is the page in it.
import type { WindowAnswer } from '../../frames/protocol'
import { address } from '../../helpers/addresses/address'
import { detectedBrowser } from '../../view-model/input/browser'
import { isMobileView, type ViewerSite } from '../../view-model/input/inputModel'
import { visitorLanguage } from '../../view-model/site/languages'
import { showModal } from './windows'

const PATH = ['node_modules', 'fesk-main', 'static', 'modals', 'copyToClipboard.html']

export function offerCopy(site: ViewerSite, textToCopy: string): Promise<WindowAnswer> {
  const isOnPhone = site.$read(isMobileView)
  const url = address(site.$model.feskBase, PATH, {
    isMobileView: isOnPhone,
    isMac: Boolean(site.$read(detectedBrowser).os.mac),
    language: site.$read(visitorLanguage),
  })
  const size = isOnPhone ? { width: 280, height: 342 } : { width: 580, height: 300 }
  return new Promise(resolve => {
    const id = showModal(site, { origCompId: '', url, title: 'Copy to Clipboard', ...size }, resolve)
    site.setModalMessageQueue(id, [{ textToCopy, waitForIFrameToLoad: true }])
  })
}
