// The skins by name. Every family of components adds its own when it loads.
import type { SkinDefinition, SkinTable } from './skin-utils/format'

const table = new Map<string, SkinDefinition>()
const missed = new Set<string>()

export const skinsMap = {
  get(name: string | null | undefined): SkinDefinition | undefined {
    const skin = name ? table.get(name) : undefined
    // Vector shapes are asked for by the same way, and live elsewhere.
    if (!skin && name && !name.startsWith('svgshape.') && !missed.has(name)) {
      missed.add(name)
      console.error("Required skin wasn't loaded yet", name)
    }
    return skin
  },
  has: (name: string): boolean => table.has(name),
  /** A later skin of the same name replaces the earlier. */
  addBatch(skins: SkinTable = {}): void {
    for (const [name, skin] of Object.entries(skins)) {
      table.set(name, skin)
      missed.delete(name)
    }
  },
  names: (): string[] => [...table.keys()],
}
