// Runs code of the page's scripts that may fail, so that the code after it still runs.
export function attempt<T>(act: () => T, tell?: (error: unknown) => void): T | undefined {
  try {
    return act()
  } catch (error) {
    tell?.(error)
    return undefined
  }
}

/** The value of a cookie. In sandboxed frames, and where the visitor has blocked cookies, reading them throws. */
export const cookie = ({ document }: Window, name: string): string | undefined =>
  attempt(() => new RegExp(`(?:^|;\\s*)${name}=([^;]*)`).exec(document.cookie)?.[1])
