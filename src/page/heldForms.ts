// Holds back forms that the visitor sends before the viewer has loaded. The browser would reload the page, with the
// form's content in the address.

/** Returns a function that sends the last form, to be called when the viewer has adopted the page. */
export function holdForms(document: Document): () => void {
  let isLive = false
  let held: SubmitEvent | undefined
  document.addEventListener(
    'submit',
    event => {
      // Forms with an `action` belong to the owner's own markup, and don't need the viewer.
      if ((event.target as HTMLFormElement).hasAttribute('action')) return
      event.preventDefault()
      if (!isLive) held = event
    },
    true,
  )
  // If the visitor continues to write, the form isn't sent.
  document.addEventListener('input', () => (held = undefined), true)
  return () => {
    isLive = true
    const { target, submitter } = held ?? {}
    held = undefined
    const form = target as HTMLFormElement | undefined
    if (!form?.isConnected) return
    if (form.requestSubmit) form.requestSubmit(submitter?.isConnected ? submitter : null)
    // Safari before 16.
    else form.dispatchEvent(new Event('submit', { bubbles: true, cancelable: true }))
  }
}
