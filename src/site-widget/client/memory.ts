// What the frame remembers from one page to the next. Storage may be full or forbidden: then it lasts as long as the
// page.
export type FrameStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> | undefined

export function createMemory(storage: FrameStorage) {
  const forgetful = new Map<string, string>()
  return {
    read(key: string): string {
      try {
        return storage?.getItem(key) ?? forgetful.get(key) ?? ''
      } catch {
        return forgetful.get(key) ?? ''
      }
    },
    /** An empty text is forgotten. */
    keep(key: string, value: string): void {
      forgetful.set(key, value)
      try {
        if (value) storage?.setItem(key, value)
        else storage?.removeItem(key)
      } catch {
        // It stays in `forgetful`.
      }
    },
  }
}
export type Memory = ReturnType<typeof createMemory>
