// While a layer covers the page, the page has no scroll bar, but keeps its room. Browsers fill that with the root's
// colour: beside a dark photo, a bright page would leave a stripe.

/** A rule with the colour that the window has at its right edge, where each layer may let those below shine through. */
export function barRoomRule(document: Document): string {
  const { clientHeight } = document.documentElement
  const { clientWidth } = document.body
  // A popup that is higher than the window has a bar of its own, beside the page's. What is in it ends there.
  const ownBar = innerWidth - clientWidth
  const layers = document
    .elementsFromPoint(clientWidth - ownBar - 1, clientHeight / 2)
    .filter(element => element.clientHeight >= clientHeight && !element.closest('#masterPage, #SITE_BACKGROUND'))
  const point = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d')
  if (!point) return ''
  for (const layer of [document.body, ...layers.reverse()]) {
    point.fillStyle = getComputedStyle(layer).backgroundColor
    point.fillRect(0, 0, 1, 1)
  }
  return `:root{background:rgb(${[...point.getImageData(0, 0, 1, 1).data.subarray(0, 3)]})}`
}
