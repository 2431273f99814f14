// After a release, the server no longer has the files that an open page hasn't loaded yet. Then the browser loads the
// next page as a whole, which brings the new release. See `lastRelease.ts`, which loads right after the first render.
import type { HostInstance } from '../../host-model'

export function followReleases(window: Window, host: HostInstance): void {
  /** The build lets us know which file didn't come. */
  const hear = async ({ detail: file }: CustomEvent<string>): Promise<void> => {
    const { status } = await window.fetch(file, { method: 'HEAD', cache: 'no-store' })
    const { feskInstance: viewer } = host.$model
    if (![404, 410].includes(status) || !viewer || viewer.$model.NavigationBaseAspect.isOff) return
    viewer.setIsNavigationOff(true)
    const { leaveRelease } = await import('./lastRelease')
    leaveRelease(window, host, viewer)
  }
  // Without a connection, nobody knows whether the file is still there.
  window.addEventListener('quv-code-missing', event => void hear(event as CustomEvent<string>).catch(() => {}))
}
