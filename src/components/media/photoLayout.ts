// The layout of photos. A photo that shows its whole picture is as high as the picture. Any other fills its frame, also
// if the frame grows with the text beside it.
import { type ComponentInLayout, type Layouter, setStyle } from '../../layout/layouter'
import { isStretchedHorizontally } from '../../layout/place'

/** Whether a photo keeps its shape in every window: one that becomes narrower also becomes lower. */
const followsWindow = ({ layout }: ComponentInLayout): boolean =>
  Boolean(layout.aspectRatio) && isStretchedHorizontally(layout)
const showsAll = (photo: ComponentInLayout): boolean =>
  /^(?:full|fit(?!_))/.test(photo.node.dataset['displayMode'] ?? '') && !followsWindow(photo)
const inPixels = (length = ''): number | undefined =>
  /^[\d.]+px$/.test(length) ? Number.parseFloat(length) : undefined

export const photoLayout: Layouter = {
  types: ['wysiwyg.viewer.components.WPhoto', 'wysiwyg.viewer.components.ClipArt'],
  width: 'larger',
  height: 'larger',
  foresee: true,
  keeps: photo => (showsAll(photo) ? 'height' : undefined),
  measure(photo) {
    const { id, node, layout, measures } = photo
    if (showsAll(photo)) measures.height[id] = inPixels(node.style.height) ?? measures.height[id]
    else if (followsWindow(photo)) measures.height[id] = layout.aspectRatio! * measures.width[id]!
  },
  patch(photo) {
    const { id, node, measures, part } = photo
    const link = part('link')
    const height = measures.height[id]! - Number(node.dataset['contentPaddingVertical'])
    // Without a height in pixels, the picture follows its frame by itself. Parts of a pixel need no other picture.
    const drawn = inPixels(link?.style.height)
    if (showsAll(photo) || !drawn || Math.abs(height - drawn) < 1) return
    setStyle(link, { height })
    setStyle(part('img'), { height })
  },
}
