// Sites that aren't published yet have no address, but their code asks for one.
import { address, type Query } from '../../helpers/addresses/address'
import { settings } from '../../helpers/settings'

/** An address that stands for a page of such a site. */
export const unpublishedAddress = (title = '', innerRoute = '', query: Query = {}): string =>
  address(settings.unpublishedSite, innerRoute ? [title.replace(' ', '-'), ...innerRoute.split('/')] : [], query)
