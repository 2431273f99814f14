// Lays out a picture on a responsive site. Such a picture can change with the screen's width, and can scroll slower
// than the page.
import { getImageComputedProperties } from '../helpers/pictures'
import type { ImageInfo, ScrollEffect, ShownImage } from './contract'
import type { Parallax } from './parallax'
import type { Picture, PictureLayout } from './picture'
import type { Services } from './services'
import { setStyle } from './styling'

const DEFAULT_SPEED = 1.5

/**
 * Reads all sizes now and leaves all writes to the returned `patch`, so a measuring pass isn't
 * broken up by changes to the document. `patch` therefore works with the sizes of this moment.
 */
export function layOutResponsive(
  element: HTMLElement,
  picture: Picture,
  info: ImageInfo,
  { surroundings }: Services,
  parallax: Parallax,
): PictureLayout {
  const { parallaxSpeed = DEFAULT_SPEED, sourceSets = [] } = info
  const { offsetWidth, offsetHeight } = element
  const screenHeight = document.documentElement.clientHeight
  // Counted from the top of the document: 250.4 in the window, scrolled by 1000, gives 1251.
  const top = Math.ceil(element.getBoundingClientRect().top) + scrollY

  // With an element 400 high, `parallax` at the default speed gives 600 and `fixed` gives the
  // screen's height. Without an effect, or if the result is 0, it stays 400.
  const heightFor = (effect: ScrollEffect | undefined): number =>
    (effect === 'parallax' ? offsetHeight * parallaxSpeed : effect === 'fixed' ? screenHeight : 0) || offsetHeight
  const computed = (imageData: ShownImage, effect: ScrollEffect | undefined) => {
    const box = { containerWidth: offsetWidth, containerHeight: heightFor(effect) }
    return getImageComputedProperties(
      { ...info, ...box, imageData, displayMode: imageData.displayMode },
      surroundings,
      'img',
    )
  }
  // The first set that matches decides whether the picture moves now. Without a match, the base
  // picture does.
  const current = sourceSets.find(({ mediaQuery }) => matchMedia(mediaQuery).matches) ?? info.imageData
  const isMoving = current.scrollEffect === 'parallax'
  const numbers = {
    '--compH': offsetHeight,
    '--imgH': heightFor('parallax'),
    '--top': top,
    '--scroll': scrollY,
    '--screenH_val': screenHeight,
  }

  return {
    patch() {
      const { imageData } = info
      const { uri, css } = computed(imageData, imageData.scrollEffect)
      if (typeof imageData.opacity === 'number') setStyle(element, { opacity: imageData.opacity })
      if (!uri) return
      element.dataset['src'] = uri
      setStyle(picture, {
        width: '100%',
        height: isMoving ? numbers['--imgH'] : undefined,
        objectFit: css.img?.['objectFit'],
      })
      // The variables must be on the element before the rule that `parallax` adds can use them. A
      // layout at another width may find a picture that no longer moves, so it is also forgotten
      // here.
      if (isMoving) {
        setStyle(element, numbers)
        parallax.follow(element)
      } else parallax.forget(element)

      // Each source set contains only its changes, so it builds on the sets before it.
      let look = imageData
      // `scrollEffect` is kept out of `look`, so a set without one gets the plain height even if
      // the set before it moves.
      for (const { mediaQuery, scrollEffect, ...changes } of sourceSets) {
        look = { ...look, ...changes }
        const source = [...element.querySelectorAll('source')].find(({ media }) => media === mediaQuery)
        if (source) source.dataset['srcset'] = computed(look, scrollEffect).uri
      }
    },
  }
}
