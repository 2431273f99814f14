// Components with a frame of their own: the owner's markup, and the buttons of social services.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { latelyFrom } from '../../view-model/lately'
import { compIdsByType } from '../../view-model/structure/structure'

const reporting = ['VKShareButton', 'PinItPinWidget']
const lately = latelyFrom(() => import('./late'))

/** Site code and the frame of the owner's markup send each other messages. */
export const markupFrames = feature({
  state: { /** The components whose frame is there. */ frames: {} as Record<string, true | undefined> },
  setters: { setMarkupFrame: 'frames/*' },
  functions: {
    /** Without a window, the component has left. */
    setHtmlComponentWindow: lately(({ meetFrame }, site, id: string, frame?: Window | null) =>
      meetFrame(site, id, frame),
    ),
    postMessageToHtmlComponent: lately(({ tellMarkup }, site, id: string, message: unknown) =>
      tellMarkup(site, id, message),
    ),
  },
  wanted: ($): boolean =>
    isFilled($(input('HtmlComponentAspect/frames'))) ||
    Object.keys($(compIdsByType)).some(type => reporting.some(name => type.endsWith(`.${name}`))),
  late: () => import('./late'),
})
/** What the frames of these services tell of their size, by component. */
export const pins = feature({
  state: { componentsData: {} as Record<string, object> },
  setters: { setComponentsData: 'componentsData/*' },
})
export const shareButtons = feature({
  state: { sizes: {} as Record<string, { width?: number }> },
  setters: { setSizes: 'sizes/*' },
})
