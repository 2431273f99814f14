import { decoded } from '../../helpers/addresses/address'
import { isAboutPlace, reportableAddress } from '../../helpers/addresses/reportable'
import { reportableText } from '../../helpers/addresses/reportableText'
import { value } from '../../model-runtime'
import { currentUrl } from '../../view-model/input/inputModel'

/** Some links of the owner name the reader of a mail. */
function isPublic(pair: string): boolean {
  const text = decoded(pair)
  return isAboutPlace(pair) && reportableText(text) === text
}

/** A page's address without secrets. Older sites name their pages behind "#!", which isn't cut off here. */
export function pageAddress(address: string): string {
  const [place = '', page] = address.split('#!')
  return reportableAddress(place, isPublic) + (page ? `#!${reportableAddress(page, isPublic)}` : '')
}

/** The address that counts as one page view. Another place on the page, which its fragment names, is none. */
export const countedAddress = value($ => $(currentUrl).full.split(/#(?!!)/)[0]!)
