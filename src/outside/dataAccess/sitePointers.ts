// Pointers to everything that has a fixed place in the site record. Each row contains the pointer's id and its path.
import { isRecord } from '../../helpers/records'
import type { Path } from './paths'
import { type Generator, type GeneratorSet, pointerGeneratorsRegistry } from './pointer'

/** A path can be written as text, with dots between its keys. */
type Row = readonly [id: string, path: string | Path]
type Rows = Readonly<Record<string, Row | ((...args: any[]) => Row)>>

const generatorsOf = (type: string, rows: Rows, isOnlyWhenThere = false): GeneratorSet =>
  Object.fromEntries(
    Object.entries(rows).map(([name, row]): [string, Generator] => [
      name,
      (getItem, cache, ...args) => {
        const [id, place] = typeof row === 'function' ? row(...args) : row
        const path = typeof place === 'string' ? place.split('.') : place
        return isOnlyWhenThere && (getItem(path) ?? undefined) === undefined
          ? undefined
          : cache.getPointer(id, type, path)
      },
    ]),
  )
export function register(type: string, rows: Rows, more: GeneratorSet = {}): void {
  pointerGeneratorsRegistry.registerPointerType(type)
  pointerGeneratorsRegistry.registerDataAccessPointersGenerator(type, { ...generatorsOf(type, rows), ...more })
}

register('siteAspects', {
  getAspectGlobalData: aspect => [`${aspect}_globalData`, ['siteAspectsData', aspect, 'globalData']],
  getAspectAllComponentsData: aspect => [`${aspect}_allCompsData`, ['siteAspectsData', aspect, 'dataByCompId']],
  getAspectComponentData: (aspect, id) => [`${aspect}_compData_${id}`, ['siteAspectsData', aspect, 'dataByCompId', id]],
})
register('changedByRelayout', {
  getCompChangedByRelayout: id => [`changedByRelayout_${id}`, ['postUpdateOperationsRenders', id]],
})
register('svgShapes', { getSvgShapePointer: id => [`svgShapes${id}`, ['svgShapes', id]] })
register('displayedOnlyComponents', {
  getTemplateIdMap: ['displayedOnlyComponents', 'displayedOnlyComponents.componentTemplateId'],
  getComponentTemplateId: id => [
    `displayedOnlyComponents_${id}`,
    ['displayedOnlyComponents', 'componentTemplateId', id],
  ],
})
register('activeModes', {
  getAllActiveModes: ['activeModes', 'activeModes'],
  getPageActiveModes: pageId => [pageId, ['activeModes', pageId]],
})
register('layoutAdjustment', { getLayoutAdjustmentPointer: ['layoutAdjustment', 'layoutAdjustment'] })
register('compBehaviours', {
  getCompBehavioursMapPointer: ['compBehavioursMap', 'compBehavioursMap'],
  getCompBehaviourPointer: (first, second) => [
    `compBehavioursMap_${first}_${second}`,
    ['compBehavioursMap', first, second],
  ],
})
register('quvapps', {
  getCounterData: (name, counter = 'general') => [
    `quvapps_${name}_${counter}`,
    ['quvappsRenderCounters', name, counter],
  ],
  getPackageCounterData: name => [`quvapps_${name}`, ['quvappsRenderCounters', name]],
})
register('multilingual', {
  translationLanguages: [
    'translationLanguages',
    'rendererModel.sitePropertiesInfo.multilingualInfo.translationLanguages',
  ],
  originalLanguage: ['originalLanguage', 'rendererModel.sitePropertiesInfo.multilingualInfo.originalLanguage'],
  currentLanguageCode: ['currentLanguageCode', 'multilingual.currentLanguageCode'],
})
register('multilingualTranslations', {
  translationDataItem: (pageId, language, id) => [
    `${pageId}_${language}_${id}_translationDataItem`,
    ['pagesData', pageId, 'translations', language, 'data', 'document_data', id],
  ],
})
pointerGeneratorsRegistry.registerPointerType('multilingualTranslations', undefined, undefined, false, true)

pointerGeneratorsRegistry.registerPointerType('semanticAppVersions')
const stage = (app: string, type: string, key: string): Path => [
  'platform',
  'appManifest',
  app,
  'controllersStageData',
  type,
  key,
]
register(
  'platform',
  {
    getPlatformPointer: ['platform', 'platform'],
    getControllerStatePointer: controller => [`${controller} state`, ['platform', 'appState', controller]],
    getControllerStageDataPointer: (app, type, key) => [
      `controllerStageData ${app}${type}${key}`,
      stage(app, type, key),
    ],
    getControllerRolePointer: (app, type, key, role) => [
      `controllerRole ${app}${type}${key}${role}`,
      [...stage(app, type, key), 'connections', role],
    ],
    getAppManifestPointer: app => [`appManifest ${app}`, ['platform', 'appManifest', app]],
    appPublicApiNamePointer: app => [`appPublicApiName ${app}`, ['platform', 'appPublicApiName', app]],
    getPagesPlatformApplicationsPointer: ['pagesPlatformApplications', 'pagesPlatformApplications'],
    getPagesPlatformApplicationPointer: app => [`${app} pages`, ['pagesPlatformApplications', app]],
  },
  {
    getAppStatePointer: (_, cache) => ({
      ...cache.getPointer('platform', 'platform', ['platform'])!,
      innerPath: ['appState'],
    }),
    ...generatorsOf('semanticAppVersions', {
      getSemanticAppVersionPointer: app => [`semanticAppVersionPointer ${app}`, ['semanticAppVersions', app]],
      getSemanticAppVersionsPointer: ['semanticAppVersionPointer', 'semanticAppVersions'],
    }),
  },
)

/** The parts of a page. There is no pointer to a part that the page doesn't have. */
const pageParts = generatorsOf(
  'page',
  {
    getPagePointer: pageId => [pageId, ['pagesData', pageId]],
    getPageData: pageId => [`${pageId}_data`, ['pagesData', pageId, 'data', 'document_data']],
    getPageProperties: pageId => [`${pageId}_prop`, ['pagesData', pageId, 'data', 'component_properties']],
    getPageDesignData: pageId => [`${pageId}_design`, ['pagesData', pageId, 'data', 'design_data']],
    getPageBehaviorsData: pageId => [`${pageId}_behaviors`, ['pagesData', pageId, 'data', 'behaviors_data']],
    getComponentsMapPointer: (pageId, viewMode) => [
      `${pageId}_${viewMode}_componentsMap`,
      ['pagesData', pageId, 'structure', viewMode],
    ],
  },
  true,
)
register(
  'page',
  {
    getNewPagePointer: pageId => [pageId, ['pagesData', pageId]],
    getAllPagesPointer: ['all', 'pagesData'],
    getResolvedDataMapsPointer: ['resolvedDataMaps', 'resolvedDataMaps'],
    getPageTranslations: pageId => [`${pageId}_translations`, ['pagesData', pageId, 'translations']],
  },
  {
    ...pageParts,
    isPointerPageType: (_, __, pointer) => pointer?.type === 'page',
    isExists: (getItem, _, pageId) => getItem(['pagesData', pageId]) !== undefined,
    getNonDeletedPagesPointers: (getItem, cache, withMaster = false) =>
      Object.entries(getItem(['pagesData']) ?? {})
        .filter(([id, page]) => isRecord(page) && (withMaster || id !== 'masterPage'))
        .map(([id]) => cache.getPointer(id, 'page', ['pagesData', id])),
  },
)
pointerGeneratorsRegistry.registerPointerType('page', undefined, undefined, false, true)
