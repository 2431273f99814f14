// Modes in which something covers the page. They set classes on the body and the document, for which the page's style
// sheets have rules.
import { splice } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { answersFrom } from '../../view-model/lately'

const answers = answersFrom(() => import('./answers'))

export const fullScreen = feature({
  /** The server collects the classes here, because it has no document. */
  state: { bodyClasses: [] as string[], htmlClasses: [] as string[] },
  setters: { addBodyClass: splice('bodyClasses/*'), addHtmlClass: splice('htmlClasses/*') },
  functions: answers(
    'enterFullScreenMode',
    'exitFullScreenMode',
    'enterMediaZoomMode',
    'exitMediaZoomMode',
    'enterOverflowHiddenMode',
    'exitOverflowHiddenMode',
    'dangerouslyForceBackground',
    'dangerouslyDisableForcedBackground',
  ),
})
