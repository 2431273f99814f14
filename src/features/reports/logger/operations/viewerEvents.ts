// The site and visit details in every operations event of the viewer, in the browser and on the server.
import { type Factory, type Fields, factory, type PublisherOptions } from '../../biLogger'
import type { ReportingWindow } from '../siteContext'
import { type PresetType, presetLoader, renumbered } from './presets'

export function viewerFactory(window: ReportingWindow, options: PublisherOptions, presetType: PresetType): Factory {
  const { rendererModel, publicModel, quvBiSession: session } = window
  const visitor = publicModel?.sessionInfo
  return (
    factory(options)
      .setMuted(Boolean(session?.suppressbi))
      .withUoUContext({ msid: rendererModel.metaSiteId })
      // Functions, because the visitor may sign in later.
      .withNonEssentialContext({
        visitorId: () => session?.visitorId ?? visitor?.visitorId,
        siteMemberId: () => session?.siteMemberId ?? visitor?.siteMemberId,
      })
      .updateDefaults({ is_rollout: session?.is_rollout ?? 0 })
      .withTransformer(event => ({
        type: 'reportBI',
        ...event,
        evid: renumbered(event['evid'], presetLoader(presetType)),
      }))
  )
}

export const servedFields = ({ quvBiSession: session }: ReportingWindow): Fields => ({
  is_cached: Boolean(session?.isCached),
  dc: session?.dc ?? '',
  ish: Boolean(session?.maybeBot),
  is_sav_rollout: session?.isSAVrollout ?? 0,
  is_dac_rollout: session?.isDACrollout ?? 0,
})
