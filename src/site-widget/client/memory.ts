// What the visitor's browser remembers for the chat. The page around keeps it, because browsers refuse storage to frames
// of other sites. Where that is forbidden too, the memory lasts as long as the frame.
export interface Store {
  getAllItems(): Promise<unknown>
  setItem(key: string, value: unknown): Promise<unknown>
  removeItem(key: string): Promise<unknown>
}

/** The chat doesn't wait longer for what was kept. */
const PATIENCE = 2000

export type Memory = ReturnType<typeof createMemory>

export function createMemory(store: Store) {
  const known = new Map<string, unknown>()
  const loaded = store.getAllItems().then(
    found => {
      // What was changed meanwhile is newer.
      for (const [key, value] of Object.entries(found ?? {})) if (!known.has(key)) known.set(key, value)
    },
    () => {},
  )
  return {
    /** Resolves when all is known. */
    ready: Promise.race([loaded, new Promise<void>(resolve => setTimeout(resolve, PATIENCE))]),
    read: (key: string): unknown => known.get(key),
    /** The keys that begin with these words. */
    keysOf: (beginning: string): string[] =>
      [...known].flatMap(([key, value]) => (key.startsWith(beginning) && value !== undefined ? [key] : [])),
    keep(key: string, value: unknown): void {
      known.set(key, value)
      void store.setItem(key, value).catch(() => {})
    },
    forget(key: string): void {
      if (known.get(key) === undefined) return
      known.set(key, undefined)
      void store.removeItem(key).catch(() => {})
    },
  }
}
