// All that the visitor's browser supports or does wrong.
import { getBrowserFlags } from '../../helpers/visitor/browserFlags'
import { value } from '../../model-runtime'
import { detectedBrowser } from './browser'
import { isOpen } from './experiments'

export const browserFlags = value($ =>
  getBrowserFlags($(detectedBrowser), {
    sv_tpaMobileViewportFix: $(isOpen, 'sv_tpaMobileViewportFix') ?? false,
    bv_meshForGoogleBots: $(isOpen, 'bv_meshForGoogleBots') ?? false,
  }),
)
