// Rare props about pictures and videos, mostly those behind pages, popups and boxes.
import { mapValues, type Read, value } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { pageBackground } from '../../site/pages'
import { compDesign } from '../../structure/component'
import { compTypes } from '../../structure/structure'
import { canPlayInline, playbackConfigOf, playbackFormatOf, renderPartsOf } from '../../styles/backgroundMedia'
import { always, type ComponentProps, type SiteProps } from '../rows'

/**
 * Describes the media behind the page and behind single components, in two tables built alike.
 * siteMedia finds the media item of the page's background and mediaOf that of a component's
 * design. Both pass it, possibly undefined, to the same functions for render parts, playback
 * format and playback settings.
 */
const siteMedia = value($ => $(pageBackground)?.['ref']?.mediaRef as DataItem | undefined)

/**
 * The site's background is no component, so the fixed name 'SITE_BACKGROUND' takes the place that
 * a component's id has in mediaCompProps.
 */
export const mediaProps = {
  'Media.lazyLoad': always(true),
  'Media.SiteBackground.renderParts': value($ => renderPartsOf($(siteMedia), 'SITE_BACKGROUND', $)),
  'Media.SiteBackground.playbackFormat': value($ => playbackFormatOf($(siteMedia))),
  'Media.SiteBackground.playbackConfig': value($ => playbackConfigOf($(siteMedia), $)),
  'Media.SiteBackground.playbackUrl': always(''),
} satisfies SiteProps

const mediaOf = (id: string, $: Read): DataItem | undefined => compDesign(id, $)?.['background']?.mediaRef

/**
 * Render parts and playback settings are mapped over compTypes, which gives one entry for each
 * component id, while the playback format is worked out directly in its row.
 */
export const mediaCompProps = {
  'Media.renderParts': mapValues(compTypes, (_, id, $) => renderPartsOf(mediaOf(id, $), id, $)),
  'Media.canVideoPlayInline': canPlayInline,
  'Media.playbackFormat': (id, $) => playbackFormatOf(mediaOf(id, $)),
  'Media.playbackConfig': mapValues(compTypes, (_, id, $) => playbackConfigOf(mediaOf(id, $), $)),
  'Media.playbackUrl': () => '',
} satisfies ComponentProps
