// Players of our own videos: the video, and its controls over it.
import { el, type SkinTable, skin } from '../../componentsCore/skin-utils/format'
import { content, fill } from '../shared/rules'

export const playerSkins: SkinTable = {
  'skins.viewer.bgVideo.iframeVideoSkin': skin({
    parts: [el('div#video'), el('div#poster')],
    exports: { poster: { skin: 'skins.core.ImageNewSkinZoomable' } },
  }),
  'skins.viewer.mediaPlayerDefaultSkin': skin({
    parts: [el('div#container', {}, el('div#background')), el('div#inlineContentParent', {}, content)],
    css: {
      '%container': fill,
      // In full screen, the controls keep their size and are at the bottom.
      '%:fullscreen': 'background:#000;',
      // A film that fills a phone's window would lose two thirds of its width, so it keeps its shape.
      '%:fullscreen > %container':
        'margin:auto;width:min(100vw, 100vh*var(--shape));height:auto;aspect-ratio:var(--shape);',
      '%:fullscreen > %inlineContentParent':
        'position:absolute !important;inset:auto auto 0 50% !important;transform:translateX(-50%);',
    },
  }),
}
