// The code for blogs and menus: what they ask for, and the components that draw them.
import { rowsOf } from '../../../componentsCore'
import { value } from '../../../model-runtime'
import { blogSkins } from '../../../skins/applications/blogs'
import { input, type ViewerSite } from '../../../view-model/input/inputModel'
import { part } from '../../../view-model/joints'
import { askForMissing } from '../../../view-model/missing'
import { place, waitingLimit } from '../visits'
import { descriptorRequests, missingDescriptors } from './descriptors'
import { AppPart } from './drawn/AppPart'
import { MediaRichText } from './drawn/MediaRichText'
import { likesRequest } from './likes'
import { partIdsHere } from './parts'
import { dataRequests, dueRequests } from './requests'
import { announcement, refusal } from './tags'
import { thumbnailRequests } from './videoThumbnails'
import { visits } from './visit'

/**
 * The code below reads this record twice: for the package module, and for the states of what has
 * been requested.
 */
const aspect = input('AppPartAspect')
/**
 * Only undefined puts the name on the list. The second callback in requestPackage hands over null,
 * which is a different value, so null counts as an answer here. A page without parts lists
 * nothing.
 */
const missingPackage = value($ =>
  $(partIdsHere).length > 0 && $(aspect).quvappsClassics === undefined ? ['quvappsClassics'] : [],
)
const packageRequest = askForMissing(missingPackage, requestPackage)
function requestPackage(site: ViewerSite, name: string): void {
  site.$call('requireFn', name, site.setQuvappsClassicsModule, () => site.setQuvappsClassicsModule(null))
}

/** Whether data for the parts is on its way, or about to be asked for. */
const isLoading = value($ => {
  // Items wrap their state in a record, while the other two hold it directly, so it is unwrapped
  // before the common search. What is still due counts too, or there would be a gap between one
  // answer and the request that follows from it.
  const { descriptor, items, videoThumbnails } = $(aspect).metadata
  const states = [...Object.values(descriptor), ...Object.values(videoThumbnails)]
  const all = [...states, ...Object.values(items).map(({ state }) => state)]
  return all.includes('loading') || $(missingDescriptors).length > 0 || $(dueRequests).length > 0
})
/**
 * The list holds the current place while something loads, and is empty otherwise.
 */
const awaited = value($ => ($(partIdsHere).length > 0 && $(isLoading) ? [$(place)] : []))

export { componentProps, siteProps } from './props'

/**
 * Each row is copied with the blog skins in place of its own.
 */
export default part({
  components: rowsOf([AppPart, MediaRichText]).map(row => ({ ...row, skins: blogSkins })),
  awaited: { AppPartAspect: awaited },
  effects: [
    packageRequest,
    visits,
    descriptorRequests,
    dataRequests,
    thumbnailRequests,
    likesRequest,
    announcement,
    refusal,
    waitingLimit('AppPartAspect'),
  ],
})
