// Style sheets of whole pages. A service compiles them from the source of the page's styles.
import { siteData } from '../../view-model/data/data'
import { feature } from '../../view-model/feature'
import * as model from './model'

export const pageStyles = feature({
  state: { pagesCss: {} as Record<string, string> },
  setters: { setPageCss: 'pagesCss/*' },
  model,
  wanted: ($): boolean =>
    Object.values($(siteData.theme_data) ?? {}).some(({ style }) => Object.hasOwn(style?.properties ?? {}, '$dp-css')),
  isAwaited: true,
  late: () => import('./late'),
})
