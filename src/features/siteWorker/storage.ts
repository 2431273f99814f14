// Stores values for site code: in the browser, or in memory until the page is closed.

/** All keys begin with it. */
export const PREFIX = 'platform_app_'

interface Store {
  keys(): string[]
  get(key: string): string | null
  set(key: string, value: string): void
}
export type StorageArea = 'localStorage' | 'sessionStorage' | 'memoryStorage'

export interface PlatformStorage {
  /** All three areas as JSON, for the worker in which site code runs. */
  serialize(): string
  setItem(area: StorageArea, key: string, value: unknown): void
}

type StoringWindow = Pick<Window, 'localStorage' | 'sessionStorage'>
const storages = new WeakMap<StoringWindow, PlatformStorage>()
/** The host starts workers with what the viewer stores, so both use the same storage. */
export function platformStorage(window: StoringWindow): PlatformStorage {
  const storage = storages.get(window) ?? createPlatformStorage(window)
  storages.set(window, storage)
  return storage
}

function createPlatformStorage(window: StoringWindow): PlatformStorage {
  const stores: Record<StorageArea, Store> = {
    localStorage: inBrowser(() => window.localStorage),
    sessionStorage: inBrowser(() => window.sessionStorage),
    memoryStorage: inMemory(),
  }
  const entriesOf = (area: StorageArea) => {
    const store = stores[area]
    const keys = store.keys().filter(key => key.startsWith(PREFIX))
    return Object.fromEntries(keys.map(key => [key.slice(PREFIX.length), store.get(key)]))
  }
  return {
    setItem: (area, key, value) => stores[area].set(PREFIX + key, String(value)),
    serialize: () =>
      JSON.stringify({
        local: entriesOf('localStorage'),
        session: entriesOf('sessionStorage'),
        memory: entriesOf('memoryStorage'),
      }),
  }
}

function inMemory() {
  const items = new Map<string, string>()
  return {
    keys: () => [...items.keys()],
    get: (key: string) => items.get(key) ?? null,
    set: (key: string, value: string) => void items.set(key, value),
    remove: (key: string) => void items.delete(key),
  }
}

/**
 * Private windows and sandboxed iframes may refuse to store anything, and a full storage refuses what is new. That is
 * kept in memory, in front of what the browser has.
 */
function inBrowser(open: () => Storage | undefined): Store {
  const memory = inMemory()
  let storage: Storage | undefined
  try {
    storage = open()
  } catch {}
  return {
    keys: () => [...new Set([...Object.keys(storage ?? {}), ...memory.keys()])],
    get: key => memory.get(key) ?? storage?.getItem(key) ?? null,
    set(key, value) {
      memory.set(key, value)
      try {
        storage!.setItem(key, value)
        memory.remove(key)
      } catch {}
    },
  }
}
