// The text of a picture's link, if the owner of the site gave none.
import type { TranslateLabel } from '../../view-model/site/languages'

const TEXT = 'Go to link'
export const goToLink = (translate: TranslateLabel | undefined): string =>
  translate?.('AriaLabels', 'Gallery_GoToLink', TEXT) ?? TEXT
