// The components with videos, and the props of these videos.
import { createElement, type VNode } from 'preact'
import type { Background } from '../../components/background/picture'
import { componentClass } from '../../componentsCore'
import { dictionary, mapValues, type Read, record, value } from '../../model-runtime'
import type { DataItem, StructureNode } from '../../page/records'
import { isMobileDevice, windowObject } from '../../view-model/input/browser'
import { callbacks, input, isMobileView, serviceTopology } from '../../view-model/input/inputModel'
import { joined } from '../../view-model/joints'
import { pageBackground } from '../../view-model/site/pages'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { compData, compDesign, compProp } from '../../view-model/structure/component'
import { structure } from '../../view-model/structure/structure'
import { canShowVideo, renderPartsOf } from '../../view-model/styles/backgroundMedia'
import { BackgroundVideo } from './BackgroundVideo'
import { type Interaction, PlayerVideo } from './PlayerVideo'
import { mediaAspect } from './players'
import type { VideoItem } from './qualities'
import type { PlaybackSettings } from './VideoSurface'
import type { Listen } from './videoOwner'

const SITE_BACKGROUND = 'SITE_BACKGROUND'
const MEDIA_PLAYER = 'wysiwyg.viewer.components.MediaPlayer'
const popupBackgrounds = joined('popupBackground')

/**
 * The first source that has a value wins: the popup's background, then the component's design,
 * then its data. The site background doesn't go through this chain and comes straight from the
 * page. When no source has one, the result is undefined, and the caller then builds no video.
 */
function backgroundOf(id: string, node: StructureNode, $: Read): Background | undefined {
  if (id === SITE_BACKGROUND) return $(pageBackground)?.['ref']
  const popup = $(popupBackgrounds, id) as { background?: Background } | null | undefined
  return popup?.background ?? compDesign(id, $, node)?.['background'] ?? compData(id, $, node)?.['background']
}

/** The settings that a component can have instead of the video. */
const settingNames = ['autoplay', 'loop', 'mute', 'disableAudio', 'animatePoster']
/**
 * A component's setting wins even when it is false, because ?? passes over null and undefined
 * alone. With autoplay false on the component and true on the video, the result is false. A name
 * that is undefined in both places is left out, so the video code can still tell "not set" from
 * false.
 */
const settingsOf = (media: DataItem, properties: Partial<DataItem>): PlaybackSettings =>
  Object.fromEntries(
    settingNames.flatMap(name => {
      const setting = properties[name] ?? media[name]
      return setting === undefined ? [] : [[name, setting]]
    }),
  )

/**
 * A browser without this connection information counts as not saving data, and so does a missing
 * window.
 */
const savesData = (window: Window | undefined): boolean =>
  Boolean((window?.navigator as { connection?: { saveData?: boolean } } | undefined)?.connection?.saveData)
/**
 * This limits what starts without a click: autoplay when a player comes into sight, and the
 * preview on hover. A player's own play() doesn't ask for it.
 */
const mayStart = value($ => {
  const { isPlayingAllowed, componentViewMode } = $(effectiveRenderFlags)
  const isCalm = $(input('AccessibilityAspect/prefersReducedMotion')) || savesData($(windowObject))
  return Boolean(isPlayingAllowed) && componentViewMode !== 'editor' && !isCalm
})

const listen = callbacks((site, id, listener: Parameters<Listen>[0]): void =>
  site.registerBehaviorToExecuteListener(id, listener),
)
const staticVideoUrl = value($ => $(serviceTopology).staticVideoUrl)
const [Behind, Player] = [componentClass(BackgroundVideo), componentClass(PlayerVideo)]

/** Props for players. They start muted if they start by themselves or on hover. */
function playerProps(id: string, settings: PlaybackSettings, $: Read): object {
  const interaction = compProp(id, $)['playerInteraction'] as Interaction | undefined
  // A player without interaction settings has the preview too, since undefined differs from
  // 'none'.
  const isPreviewed = !$(isMobileView) && !$(isMobileDevice) && interaction?.rollIn !== 'none'
  // This replaces the mute value that settingsOf found. As it is a real boolean, the video's own
  // mute setting isn't consulted afterwards either. With autoplay off and rollIn 'none' it is
  // false, and the player starts with sound unless disableAudio is set or the video has none.
  const mute = Boolean(settings.autoplay) || isPreviewed
  return { interaction, isPreviewed: isPreviewed && $(mayStart), settings: { ...settings, mute } }
}

const elements = mapValues(structure, (node, id, $): VNode | undefined => {
  const { mediaRef, fittingType, alignType } = backgroundOf(id, node, $) ?? {}
  const media = mediaRef as VideoItem | undefined
  // Without a video among the parts to render there is no element, even if the media record
  // describes one.
  if (media?.type !== 'QuvVideo' || !renderPartsOf(media, id, $).media.video.includes('video')) return undefined
  const isPlayer = node.componentType === MEDIA_PLAYER
  // Players and the site background skip this check, which applies to the backgrounds of other
  // components.
  if (!isPlayer && id !== SITE_BACKGROUND && !canShowVideo(id, $)) return undefined
  const settings = settingsOf(media, compProp(id, $, node))
  // The key makes Preact mount a new element when the video changes. An update alone would not do,
  // because the surface keeps its file once it has played. The pictureId must match the id of the
  // rendered picture, since a transparent video hides that picture by this id.
  const props = {
    id: `${id}backdropmediavideo`,
    ownerId: id,
    key: media.videoId,
    pictureId: id === SITE_BACKGROUND ? `${id}currentImage` : `${id}backdropmediaimage`,
    media,
    settings,
    fittingType,
    alignType,
    staticVideoUrl: $(staticVideoUrl),
    aspect: $(mediaAspect, id)!,
    listen: $(listen, id)!,
    mayStart: $(mayStart),
  }
  // The player's props are spread last, so that their settings replace the common ones.
  return createElement(
    isPlayer ? Player : Behind,
    isPlayer ? { ...props, ...playerProps(id, settings, $) } : props,
  ) as VNode
})
export const backgroundVideos = record($ =>
  dictionary(
    Object.keys($(structure)).flatMap((id): [string, VNode][] => {
      const element = $(elements, id)
      return element ? [[id, element]] : []
    }),
  ),
)
