import { value } from '../../model-runtime'
import { input } from '../input/inputModel'
import { innerDimensions, screenSize, windowSize } from './screen'

const scrollPosition = input('WindowScrollAspect/position')
/** The facts about the window that site code can ask for. */
export const windowBoundingRect = value($ => {
  const [measured, screen] = [$(windowSize), $(screenSize)]
  return {
    window: $(innerDimensions),
    scroll: $(scrollPosition),
    document: { width: measured.width || screen.width, height: measured.height || screen.height },
  }
})
