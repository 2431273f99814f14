// The layout of photos. A photo that shows its whole picture is as high as the picture. Any other fills its frame, also
// if the frame grows with the text beside it.
import { type Layouter, setStyle } from '../../layout/layouter'
import { isStretchedHorizontally } from '../../layout/place'

const showsAll = ({ dataset }: HTMLElement): boolean => /^(?:full|fit(?!_))/.test(dataset['displayMode'] ?? '')
const inPixels = (length = ''): number | undefined =>
  /^[\d.]+px$/.test(length) ? Number.parseFloat(length) : undefined

export const photoLayout: Layouter = {
  types: ['wysiwyg.viewer.components.WPhoto', 'wysiwyg.viewer.components.ClipArt'],
  width: 'larger',
  height: 'larger',
  foresee: true,
  keeps: ({ node }) => (showsAll(node) ? 'height' : undefined),
  measure({ id, node, layout, measures }) {
    if (showsAll(node)) measures.height[id] = inPixels(node.style.height) ?? measures.height[id]
    // In a window that becomes narrower, a photo as wide as it also becomes lower.
    else if (layout.aspectRatio && isStretchedHorizontally(layout))
      measures.height[id] = layout.aspectRatio * measures.width[id]!
  },
  patch({ id, node, measures, part }) {
    const link = part('link')
    const height = measures.height[id]! - Number(node.dataset['contentPaddingVertical'])
    // Without a height in pixels, the picture follows its frame by itself. Parts of a pixel need no other picture.
    const drawn = inPixels(link?.style.height)
    if (showsAll(node) || !drawn || Math.abs(height - drawn) < 1) return
    setStyle(link, { height })
    setStyle(part('img'), { height })
  },
}
