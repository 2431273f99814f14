// The navigation that leads back to the page without the open picture.
import type { NavigationInfo } from '../../page/records'
import { pageOnly } from '../../view-model/site/site'

export function withoutZoom(info: NavigationInfo | undefined): NavigationInfo {
  const { imageZoom, pageItemId, title, pageItemAdditionalData, ...page } = pageOnly(info)
  return page
}
