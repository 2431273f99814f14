// Signs that a program drives the browser.

export function isMaybeBot({ navigator }: { navigator: Pick<Navigator, 'webdriver' | 'languages'> }): boolean {
  return (
    navigator.webdriver || navigator.languages?.length === 0 || hasOpenList(navigator.languages) || isForeignEngine()
  )
}

/** Browsers freeze the list of languages. Who only plays a browser forgets it. */
function hasOpenList(languages: readonly string[]): boolean {
  try {
    return (languages as string[]).push('hello') > 0
  } catch {
    return false
  }
}

/** Engines name themselves in the traces of errors. */
const isForeignEngine = (): boolean => /phantom|\bnode[^_]/i.test(new Error().stack ?? '')
