// Street addresses lead to a map on the web. Android phones have an application for that.

export function openAddressesInMaps(document: Document): void {
  for (const link of document.querySelectorAll<HTMLAnchorElement>('a[data-type="address"]:not([href^="geo:0,0?"])')) {
    link.href = `geo:0,0?q=${encodeURIComponent(link.dataset['content'] ?? '')}`
    link.removeAttribute('target')
  }
}
