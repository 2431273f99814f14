// Repeats a click from before the viewer was there, which nobody has answered. On phones it is often the one on the menu.

/** After so many milliseconds the visitor doesn't expect an answer any more. */
const PATIENCE = 5000

export function answerEarlyClick({ performance, lastClick }: Window): void {
  const [adoption] = performance.getEntriesByName('hydrate complete')
  if (!adoption || !lastClick) return
  const waited = adoption.startTime - lastClick.time
  const button = (lastClick.target as Element).closest<HTMLElement>('button,[role="button"],a')
  // What others have put beside the site answers for itself, the browser follows links, and the page sends forms.
  if (!button?.closest('#SITE_CONTAINER') || button.closest('[href],form')) return
  if (waited > 0 && waited < PATIENCE) button.click()
}
