import { reportableAddress } from '../../helpers/addresses/reportable'

/** A page's address without secrets. Older sites name their pages behind "#!", which isn't cut off here. */
export function pageAddress(address: string): string {
  const [place = '', page] = address.split('#!')
  return reportableAddress(place) + (page ? `#!${reportableAddress(page)}` : '')
}
