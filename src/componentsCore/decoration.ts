// For pictures that say nothing themselves. One that can't be loaded, as with an ad blocker, leaves its place empty: the
// browser would draw its sign for a broken picture there.

/** Also a `ref`. */
export function hideWhileMissing(picture: HTMLImageElement | null | undefined): void {
  if (!picture) return
  picture.addEventListener('error', () => void (picture.style.visibility = 'hidden'))
  picture.addEventListener('load', () => void (picture.style.visibility = ''))
  // One in the server's markup may have failed before. Its natural width doesn't tell: some drawings have none.
  const { src, complete, naturalWidth } = picture
  if (src && complete && !naturalWidth) picture.src = src
}
