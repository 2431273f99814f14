// Strict pages refuse plain texts as markup. There, what the viewer writes says under one name, "quv-viewer", that it is meant
// to be markup: it comes from our own components, or has been through a filter.
import type { PageWindow } from '../../page/globals'

const rules = { createHTML: (markup: string): string => markup, createScriptURL: (address: string): string => address }

let policy: typeof rules | undefined
let isKnown = false

/** None on all other pages: few are strict, and a page writes hundreds of texts. */
export function markupPolicy(): typeof rules | undefined {
  if (isKnown) return policy
  isKnown = true
  try {
    // No browser tells the rule. Breaking it does.
    document.createElement('template').innerHTML = ''
  } catch {
    policy = (globalThis as unknown as PageWindow).trustedTypes?.createPolicy('quv-viewer', rules)
  }
  return policy
}

const known = new Map<string, string>()

/** Equal markup is the same object each time: whoever finds another one writes it anew. */
export function trustedMarkup(markup: string): string {
  const policy = markupPolicy()
  if (!policy) return markup
  const trusted = known.get(markup) ?? policy.createHTML(markup)
  known.set(markup, trusted)
  return trusted
}
