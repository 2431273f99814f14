import { withoutSecrets } from '../../helpers/addresses/withoutSecrets'
import { value } from '../../model-runtime'
import { currentUrl } from '../../view-model/input/inputModel'

/** Without the fragment, which names a place on the page. On older sites, "#!" comes before the page's name. */
const withoutPlace = (address: string): string => address.split(/#(?!!)/)[0]!

/** A page's address for those who count visits. */
export const pageAddress = (address: string): string => withoutSecrets(withoutPlace(address))

/** The address that counts as one page view. Another place on the page is none. */
export const countedAddress = value($ => withoutPlace($(currentUrl).full))
