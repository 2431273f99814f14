// Pictures that stay in the window while their component moves over them. On a page that moves as a whole the browser
// would lose their place, so for this time they belong to the page.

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
