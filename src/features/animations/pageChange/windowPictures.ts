// Handles background pictures that are fixed to the window. On a moving page, browsers can't fix them, so they are
// placed on the page during the transition.
export function holdPictures(pages: readonly HTMLElement[]): () => void {
  const pictures = pages.flatMap(page => [...page.querySelectorAll<HTMLElement>('quv-bg-media')])
  const held = pictures.map(({ style, parentElement }) => ({ style, frame: parentElement!.getBoundingClientRect() }))
  for (const { style, frame } of held)
    Object.assign(style, { position: 'absolute', top: `${-frame.top}px`, left: '0px' })
  return () => {
    for (const { style, frame } of held)
      Object.assign(style, { position: 'fixed', top: '0px', left: `${frame.left}px` })
  }
}
