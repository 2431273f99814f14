// Asks again for pictures and fonts that could not be loaded, and shows the text of pictures that stay away. Also marks the
// menu's current entry in forced colours.
import { addSheet } from '../../helpers/look/addSheet'
import { effect } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { askForFailedFonts } from './failedFonts'
import { fewTries } from './fewTries'
import { pageColor } from './pageColor'

/**
 * Browsers only draw what is inside a picture if its file is missing. It takes all the room there, and leaves none for
 * their own sign. "fesk-custom-elements/start.ts" has set their `display`. Behind a text, the colour there must do.
 */
const missingPictures = `
  quv-image img { overflow: hidden }
  quv-image img::before {
    content: attr(alt); display: grid; place-items: center; height: 100%; background: #eee; color: #555;
  }
  [id$=backdropmediaimage] img::before { visibility: hidden }`
/** Where the browser replaces all colours, a menu's current entry would look like the others. */
const currentEntry = `@media (forced-colors: active) {
  nav :is([data-state~="selected"] p, a[aria-current]) { text-decoration: underline !important }
}`

/** The browser itself never asks again. Safari only does so for an address that was gone. */
function showFailed(pictures: Iterable<HTMLImageElement>): void {
  for (const picture of pictures) {
    const { src } = picture
    if (!hasFailed(picture)) continue
    picture.removeAttribute('src')
    picture.src = src
  }
}
/** One that nobody has scrolled to isn't complete. */
const hasFailed = ({ src, complete, naturalWidth }: HTMLImageElement): boolean => !!src && complete && !naturalWidth

/**
 * The login page of a hotel's network may have come in place of a picture, and the browser can keep that for days. So
 * these are asked for past its cache.
 */
function showOwnFailed(): void {
  for (const picture of document.querySelectorAll<HTMLImageElement>('quv-image img')) {
    const show = (): void => showFailed([picture])
    const request = { cache: 'reload', mode: 'no-cors', credentials: 'include' } as const
    if (hasFailed(picture)) fetch(picture.src, request).then(show, show)
  }
}

/** Until the picture comes, the one on the page keeps its look. */
function askLater(picture: HTMLImageElement): void {
  const { src } = picture
  const isMissing = (): boolean => picture.isConnected && picture.src === src && hasFailed(picture)
  const failed = fewTries(() => {
    if (!isMissing()) return
    const attempt = new Image()
    attempt.crossOrigin = picture.crossOrigin
    attempt.onload = () => isMissing() && showFailed([picture])
    attempt.onerror = failed
    attempt.src = picture.currentSrc || src
  })
  failed()
}

/** A background asks again for a picture that has failed. While the code for backgrounds is missing, it does nothing. */
function showBackgrounds(picture?: string): void {
  for (const background of document.querySelectorAll<HTMLElement & { reLayout?(): void }>('quv-bg-image'))
    if (picture === undefined || background.dataset['tiledImageInfo'] === picture) background.reLayout?.()
}

/** What is called when a background's picture has failed. */
const failedBackgrounds = new Map<string, () => void>()
function askLaterForBackground({ dataset }: HTMLElement): void {
  const picture = dataset['tiledImageInfo'] ?? ''
  const failed = failedBackgrounds.get(picture) ?? fewTries(() => showBackgrounds(picture))
  failedBackgrounds.set(picture, failed)
  failed()
}

function begin(): void {
  addSheet(document, missingPictures + currentEntry)
  askForFailedFonts()
  addEventListener('online', () => {
    showFailed(document.images)
    showBackgrounds()
  })
  // After Back, Safari brings nothing that was on its way before, and sends no event for it: see `page/startWatch.ts`.
  addEventListener('quv-cut-off', () => {
    showFailed(document.querySelectorAll<HTMLImageElement>('quv-image img'))
    showBackgrounds()
  })
  // Error events of pictures don't bubble.
  const hear = ({ target }: Event): void => {
    if (target instanceof HTMLImageElement && target.closest('quv-image')) askLater(target)
    else if (target instanceof HTMLElement && target.matches('quv-bg-image')) askLaterForBackground(target)
  }
  document.addEventListener('error', hear, true)
  // The network may have been back before this code. Somebody else's pixels may answer without a picture, and would count
  // the visit twice.
  showOwnFailed()
  showBackgrounds()
  // Who signs in to a network does so in another tab, and the browser was online all the time.
  document.addEventListener('visibilitychange', () => document.hidden || showOwnFailed())
}

export default part({ effects: [effect(begin, () => []), pageColor] })
