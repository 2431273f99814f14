// How bright the pictures behind a floating menu are, and where they lie.
import { value } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { currentNavigationInfo } from '../../view-model/site/site'
import { compMeasures } from '../../view-model/structure/component'

interface ColorInfo {
  brightness?: number
  alpha?: number
}
interface Measures extends Record<'absoluteTop' | 'absoluteLeft' | 'width' | 'height', number> {
  custom: Record<string, number> | undefined
}
const colorInfo = input('VerticalAnchorsMenuAspect/colorInfo')

/** Of the frame and the page on top. What can hardly be seen does not count. */
export const backgroundColorBoxes = value($ => {
  const roots = ['masterPage', $(currentNavigationInfo)?.pageId]
  return Object.entries(($(colorInfo) ?? {}) as Record<string, ColorInfo>).flatMap(([key, info]) => {
    const [rootId, compId] = key.split('||')
    const { absoluteTop: top, absoluteLeft, width, height, custom } = ($(compMeasures, compId) ?? {}) as Partial<Measures>
    if (!roots.includes(rootId) || absoluteLeft === undefined || (info.alpha ?? 1) < 0.1) return []
    return [
      {
        ...info,
        layout: {
          top, left: absoluteLeft + (custom?.['backgroundLeft'] ?? 0), height,
          width: custom?.['backgroundWidth'] ?? width,
        },
      },
    ]
  })
})
