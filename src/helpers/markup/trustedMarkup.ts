// Pages with a strict security policy ("trusted types") refuse plain texts as markup. There the viewer marks its
// markup as trusted, with a policy named "quv-viewer". All this markup comes from our own components or has been
// filtered.
import type { StrictWindow } from '../../page/globals'

const rules = { createHTML: (markup: string): string => markup, createScriptURL: (address: string): string => address }

let policy: typeof rules | undefined
let isKnown = false

/**
 * The policy, or `undefined` on pages that aren't strict: marking the hundreds of texts of a page would only take time
 * there.
 */
export function markupPolicy(): typeof rules | undefined {
  if (isKnown) return policy
  isKnown = true
  try {
    // Browsers don't tell whether a page is strict, so we try what a strict page forbids.
    document.createElement('template').innerHTML = ''
  } catch {
    policy = (globalThis as StrictWindow).trustedTypes?.createPolicy('quv-viewer', rules)
  }
  return policy
}

const known = new Map<string, string>()

/**
 * Marks markup as trusted. Equal texts give the same object, or the component library would write unchanged markup
 * again.
 */
export function trustedMarkup(markup: string): string {
  const policy = markupPolicy()
  if (!policy) return markup
  const trusted = known.get(markup) ?? policy.createHTML(markup)
  known.set(markup, trusted)
  return trusted
}
