// Keeps a copy of the old page's background during a page transition, because the background itself changes with the
// page.
export interface Still {
  element: HTMLElement
  /** The element with the next page's background. */
  next: HTMLElement
  /** Whether the next page's background differs. Many pages have the same one. */
  isOther(): boolean
}

/** Copies the present frame of each video. */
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

export function keepBackground(): Still | undefined {
  const shown = document.getElementById('SITE_BACKGROUNDcurrent')
  if (!shown?.parentElement) return undefined
  const look = shown.outerHTML
  const still = shown.cloneNode(true) as HTMLElement
  stopFilms(shown, still)
  const [picture, copy] = [shown, still].map(element => element.querySelector<HTMLElement>('quv-bg-image'))
  // A scroll effect may have moved the picture.
  if (picture && copy) copy.style.transform = getComputedStyle(picture).transform
  for (const element of [still, ...still.querySelectorAll('[id]')]) element.removeAttribute('id')
  // The copy stays where the visitor sees the background, whatever the next page's scroll position is.
  const { top, left, width, height } = shown.getBoundingClientRect()
  Object.assign(still.style, {
    position: 'fixed',
    top: `${top}px`,
    left: `${left}px`,
    width: `${width}px`,
    height: `${height}px`,
  })
  still.inert = true
  shown.after(still)
  return { element: still, next: shown, isOther: () => shown.outerHTML !== look }
}
