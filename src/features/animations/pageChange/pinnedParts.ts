// Handles components that are pinned to the window. On a moving page, browsers pin them to that page instead, so they
// would leave their place when the transition begins, and jump back to it at the end.
export function holdPinned(pages: readonly HTMLElement[]): () => void {
  const pinned = pages.flatMap(page =>
    [...page.querySelectorAll<HTMLElement>('[style]')].filter(({ style }) => style.position === 'fixed'),
  )
  if (!pinned.length) return () => {}
  const places = (): DOMRect[] => pinned.map(part => part.getBoundingClientRect())
  const inWindow = places()
  // From here on, the pages are what their parts are pinned to.
  for (const { style } of pages) style.willChange = 'transform'
  const onPage = places()
  pinned.forEach(({ style }, index) => {
    const [wanted, found] = [inWindow[index]!, onPage[index]!]
    style.translate = `${wanted.left - found.left}px ${wanted.top - found.top}px`
  })
  return () => {
    for (const { style } of pages) style.willChange = ''
    for (const { style } of pinned) style.translate = ''
  }
}
