// The details of site, page and browser that go with every error report. None of them identifies the visitor.
import { reportableAddress } from '../../../helpers/addresses/reportable'

/** In the editor's preview, the page has these records too. */
export interface ReportingWindow extends Window {
  documentServicesModel?: { publicUrl?: string; revision?: number; editorSessionId?: string; isPublished?: boolean }
  /** The address of the editor's adapter. */
  dmBase?: string
}

/** The viewer's version, which is the last segment of its files' address. */
export const releaseOf = ({ publicModel, feskBase, dmBase }: ReportingWindow): string | undefined =>
  (publicModel ? feskBase : dmBase)?.split('/').findLast(Boolean)

/** The service's "user" is the site, never the visitor. */
export const reportedUserId = ({ publicModel, documentServicesModel }: ReportingWindow): string | undefined =>
  publicModel?.externalBaseUrl ?? documentServicesModel?.publicUrl

type Tags = Record<string, string | number | boolean | undefined>

export function siteTags(window: ReportingWindow, isLocal: boolean): Tags {
  const { rendererModel, publicModel, documentServicesModel, quvBiSession, location, navigator, clientSideRender } =
    window
  const { pageList, geo, metaSiteId, siteInfo, clientSpecMap } = rendererModel
  return {
    numberOfPages: pageList.pages.length,
    revision: publicModel?.siteRevision ?? documentServicesModel?.revision,
    geo,
    metaSiteId,
    siteId: siteInfo.siteId,
    isFromTobril: Object.values(clientSpecMap).some(entry => entry.type === 'onboarding' && entry.inUse),
    isInRollout: quvBiSession?.is_rollout || quvBiSession?.['isRollout'] ? 1 : 0,
    dataCenter: quvBiSession?.dc,
    ...(publicModel ? publicModel.deviceInfo : editorTags(window)),
    url: reportableAddress(location.href),
    environment: environmentOf(isLocal),
    userAgent: navigator.userAgent,
    ssr: clientSideRender === false,
    /** The id that all reports of this visit share. */
    vsi: quvBiSession?.viewerSessionId,
  }
}

export const environmentOf = (isLocal: boolean): string => (isLocal ? 'Development' : 'Production')

const editorTags = (window: ReportingWindow): Tags => {
  const { rendererModel, documentServicesModel, quvBiSession, location } = window
  return {
    dm_version: releaseOf(window),
    origin: quvBiSession?.['origin'] as string | undefined,
    is_rollout: quvBiSession?.is_rollout,
    msid: rendererModel.metaSiteId,
    esi: documentServicesModel?.editorSessionId,
    isPublished: documentServicesModel?.isPublished,
    host: 'documentServices',
    config: /config=([^&]*)/.exec(location.href)?.[1] ?? 'fullFunctionality',
  }
}
