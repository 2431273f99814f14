// How everyday components are laid out.
import type { Layouter } from '../layout/layouter'
import { siteButtonLayout } from './basic/siteButtonLayout'
import { columnLayout, mediaContainerLayout, stripLayout } from './containers/stripLayout'

export const everydayLayouters: readonly Layouter[] = [siteButtonLayout, stripLayout, columnLayout, mediaContainerLayout]
