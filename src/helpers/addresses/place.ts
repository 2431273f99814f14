// The address of a page that the browser loads as a whole. Within the site, addresses don't name the place of a link.
import { TOP } from '../look/belowWindow'

export const withPlace = (address: string, anchorData: string | undefined): string =>
  !anchorData || anchorData === TOP || address.includes('#') ? address : `${address}#${encodeURIComponent(anchorData)}`
