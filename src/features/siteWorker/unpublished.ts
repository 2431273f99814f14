// Sites that aren't published yet have no address, but their code asks for one.
import { address, type Query } from '../../helpers/addresses/address'
import { rareSettings } from '../../helpers/rareSettings'

/** An address that stands for a page of such a site. */
export const unpublishedAddress = (title = '', innerRoute = '', query: Query = {}): string =>
  address(rareSettings.unpublishedSite, innerRoute ? [title.replace(' ', '-'), ...innerRoute.split('/')] : [], query)
