// Applications ask for what their owner has stored for them, and for the look of components.
import { own } from '../../../helpers/records'
import { readInstance } from '../../../helpers/visitor/instance'
import type { DataItem, PageDocument } from '../../../page/records'
import { data as siteData } from '../../../view-model/data/data'
import { kept, type ViewerSite } from '../../../view-model/input/inputModel'
import { instanceOf } from '../../../view-model/site/applicationData'
import { appsByDefinitionId } from '../../../view-model/site/appsOfItems'
import { publicDataOf } from '../../../view-model/site/publicData'
import { structure } from '../../../view-model/structure/structure'
import { fontsRecord } from '../../../view-model/styles/fontSheets'
import { styleParamsFor } from '../../../view-model/styles/styleParams'
import type { Sender } from '../accept'
import type { AppHandlers } from '.'
import { withAllFonts } from './fonts'
import { refusal } from './refusal'

/** The values under these keys, or which of them are missing. */
function stored({ site, frame }: Sender, scope: string | undefined, keys: readonly string[], what: 'key' | 'keys') {
  // Any scope but 'APP', a missing one included, reads the data of the component itself.
  const scopes = publicDataOf(site.$read, frame.item)
  const record = scope === 'APP' ? scopes.APP : scopes.COMPONENT
  // Only own entries that are undefined count as missing. A stored 0 is found, while
  // "constructor", which objects inherit, is not.
  const missing = keys.filter(key => own(record, key) === undefined)
  // One missing key refuses the whole request, and the message names just the missing ones: with
  // "tax" stored, the keys tax, x and y give "keys x,y not found in APP scope". A request without
  // keys is refused too, instead of being answered with an empty record.
  return missing.length || !keys.length
    ? refusal(`${what} ${missing.join(',')} not found in ${scope ?? 'COMPONENT'} scope`)
    : Object.fromEntries(keys.map(key => [key, own(record, key)]))
}

/** The documents of pages that were loaded for their styles. */
const asked = kept(() => new Map<string, Promise<PageDocument | undefined>>())
function loadPage(site: ViewerSite, pageId: string): Promise<PageDocument | undefined> {
  const loading = site.$read(asked)
  // A page that fails to load resolves to undefined instead of rejecting, so `findStyle` goes on
  // to its last lookup and the application gets a refusal it can read.
  const known =
    loading.get(pageId) ??
    new Promise<PageDocument | undefined>(resolve =>
      site.$call('hostApi_setPagesToLoad', pageId, { successCallback: resolve, errCallback: () => resolve(undefined) }),
    )
  // The promise is stored before it settles. Requests for the same page that come meanwhile wait
  // for the same load.
  loading.set(pageId, known)
  return known
}
/** Styles are in the documents of the pages that use them. */
async function findStyle(site: ViewerSite, styleId: string, pageId: string | undefined): Promise<DataItem | undefined> {
  const find = (): DataItem | undefined => site.$read(siteData.theme_data, styleId)
  // Loading is the last resort. It needs a page id, and a page whose structure the site already
  // has is not loaded for this, so then the first lookup decides.
  if (find() || !pageId || site.$read(structure, pageId)) return find()
  const document = await loadPage(site, pageId)
  // The site is read once more, since its theme data may have changed during the wait. Otherwise
  // the style comes straight from the document that was loaded.
  return find() ?? own(document?.data['theme_data'], styleId)
}

export const applicationData = {
  getValue: ({ site, frame, data: { scope, key } }) =>
    stored({ site, frame }, scope, key === undefined ? [] : [key], 'key'),
  // Keys come from a message and need not be text, so a 7 is looked up as "7".
  getValues: ({ site, frame, data: { scope, keys = [] } }) => stored({ site, frame }, scope, keys.map(String), 'keys'),
  getPublicData: ({ site, frame }) => publicDataOf(site.$read, frame.item),
  getApplicationFields: ({ site, data }) => site.$read(appsByDefinitionId, data.appDefinitionId)?.appFields ?? {},
  getAppVendorProductId({ site, data }) {
    // An unknown application is no error here: undefined is passed along, and the answer becomes
    // null.
    const instance = instanceOf(site.$read, site.$read(appsByDefinitionId, data.appDefinitionId))
    const id = readInstance(instance)?.['vendorProductId']
    return typeof id === 'string' ? id : null
  },

  async getStyleParamsByStyleId({ site, data: { styleId = '', pageId } }) {
    const style = await findStyle(site, styleId, pageId)
    if (!style) return refusal(`Style id "${styleId}" was not found.`)
    return {
      ...(await withAllFonts(site, styleParamsFor(site.$read, style))),
      cssUrls: site.$read(fontsRecord).cssUrls,
    }
  },
} satisfies Partial<AppHandlers>
