// The bar of linked icons. Its pictures come last anyway, so the page doesn't wait for its code.
import { feature } from '../../view-model/feature'

const packages = ['linkBar']

export const linkBar = feature({
  late: () => import('./late'),
  packages,
  withOwnProps: packages,
  afterFirstRender: packages,
})
