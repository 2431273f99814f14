// The props of popups.
import { mapValues, type Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { isMobileView } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'
import { compData } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'
import { playbackConfigOf, playbackFormatOf, renderPartsOf } from '../../view-model/styles/backgroundMedia'

/** The picture or video behind a popup. */
const popupMediaOf = (id: string, $: Read): DataItem | undefined =>
  compData(id, $)?.['pageBackgrounds']?.[$(isMobileView) ? 'mobile' : 'desktop']?.ref?.mediaRef

export const componentProps = {
  'Media.Popup.renderParts': mapValues(compTypes, (_, id, $) => renderPartsOf(popupMediaOf(id, $), id, $)),
  'Media.Popup.playbackFormat': (id, $) => playbackFormatOf(popupMediaOf(id, $)),
  'Media.Popup.playbackConfig': mapValues(compTypes, (_, id, $) => playbackConfigOf(popupMediaOf(id, $), $)),
  'Media.Popup.playbackUrl': () => '',
} satisfies ComponentProps
