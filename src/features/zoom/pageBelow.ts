// The navigation that leads back to the page without the open picture.
import type { NavigationInfo } from '../../page/records'

export const withoutZoom = ({
  imageZoom,
  pageItemId,
  title,
  pageItemAdditionalData,
  anchorData,
  restoreScrollTo,
  ...page
}: NavigationInfo = {}): NavigationInfo => page
