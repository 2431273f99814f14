// The module with which external packages play animations on the running site.
import type { Behavior, SiteApi } from './behaviorServices'

const onAspect =
  (name: string) =>
  (siteAPI: SiteApi, ...args: unknown[]): unknown =>
    siteAPI.getSiteAspect('animationsAspect')?.[name]?.(...args)

/** Without animations, nothing is hidden, and callbacks for the end of an animation are called at once. */
export const animationsService = {
  playAnimations(
    siteAPI: SiteApi,
    group: string | undefined,
    behaviors: readonly Behavior[],
    clear?: boolean,
    callback?: () => unknown,
  ): unknown {
    const aspect = siteAPI.getSiteAspect('animationsAspect')
    return aspect ? aspect['playAnimations']!(group, behaviors, clear, callback) : callback?.()
  },
  hideElementsByAnimationType: onAspect('hideElementsByAnimationType'),
  revertHideElementsByAnimations: onAspect('revertHideElementsByAnimations'),
  stopAndClearAnimations: onAspect('stopAndClearAnimations'),
  isAnimationPlayable: (siteAPI: SiteApi, behavior: Behavior): boolean =>
    Boolean(onAspect('isAnimationPlayable')(siteAPI, behavior)),
}
