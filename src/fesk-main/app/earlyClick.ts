// Repeats a click from before the viewer was there, which nobody has answered. On phones it is often the one on the menu.

/** After so many milliseconds the visitor doesn't expect an answer any more. */
const PATIENCE = 5000
/** The browser follows links and fills fields, and the page itself sends forms. */
const answered = '[href]:not([href^="javascript:"]), form, input, label, select, textarea, summary, audio, video'

export function answerEarlyClick({ performance, lastClick }: Window): void {
  const [adoption] = performance.getEntriesByName('hydrate complete')
  if (!adoption || !lastClick) return
  const { event, time } = lastClick
  const waited = adoption.startTime - time
  const target = event.target as Element
  // What others have put beside the site answers for itself.
  const isLost = target.closest('#SITE_CONTAINER') && !target.closest(answered)
  if (isLost && waited > 0 && waited < PATIENCE) target.dispatchEvent(new MouseEvent('click', event))
}
