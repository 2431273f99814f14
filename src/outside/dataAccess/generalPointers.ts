// Pointers to the site's settings, and to values that external packages store in the site record.
import type { ClientSpecMap } from '../../page/records'
import type { Generator } from './pointer'
import { register } from './sitePointers'

const entry: Generator = (_, cache, id) =>
  cache.getPointer(`clientSpecMap${id}`, 'general', ['rendererModel', 'clientSpecMap', String(id)])
const applications = (getItem: Parameters<Generator>[0]): ClientSpecMap =>
  getItem(['rendererModel', 'clientSpecMap']) ?? {}

register(
  'general',
  {
    getSiteThemeDataItem: ['theme', 'pagesData.masterPage.data.theme_data.THEME_DATA'],
    getOrphanPermanentDataNodes: ['orphanPermanentDataNodes', 'orphanPermanentDataNodes'],
    getTextRuntimeOverallBorders: ['overallBorders', 'textRuntimeLayout.overallBorders'],
    getDockedRuntimeLayout: ['dockedRuntimeLayout', 'dockedRuntimeLayout'],
    getNoEnforceAnchorsPointer: ['noEnforceAnchors', 'noEnforceAnchors'],
    getSaveInvalidationCount: ['saveInvalidationCount', 'saveInvalidationCount'],
    getPagesData: ['pagesData', 'pagesData'],
    getServiceTopology: ['serviceTopology', 'serviceTopology'],
    getCommittedMobilePages: ['committedMobilePages', 'committedMobilePages'],
    getDeletedPagesMapPointer: ['deletedPagesMap', 'deletedPagesMap'],
    getUserId: ['userId', 'rendererModel.userId'],
    getIsStudioUser: ['isStudioUser', 'documentServicesModel.userInfo.isStudio'],
    hasSites: ['hasSites', 'documentServicesModel.hasSites'],
    getEditorSessionId: ['editorSessionId', 'documentServicesModel.editorSessionId'],
    getMobileStructuresPointer: ['mobileStructures', 'mobileStructures'],
    getMobileConversionHeuristicStrategy: ['mobileConversionHeuristicStrategy', 'mobileConversionHeuristicStrategy'],
    getCompsToUpdateAnchors: ['compsToUpdateAnchors', 'compsToUpdateAnchors'],
    getRuntimePointer: ['runtime', 'runtime'],
    getNeverSaved: ['neverSaved', 'documentServicesModel.neverSaved'],
    getIsDraft: ['isDraft', 'documentServicesModel.isDraft'],
    getPublicUrl: ['publicUrl', 'documentServicesModel.publicUrl'],
    getPermissions: ['permissions', 'documentServicesModel.permissionsInfo'],
    getForbiddenPageUriSEOs: ['forbiddenPageUriSEOs', 'urlFormatModel.forbiddenPageUriSEOs'],
    getUrlFormat: ['urlFormat', 'urlFormatModel.format'],
    getClientSpecMap: ['clientSpecMap', 'rendererModel.clientSpecMap'],
    getAutosaveInfo: ['autoSaveInfo', 'documentServicesModel.autoSaveInfo'],
    getSiteVersion: ['siteVersion', 'documentServicesModel.version'],
    getMetaSiteId: ['metaSiteId', 'rendererModel.metaSiteId'],
    getDocumentType: ['documentType', 'rendererModel.siteInfo.documentType'],
    getActiveModes: ['activeModes', 'activeModes'],
    getContactFormsMetaData: ['contactformsMetaData', 'contactforms_metadata'],
    getRenderFlags: ['renderFlags', 'renderFlags'],
    getGhostStructure: ['ghostStructureData', 'ghostStructureData'],
    getRoutersPointer: ['routers', 'routers'],
    getDorvoBase: ['dorvoBase', 'dorvoBase'],
    getDevSiteAppDefIdPointer: ['devSiteAppDefId', 'devSiteAppDefId'],
    getCurrency: ['currency', 'rendererModel.sitePropertiesInfo.currency'],
    getTimeZone: ['timeZone', 'rendererModel.sitePropertiesInfo.timeZone'],
    getSiteDisplayName: ['siteDisplayName', 'rendererModel.sitePropertiesInfo.siteDisplayName'],
    getRegionalLanguage: ['regionalLanguage', 'rendererModel.sitePropertiesInfo.language'],
    getCommonConfig: ['commonConfig', 'commonConfig'],
    getAllStylesInPage: pageId => [`allStyles_${pageId}`, ['pagesData', pageId, 'data', 'theme_data']],
    getRenderFlag: flag => [`renderFlags${flag}`, ['renderFlags', flag]],
    getRenderRealtimeConfigItem: key => [`renderRealtimeConfig${key}`, ['renderRealtimeConfig', key]],
    getIsCompHiddenPointer: (first, second) => [
      `renderRealtimeConfigcompsToHide_${second}_${first}`,
      ['renderRealtimeConfig', 'compsToHide', second, first],
    ],
    getAutoSaveInnerPointer: key => [`autoSaveInfo${key}`, ['documentServicesModel', 'autoSaveInfo', key]],
    getPublishSaveInnerPointer: ['publishSaveInitiator', 'documentServicesModel.publishSaveInitiator'],
    getSilentSaveInnerPointer: ['silentSaveInitiator', 'documentServicesModel.silentSaveInitiator'],
    getMediaQualityItemPointer: id => [`mediaQualityStore${id}`, ['mediaQualityStore', id]],
    getMediaPlaybackItemPointer: id => [`mediaStore${id}`, ['mediaStore', id]],
    getSvgStorePointer: id => [`svgShapes${id}`, ['svgShapes', id]],
  },
  {
    getClientSpecMapEntry: entry,
    getClientSpecMapEntryByAppDefId: (getItem, cache, definitionId) => {
      const found = Object.values(applications(getItem)).find(
        app => 'appDefinitionId' in app && app.appDefinitionId === definitionId,
      )
      return entry(getItem, cache, found?.applicationId)
    },
    getClientSpecMapEntriesByPredicate: (getItem, cache, select) =>
      select(applications(getItem)).map((app: { applicationId: number }) => entry(getItem, cache, app.applicationId)),
  },
)
