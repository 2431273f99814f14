// The window that shows a text to copy by hand, for browsers that don't allow copying by script.
import { address } from '../../helpers/addresses/address'
import { value } from '../../model-runtime'
import { detectedBrowser } from '../input/browser'
import { input, isMobileView } from '../input/inputModel'
import { visitorLanguage } from './languages'
import { windowSize } from './screen'

export const copyToClipboardModal = value($ => ({
  url: address(`${$(input('feskBase'))}/node_modules/fesk-main/static/modals/copyToClipboard.html`, [], {
    isMobileView: $(isMobileView), isMac: Boolean($(detectedBrowser).os.mac), language: $(visitorLanguage),
  }),
  ...($(isMobileView) ? { width: 280, height: 342 } : { width: 580, height: 300 }),
  title: 'Copy to Clipboard',
  windowSize: $(windowSize),
}))
