// Tells the host what changed in the viewer. The host decides by its own copy of these records which pages and code to
// load.
import { own } from '../helpers/records'
import type { hostApiOf } from '../host-model/viewer/hostApi'
import { type Collection, mapValues, mergeRecords, pickItems, type Read, record } from '../model-runtime'
import type { StructureNode } from '../page/records'
import { mergedData } from './data/data'
import { effect, input, kept, rendererModel, type ViewerSite, viewerModel } from './input/inputModel'
import { dataRequirementsState } from './requirements'
import { authorizedFiles, pagesById } from './site/pages'
import { effectiveRenderFlags } from './site/renderFlags'
import { compClasses } from './structure/classes'
import { type Nodes, structureWithRefs, traits } from './structure/pageStructure'
import { aspectsStructures } from './structure/structure'

/**
 * Components without a class yet. The host knows those of the pages, but not those that features and references add.
 */
export const classlessNodes = record($ => {
  const classes = $(compClasses)
  const isWanted = (node: Partial<StructureNode> | undefined): boolean =>
    node?.componentType !== undefined &&
    node.componentType !== 'to.be.removed.by.MobileMerge' &&
    !own(classes, node.componentType)
  const ofPages = [...$(traits).types].some(type => !own(classes, type))
    ? pickItems($(structureWithRefs), isWanted)
    : {}
  return mergeRecords(pickItems($(aspectsStructures) as Nodes, isWanted), ofPages)
})
const pageTitles = mapValues(
  pagesById,
  (page, id, $) => (own($(mergedData.document_data, id), 'title') as string | undefined) ?? page.title,
)

/** These counters are raised in the editor to restart site code. Elsewhere they stay 1. */
const editorCounter = ($: Read, name: 'platformContextCounter' | 'platformLoadContextCounter'): number =>
  ($(input('isDS')) && $(input('platformDSCommunicationAspect'))?.[name]) || 1

type Operation = keyof ReturnType<typeof hostApiOf>
type Notices = Partial<Record<Operation, ($: Read) => readonly unknown[]>>
/** Facts that only the viewer knows, by the host's function that takes them. */
const news: Notices = {
  hostApi_setDataRequirementsState: $ => [$(dataRequirementsState)],
  hostApi_setInEditMode: $ => [$(effectiveRenderFlags).componentViewMode === 'editor'],
  hostApi_setPagesDataItemsMap: $ => [$(pageTitles)],
  hostApi_setPlatformContextCounter: $ => [editorCounter($, 'platformContextCounter')],
  hostApi_setPlatformLoadContextCounter: $ => [editorCounter($, 'platformLoadContextCounter')],
}
/** Records that the viewer got from the host at the start. So the host only needs to be told about changes. */
const shared: Notices = {
  hostApi_setQuvBiSessionProperty: $ => ['pn', $(input('quvBiSession'))?.pn],
  hostApi_setSessionInfoProperty: $ => ['svSession', $(viewerModel)?.sessionInfo?.svSession],
  hostApi_setClientSpecMap: $ => [$(rendererModel).clientSpecMap],
  hostApi_setAppInstanceMap: $ => [$(input('ClientSpecMapAspect/appInstanceMap'))],
  hostApi_setRoutersMap: $ => [$(rendererModel).routers],
  hostApi_setQuvCodeModel: $ => [$(rendererModel).quvCodeModel],
  hostApi_setPagePlatformApplications: $ => [$(rendererModel).pagesPlatformApplications],
}
/** Records whose entries are passed to the host one by one. */
const entries: Partial<Record<Operation, Collection<unknown>>> = {
  hostApi_setAdditionalStructures: classlessNodes,
  hostApi_setPageJsonFileName: authorizedFiles,
}

export const notices = [
  ...Object.entries(news).map(([operation, read]) => effect(tell, $ => [operation as Operation, ...read($)])),
  ...Object.entries(shared).map(([operation, read]) => effect(tellChange, $ => [operation as Operation, ...read($)])),
  ...Object.entries(entries).map(([operation, record]) =>
    effect(tellEntries, $ => [operation as Operation, $(record)]),
  ),
]

function tell(this: ViewerSite, operation: Operation, ...told: unknown[]): void {
  ;(this.$call as (name: Operation, ...args: unknown[]) => unknown)(operation, ...told)
}

const started = kept(() => new Set<Operation>())
/** Skips the first call. It would only return the host's own value, and make the host compute everything again. */
function tellChange(this: ViewerSite, operation: Operation, ...told: unknown[]): void {
  const operations = this.$read(started)
  if (operations.has(operation)) tell.call(this, operation, ...told)
  operations.add(operation)
}

function tellEntries(this: ViewerSite, operation: Operation, record: Record<string, unknown> = {}): void {
  for (const [key, entry] of Object.entries(record)) tell.call(this, operation, key, entry)
}
