// Slide shows: buttons over the picture, and the looks of their slides.
import { el, extend, type SkinTable, skin, transition } from '../../componentsCore/skin-utils/format'
import { wearing } from './itemParts'

const slideShow = skin({
  parts: [el('div#itemsContainer'), el('div#buttonPrev'), el('div#buttonNext'), el('div#counter'), el('div#autoplay')],
  // Slides cover the ring of their link, and are cut off at their edges.
  css: { '%itemsContainer:has(:focus-visible)': 'outline:auto;' },
})
const controls = '%buttonPrev,%buttonNext,%autoplay'
/** Slide shows that differ only in their slides. */
const quiet = extend(slideShow, {
  params: { trans: transition('opacity 0.4s ease 0s') },
  css: {
    [`${controls},%counter`]: 'color:#fff;background-color:rgba(0, 0, 0, 0.35);z-index:1;[trans]',
    [controls]: 'cursor:pointer;opacity:0.7;',
    '%buttonPrev:hover,%buttonNext:hover,%autoplay:hover': 'opacity:1;',
  },
})

const [folder, items] = ['wysiwyg.viewer.skins.gallery.', 'wysiwyg.viewer.skins.displayers.']
const [olderFolder, olderItems] = ['skins.viewer.gallery.', 'skins.viewer.displayers.']
const OVERLAY = 'SlideTextOverlayDisplayer'

export const slideShowSkins: SkinTable = {
  ...wearing(
    quiet,
    folder,
    {
      SlideShowTextOverlay: OVERLAY,
      SlideShowTextFloating: 'SlideTextFloatingDisplayer',
      SlideShowTextBottom: 'SlideShowTextBottomDisplayer',
      SlideShowTextRight: 'SlideTextRightDisplayer',
      SlideShowPolaroid: 'SlideShowPolaroidDisplayer',
      SlideShowGallerySloopy: 'SlideShowSloopyDisplayer',
      SlideShowGalleryLiftedShadowSkin: 'SlideShowDisplayerLiftedShadowSkin',
      // These have no slides of their own.
      SlideShowGallerySimple: OVERLAY,
      FrameShowGallery: OVERLAY,
      RibbonsSlideShow: OVERLAY,
      RoundSlideShowGallery: OVERLAY,
    },
    items,
  ),
  ...wearing(
    quiet,
    olderFolder,
    { SlideShowIron: 'SlideIronDisplayer', SlideShowScotchTape: 'SlideScotchTapeDisplayer' },
    olderItems,
  ),
  ...wearing(
    quiet,
    olderFolder,
    { BlogSlideShow: OVERLAY, SlideShowCleanAndSimple: OVERLAY, SlideShowCleanAndSimple2: OVERLAY },
    items,
  ),
  'wysiwyg.viewer.skins.SlideShowGallerySkin': extend(slideShow, {
    css: {
      // Light enough for the picture behind, and dense enough for the signs to be read on it.
      [`${controls},%counter`]: 'color:#333;background-color:rgba(255, 255, 255, 0.65);',
      [controls]: 'cursor:pointer;',
      '%buttonPrev:hover,%buttonNext:hover,%autoplay:hover': 'background-color:#fff;',
    },
    exports: { imageItem: { skin: 'wysiwyg.viewer.skins.displayers.DetailedDisplayerSkin' } },
  }),
}
