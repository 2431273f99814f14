// Guesses whether a program drives the browser.
export function isMaybeBot({ navigator }: { navigator: Pick<Navigator, 'webdriver' | 'languages'> }): boolean {
  return (
    navigator.webdriver || navigator.languages?.length === 0 || hasOpenList(navigator.languages) || isForeignEngine()
  )
}

/** Browsers freeze the list of languages. Programs that imitate a browser often don't. */
function hasOpenList(languages: readonly string[]): boolean {
  try {
    return (languages as string[]).push('hello') > 0
  } catch {
    return false
  }
}

/** Other JavaScript engines are named in the stack traces of errors. */
const isForeignEngine = (): boolean => /phantom|\bnode[^_]/i.test(new Error().stack ?? '')
