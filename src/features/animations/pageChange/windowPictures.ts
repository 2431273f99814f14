// Handles background pictures that are fixed to the window. On a moving page, browsers can't fix them, so they are
// placed on the page during the transition.
export function holdPictures(pages: readonly HTMLElement[]): () => void {
  const pictures = pages.flatMap(page => [...page.querySelectorAll<HTMLElement>('quv-bg-media')])
  const held = pictures.map(({ style, offsetHeight, parentElement }) => ({
    style,
    // A new one is as high as the window. In a lower strip it would ask for a lower picture, and show that enlarged.
    height: `${offsetHeight}px`,
    frame: parentElement!.getBoundingClientRect(),
  }))
  for (const { style, height, frame } of held)
    Object.assign(style, { position: 'absolute', top: `${-frame.top}px`, left: '0px', height })
  return () => {
    for (const { style, frame } of held)
      Object.assign(style, { position: 'fixed', top: '0px', left: `${frame.left}px` })
  }
}
