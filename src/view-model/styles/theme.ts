// The site's theme: its colours and fonts.
import { pickItems, record, value } from '../../model-runtime'
import { data } from '../data/data'
import { currentRootIds } from '../site/site'

interface ThemeData {
  color?: string[]
  font?: string[]
}
/** Without a theme, skins keep their rules, and leave out the colours and fonts that it would name. */
const noTheme: ThemeData = {}
export const themeData = value($ => ($(data.theme_data, 'THEME_DATA') as ThemeData | undefined) ?? noTheme)
export const themeColors = value($ => $(themeData).color ?? [])
export const themeFonts = value($ => $(themeData).font ?? [])

/** The theme items that belong to the shown pages. */
export const themeItems = record($ => {
  const pageIds: unknown[] = $(currentRootIds)
  return pickItems($(data.theme_data), item => pageIds.includes(item.metaData?.['pageId']))
})
