// An application's own page, and what the page's address says to it: the inner route, and parameters of its own. The
// frame follows the address: a link into the middle, a reload, and Back lead to the same place. When the application
// has moved by itself, the address follows, and the frame stays as it is.
import { decoded } from '../../helpers/addresses/address'
import { isRecord, parseJson } from '../../helpers/records'
import { mapValues, type Read } from '../../model-runtime'
import type { NavigationInfo } from '../../page/records'
import { popupPage, primaryPage } from '../../view-model/site/site'
import { compRootId } from '../../view-model/structure/component'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { compTypes } from '../../view-model/structure/structure'

export const sectionTypes: readonly string[] = [`${FRAMES}.TPASection`, `${FRAMES}.TPAMultiSection`]
export const isSectionType = (type: string | undefined): boolean => sectionTypes.includes(type ?? '')
export const isSection = ($: Read, id: string): boolean => isSectionType($(compTypes, id))

export interface SectionPlace {
  /** The inner route: the rest of the page's address. */
  state: string
  /** The parameters for the application, as JSON text. */
  params: string
}

/** A text for each place. Applications tell encoded routes, too. */
export const placeKey = ({ state, params }: SectionPlace): string => JSON.stringify([decoded(state), params])
export const isSamePlace = (place: SectionPlace, other: SectionPlace | null): boolean =>
  other !== null && placeKey(place) === placeKey(other)

export const placeOf = ({ tpaInnerRoute, queryParams }: NavigationInfo): SectionPlace => ({
  state: tpaInnerRoute ?? '',
  params: queryParams?.['appSectionParams'] ?? '',
})

/** Where the address says that the application is. Nothing while the visitor is on another page. */
export const sectionPlace = mapValues(compTypes, (type, id, $): SectionPlace | null => {
  const pageId = isSectionType(type) ? compRootId(id, $) : null
  const shown = pageId ? [$(popupPage), $(primaryPage)].find(info => info?.pageId === pageId) : undefined
  return shown ? placeOf(shown) : null
})

/** The parameters as a query. What isn't a plain value has no place in an address. */
export function paramsOf({ params }: SectionPlace): Record<string, string | number | boolean> {
  const given = parseJson(params)
  const isPlain = (entry: [string, unknown]): entry is [string, string | number | boolean] =>
    ['string', 'number', 'boolean'].includes(typeof entry[1])
  return Object.fromEntries(isRecord(given) ? Object.entries(given).filter(isPlain) : [])
}
