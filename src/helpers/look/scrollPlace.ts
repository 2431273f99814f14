/** Where the page is scrolled to. On phones, an open popup fixes the page, and a margin keeps its place. */
export function scrollPlaceOf({ document, scrollY }: Window): number {
  const margin = parseFloat(document.getElementById('SITE_CONTAINER')?.style.marginTop ?? '')
  return margin < 0 ? Math.floor(-margin) : scrollY
}
