// Forms that a visitor sends before the viewer can. The browser would leave the page, with all that he wrote in the
// new address. So they wait for the viewer.

/** Returns a function that sends the last of them, to be called when the page is live. */
export function holdForms(document: Document): () => void {
  let isLive = false
  let held: SubmitEvent | undefined
  document.addEventListener('submit', event => {
    // Those with an address of their own were written by the site's owner, and don't need the viewer.
    if ((event.target as HTMLFormElement).hasAttribute('action')) return
    event.preventDefault()
    if (!isLive) held = event
  }, true)
  // Who goes on writing isn't done yet.
  document.addEventListener('input', () => (held = undefined), true)
  return () => {
    isLive = true
    const { target, submitter } = held ?? {}
    held = undefined
    const form = target as HTMLFormElement | undefined
    if (form?.isConnected) form.requestSubmit(submitter?.isConnected ? submitter : null)
  }
}
