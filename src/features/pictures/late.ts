// Asks again for pictures that could not be loaded, and shows their text where they stay away. Also prints backgrounds.
import { effect } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'

/**
 * Browsers only draw what is inside a picture if its file is missing. It takes all the room there, and leaves none for
 * their own sign. "fesk-custom-elements/start.ts" has set their `display`.
 */
const missingPictures = `
  quv-image img { overflow: hidden }
  quv-image img::before {
    content: attr(alt); display: grid; place-items: center; height: 100%; background: #eee; color: #555;
  }`
/** On paper nothing scrolls, so a background that stays in the window just fills its container. */
const printedBackgrounds = `@media print {
  quv-bg-media {
    position: absolute !important; top: 0 !important; left: 0 !important;
    width: 100% !important; height: 100% !important; translate: none !important;
  }
}`

/**
 * At the end of a sheet, browsers move a picture to the next one, while its frame stays. So most of it would be cut off.
 * A photo that is one piece with its frame continues on the next sheet.
 */
const printedPhotos = '@media print { [data-exact-height][style*="height:"]:not([style*="auto"]) { contain: size } }'

/** The browser itself never asks again. */
function showFailed(pictures: Iterable<HTMLImageElement>): void {
  for (const picture of pictures) {
    // One that nobody has scrolled to isn't complete.
    const { src, complete, naturalWidth } = picture
    if (src && complete && !naturalWidth) picture.src = src
  }
}

function begin(): void {
  const sheet = document.createElement('style')
  sheet.textContent = missingPictures + printedBackgrounds + printedPhotos
  document.head.append(sheet)
  addEventListener('online', () => showFailed(document.images))
  // The network may have been back before this code. Somebody else's pixels may answer without a picture, and would count
  // the visit twice.
  showFailed(document.querySelectorAll<HTMLImageElement>('quv-image img'))
}

export default part({ effects: [effect(begin, () => [])] })
