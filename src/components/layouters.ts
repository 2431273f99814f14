// How everyday components are laid out.
import type { Layouter } from '../layout/layouter'
import { siteButtonLayout } from './basic/siteButtonLayout'

export const everydayLayouters: readonly Layouter[] = [siteButtonLayout]
