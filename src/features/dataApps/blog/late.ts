// The code for blogs and menus: what they ask for, and the components that draw them.
import { rowsOf } from '../../../componentsCore'
import type { Layouter } from '../../../layout/layouter'
import { value } from '../../../model-runtime'
import { blogSkins } from '../../../skins/applications/blogs'
import { input, type ViewerSite } from '../../../view-model/input/inputModel'
import { part } from '../../../view-model/joints'
import { askForMissing } from '../../../view-model/missing'
import { APP_PART } from '../../../view-model/structure/componentTypes'
import { place, waitingLimit } from '../visits'
import { descriptorRequests, missingDescriptors } from './descriptors'
import { AppPart } from './drawn/AppPart'
import { MediaRichText } from './drawn/MediaRichText'
import { likesRequest } from './likes'
import { partIdsHere } from './parts'
import { dataRequests, dueRequests } from './requests'
import { thumbnailRequests } from './videoThumbnails'
import { visits } from './visit'

const aspect = input('AppPartAspect')
const missingPackage = value($ =>
  $(partIdsHere).length > 0 && $(aspect).quvappsClassics === undefined ? ['quvappsClassics'] : [],
)
const packageRequest = askForMissing(missingPackage, requestPackage)
function requestPackage(site: ViewerSite, name: string): void {
  site.$call('requireFn', name, site.setQuvappsClassicsModule, () => site.setQuvappsClassicsModule(null))
}

/** Whether data for the parts is on its way, or about to be asked for. */
const isLoading = value($ => {
  const { descriptor, items, videoThumbnails } = $(aspect).metadata
  const states = [...Object.values(descriptor), ...Object.values(videoThumbnails)]
  const all = [...states, ...Object.values(items).map(({ state }) => state)]
  return all.includes('loading') || $(missingDescriptors).length > 0 || $(dueRequests).length > 0
})
const awaited = value($ => ($(partIdsHere).length > 0 && $(isLoading) ? [$(place)] : []))

/** A part is as high as what it shows. */
const partLayout: Layouter = {
  types: [APP_PART],
  parts: ['inlineContent'],
  measure({ id, measures }) {
    measures.height[id] = measures.height[`${id}inlineContent`] || measures.height[id]
  },
  // It grows by itself, so the layout needn't write its height.
  keeps: () => 'height',
}

export default part({
  components: rowsOf([AppPart, MediaRichText]).map(row => ({ ...row, skins: blogSkins })),
  layouters: [partLayout],
  awaited: { AppPartAspect: awaited },
  effects: [
    packageRequest,
    visits,
    descriptorRequests,
    dataRequests,
    thumbnailRequests,
    likesRequest,
    waitingLimit('AppPartAspect'),
  ],
})
