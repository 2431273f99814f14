// What no other script of the page may suffer from.

/** A failure is told, and ends nobody else. */
export function quietly(act: () => void): void {
  try {
    act()
  } catch (error) {
    console.error(error)
  }
}

/** The scripts of the page's body have run by then. */
export function whenRead(document: Document, act: () => void): void {
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', act)
  else act()
}

/** Closed frames, and visitors who refuse cookies, let nobody read them. */
export function cookiesOf(document: Document): string {
  try {
    return document.cookie
  } catch {
    return ''
  }
}
