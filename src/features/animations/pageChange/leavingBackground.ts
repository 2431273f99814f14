// The site's background belongs to the page that is shown. The one that leaves stays as a still until the next page
// stands, and goes with its page.

export interface Still {
  element: HTMLElement
  /** Where the next page's background is drawn. */
  next: HTMLElement
  /** Many pages lie on the same one. */
  isOther(): boolean
}

/** Films stop at the picture that they show. */
function stopFilms(original: HTMLElement, copy: HTMLElement): void {
  const copies = copy.querySelectorAll('video, canvas')
  original.querySelectorAll<HTMLVideoElement | HTMLCanvasElement>('video, canvas').forEach((film, at) => {
    const picture = document.createElement('canvas')
    const [width, height] =
      film instanceof HTMLVideoElement ? [film.videoWidth, film.videoHeight] : [film.width, film.height]
    Object.assign(picture, { width, height, className: film.className })
    picture.style.cssText = film.style.cssText
    if (width && height) picture.getContext('2d')?.drawImage(film, 0, 0)
    copies[at]?.replaceWith(picture)
  })
}

/** `jump` is how far the page was scrolled since the visitor saw it. */
export function keepBackground(jump: number): Still | undefined {
  const shown = document.getElementById('SITE_BACKGROUNDcurrent')
  if (!shown?.parentElement) return undefined
  const look = shown.outerHTML
  const still = shown.cloneNode(true) as HTMLElement
  stopFilms(shown, still)
  const [picture, copy] = [shown, still].map(element => element.querySelector<HTMLElement>('quv-bg-image'))
  // Where the scroll has moved it.
  if (picture && copy) copy.style.translate = getComputedStyle(picture).translate
  for (const element of [still, ...still.querySelectorAll('[id]')]) element.removeAttribute('id')
  // Where the visitor sees it, wherever the next page begins.
  const { top, left, width, height } = shown.getBoundingClientRect()
  const seenTop = getComputedStyle(shown).position === 'fixed' ? top : top + jump
  Object.assign(still.style, {
    position: 'fixed',
    top: `${seenTop}px`,
    left: `${left}px`,
    width: `${width}px`,
    height: `${height}px`,
  })
  still.inert = true
  shown.after(still)
  return { element: still, next: shown, isOther: () => shown.outerHTML !== look }
}
