// After a release, the server no longer has the files that an open page hasn't loaded yet. Then the browser loads the
// next page as a whole, which brings the new release.
import type { HostInstance } from '../../host-model'
import { navigationInfos, navigationUrl } from '../../host-model/viewer'
import { isAlike } from '../../model-runtime'

export function followReleases(window: Window, host: HostInstance): void {
  /** The build lets us know which file didn't come. */
  const hear = async ({ detail: file }: CustomEvent<string>): Promise<void> => {
    const { status } = await window.fetch(file, { method: 'HEAD', cache: 'no-store' })
    const { feskInstance: viewer } = host.$model
    if (![404, 410].includes(status) || !viewer || viewer.$model.NavigationBaseAspect.isOff) return
    viewer.setIsNavigationOff(true)
    void import('../../helpers/visitor/notice').then(({ followRelease }) => followRelease(window)).catch(() => {})
    const next = host.$read(navigationInfos)
    // A popup may have opened by itself. Who misses its code finds a notice.
    if (next.popupPage || isAlike(next, viewer.$model.navigationInfos)) return
    // The visitor is on the way to a page that would miss this code.
    if (next.primaryPage?.skipHistory) window.location.reload()
    else window.location.assign(host.$read(navigationUrl))
  }
  // Without a connection, nobody knows whether the file is still there.
  window.addEventListener('quv-code-missing', event => void hear(event as CustomEvent<string>).catch(() => {}))
}
