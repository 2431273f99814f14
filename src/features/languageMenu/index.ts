// The menu of the site's languages. The browser's own list works before its code is there, so the page doesn't wait.
import { feature } from '../../view-model/feature'

const packages = ['languageSelector']

export const languageMenu = feature({
  late: () => import('./late'),
  props: () => import('./props'),
  packages,
  withOwnProps: packages,
  afterFirstRender: packages,
})
