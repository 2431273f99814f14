// The props of the lists that owners have designed.
import { own } from '../../../helpers/records'
import { lookUp, value } from '../../../model-runtime'
import { callbacks, input, isMobileView } from '../../../view-model/input/inputModel'
import { always, type ComponentProps, off, type SiteProps } from '../../../view-model/props/rows'
import { isInSSR } from '../../../view-model/site/site'
import { compData } from '../../../view-model/structure/component'
import { LIST_PART } from '../../../view-model/structure/componentTypes'
import { compIdsByType } from '../../../view-model/structure/structure'
import { contentOf, getDataByPath, type ItemPath, packageOf } from '../packageData'
import { mayAsk } from '../visits'
import { getAppPartDataSelectorDef, locationsIn, partDefinitionOf } from './parts'
import type { Repository } from './repository'
import { getPartViews } from './views'

/**
 * Derives the props of each designed list from the stored package and the request state of its
 * part. The item paths are worked out first, and both the selector's `getData` and the items build
 * on them. Nothing is requested here directly: asking again only clears a state that the requests
 * in parts.ts react to.
 */
const aspect = input('ListBuilderAspect')
const ids = value($ => $(compIdsByType, LIST_PART) ?? [])

export const siteProps = {
  'listBuilderDorvoTypes.didPackageHadRequestsTimeoutInSSR': off,
  'listBuilderDorvoTypes.isRequestSent': always(true),
} satisfies SiteProps

/** A list that wasn't asked for yet is about to be. A failure on the server is not the last word: the browser asks again. */
const metadata = lookUp(ids, (id, $) => {
  const state = own($(aspect).metadata.items, compData(id, $)?.['appPartName'])
  const hasFailed = state === 'error' && !$(isInSSR) && $(mayAsk)
  // For 'error', a browser that may ask gets loading false and error true, while the server gets
  // loading true and error false, just like a list without a state.
  return { loading: state !== 'loaded' && !hasFailed, error: hasFailed }
})
const views = lookUp(ids, (id, $) => {
  const descriptor = contentOf($, packageOf($, compData(id, $)))?.descriptor as Repository | undefined
  return getPartViews(descriptor, partDefinitionOf($, id), $(isMobileView) ? 'Mobile' : '')
})
const locations = lookUp(ids, (id, $): readonly ItemPath[] | null => {
  const selector = getAppPartDataSelectorDef($, id)
  // A missing selector and one of an unknown kind both end as null.
  return (selector && locationsIn($, selector)) ?? null
})
const items = lookUp(ids, (id, $): unknown[] | null => {
  const all = ($(locations, id) ?? []).map(path => getDataByPath(contentOf($, 'appbuilder'), path))
  const found = all.filter(item => item != null)
  // Gives null instead of an empty list, for instance when the item named by the address is not
  // stored although its path is known.
  return found.length ? found : null
})

/**
 * Clearing the state makes the part name due again. States are kept by name, so all components
 * that show this part go back to loading together.
 */
const askAgain = callbacks((site, id) =>
  site.setAppPartItemRequestsMetadata(compData(id, site.$read)?.['appPartName'], undefined),
)

export const componentProps = {
  'listBuilderDorvoTypes.compMetadata': metadata,
  'listBuilderDorvoTypes.appPartDefinition': (id, $) => partDefinitionOf($, id),
  'listBuilderDorvoTypes.views': views,
  'listBuilderDorvoTypes.dataSelectorDefinition': (id, $) => getAppPartDataSelectorDef($, id),
  'listBuilderDorvoTypes.dataSelector': lookUp(ids, (id, $) => {
    const found = $(locations, id)
    return found && { getData: () => found }
  }),
  'listBuilderDorvoTypes.partDataLocation': locations,
  'listBuilderDorvoTypes.partData': items,
  'DataApps.askForListAgain': (id, $) => $(askAgain, id),
} satisfies ComponentProps
