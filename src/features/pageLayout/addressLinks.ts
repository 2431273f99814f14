// On Android phones, changes links of street addresses so that they open the phone's map application.
import { encoded } from '../../helpers/addresses/address'

export function openAddressesInMaps(document: Document): void {
  for (const link of document.querySelectorAll<HTMLAnchorElement>('a[data-type="address"]:not([href^="geo:0,0?"])')) {
    link.href = `geo:0,0?q=${encoded(link.dataset['content'] ?? '')}`
    link.removeAttribute('target')
  }
}
