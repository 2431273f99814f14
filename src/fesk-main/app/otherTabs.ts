// Another tab finds the place to which a link leads by the address alone. Within the site, addresses don't name it.

const namesNoPlace = 'a[data-anchor][href]:not([href*="#"], [data-no-physical-url])'

/** Adds the place while the browser reads the address of a link: to open it in another tab, to copy it or to drag it. */
export function namePlacesForTabs({ document }: Window): void {
  const addPlace = (event: MouseEvent): void => {
    const { type, target, ctrlKey, metaKey, shiftKey } = event
    if (type === 'click' && !ctrlKey && !metaKey && !shiftKey) return
    const link = target instanceof Element ? target.closest<HTMLAnchorElement>(namesNoPlace) : null
    if (!link) return
    const address = link.getAttribute('href')!
    const { anchorCompId, anchor } = link.dataset
    link.hash = anchorCompId || anchor!
    // The address of a dragged link has been read before this event.
    if (type === 'dragstart') (event as DragEvent).dataTransfer!.setData('text/uri-list', link.href)
    setTimeout(() => link.setAttribute('href', address))
  }
  for (const type of ['click', 'auxclick', 'contextmenu', 'dragstart'] as const)
    document.addEventListener(type, addPlace, true)
}
