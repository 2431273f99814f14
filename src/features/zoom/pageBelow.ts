// The page below the open picture: the navigation that leads back to it, and its rest meanwhile.
import { letRest } from '../../componentsCore'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'
import type { NavigationInfo } from '../../page/records'
import { pageOnly } from '../../view-model/site/site'

export function withoutZoom(info: NavigationInfo | undefined): NavigationInfo {
  const { imageZoom, pageItemId, title, pageItemAdditionalData, ...page } = pageOnly(info)
  return page
}

/** The container of the dialog has others that can open above it. Applications open theirs in the page itself. */
export function letPageRest(dialog: Element): () => void {
  const container = document.getElementById(ASPECT_COMPS_CONTAINER_ID)
  const others = [...(container?.parentElement?.children ?? [])]
  return letRest(
    others.filter(other => other !== container && !other.contains(dialog)),
    dialog,
  )
}
