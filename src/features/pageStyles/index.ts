// Style sheets of whole pages. A service compiles them from the source of the page's styles.
import { siteData } from '../../view-model/data/data'
import { feature } from '../../view-model/feature'
import * as model from './model'

/** The editor writes one of these into the styles that the service compiles. */
const marks = ['$dp-css', '$dr-css']

export const pageStyles = feature({
  state: { pagesCss: {} as Record<string, string> },
  setters: { setPageCss: 'pagesCss/*' },
  model,
  wanted: ($): boolean =>
    Object.values($(siteData.theme_data) ?? {}).some(({ style }) =>
      marks.some(mark => Object.hasOwn(style?.properties ?? {}, mark)),
    ),
  isAwaited: true,
  late: () => import('./late'),
})
