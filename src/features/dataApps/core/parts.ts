// The parts of older applications on the page, and the code that all of them share.
import { blogAppPartNames } from '../../../helpers/blogParts'
import { isRecord } from '../../../helpers/records'
import { mapValues, pickItems, record, value } from '../../../model-runtime'
import { itemOf } from '../../../view-model/data/data'
import { effect, input, type ViewerSite } from '../../../view-model/input/inputModel'
import type { AddedComponent } from '../../../view-model/joints'
import { askForMissing } from '../../../view-model/missing'
import { isInSSR, primaryPageId } from '../../../view-model/site/site'
import { compMeasures } from '../../../view-model/structure/component'
import { APP_PART, LIST_PART } from '../../../view-model/structure/componentTypes'
import { compIdsByType, originalStructure } from '../../../view-model/structure/structure'
import { hasParts } from '..'

const core = input('QuvappsCoreAspect')

const partNodes = record($ =>
  pickItems($(originalStructure), ({ componentType: type }) => type === APP_PART || type === LIST_PART),
)
/** Whether the parts are drawn by a package from outside. The viewer's own packages are lists of components. */
const areFromOutside = value($ => {
  const { quvappsCore } = $(core)
  return isRecord(quvappsCore) && !Array.isArray(quvappsCore['components'])
})
const partEntries = mapValues(partNodes, (node, _, $): AddedComponent => {
  const name = itemOf($, 'document_data', node.dataQuery)?.['appPartName']
  return {
    // Packages from outside make a style sheet for each part. Ours share the one of their style.
    structure: $(areFromOutside) ? { ...node, metaData: { ...node.metaData, customStyleByCompId: true } } : node,
    props: {
      shouldReRenderSinglePostCompCounter:
        name === blogAppPartNames.SINGLE_POST && !$(isInSSR) ? $(core).shouldReRenderSinglePostCompCounter : 1,
    },
  }
})
/** The parts, and the components that they draw inside themselves. */
export const appPartEntries = record($ => ({ ...$(partEntries), ...$(core).compsInfoToRender }))

const isPageMeasured = value($ => Object.values($(compMeasures, $(primaryPageId)) ?? {}).some(Boolean))
/** Lets the post be drawn again once its page has been measured, so that it can use its size. */
export const postUpdate = effect(
  countPostUpdate,
  $ => $(isPageMeasured) && $(compIdsByType, APP_PART) && [$(primaryPageId)],
)
function countPostUpdate(this: ViewerSite): void {
  this.setShouldReRenderSinglePostCompCounter(this.$read(core).shouldReRenderSinglePostCompCounter + 1)
}

/** Whether the code that all parts share is missing. It is null if it failed to load. */
export const missingCore = value($ => ($(hasParts) && $(core).quvappsCore === undefined ? ['quvappsCore'] : []))
export const coreRequest = askForMissing(missingCore, requestCore)
function requestCore(site: ViewerSite, name: string): void {
  site.$call('requireFn', name, site.setQuvappsCoreModule, () => site.setQuvappsCoreModule(null))
}
