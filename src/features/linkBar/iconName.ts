// What screen readers call an icon of the bar. Without a name, they would spell out its address.
import { toUrl } from '../../helpers/addresses/address'
import type { RenderedLink } from '../../helpers/addresses/links'
import type { DataItem } from '../../page/records'

/** An icon that its owner hasn't named is called after the service, the mail address or the number behind it. */
export function iconName({ title, alt }: Partial<DataItem>, link: RenderedLink): string {
  const target = String(link['data-content'] ?? '')
  return title || alt || (toUrl(target)?.hostname.replace(/^www\./, '') ?? target)
}
