// The page's scripts run what may fail in here, so that one of them ends no other.

export function attempt<T>(act: () => T, tell?: (error: unknown) => void): T | undefined {
  try {
    return act()
  } catch (error) {
    tell?.(error)
    return undefined
  }
}

/** Closed frames, and visitors who refuse cookies, let nobody read them. */
export const cookie = ({ document }: Window, name: string): string | undefined =>
  attempt(() => new RegExp(`(?:^|;\\s*)${name}=([^;]*)`).exec(document.cookie)?.[1])
