// All loaded skins by name. Each family of components adds its own when it is loaded.
import type { SkinDefinition, SkinTable } from './skin-utils/format'

const table = new Map<string, SkinDefinition>()
const missed = new Set<string>()
/** The types of components that were drawn empty, because their skin was missing. */
const emptyTypes = new Set<string>()

export const skinsMap = {
  get(name: string | null | undefined, isOptional = false): SkinDefinition | undefined {
    const skin = name ? table.get(name) : undefined
    // Components also ask here for vector shapes, which are stored elsewhere, so those aren't reported as missing.
    if (!skin && name && !isOptional && !name.startsWith('svgshape.') && !missed.has(name)) {
      missed.add(name)
      console.error("Required skin wasn't loaded yet", name)
    }
    return skin
  },
  has: (name: string): boolean => table.has(name),
  /** Adds skins. They replace earlier ones with the same name. */
  addBatch(skins: SkinTable = {}): void {
    for (const [name, skin] of Object.entries(skins)) {
      table.set(name, skin)
      missed.delete(name)
    }
  },
  wasMissedBy: (type: string): void => void emptyTypes.add(type),
  takeEmptyTypes(): string[] {
    const types = [...emptyTypes]
    emptyTypes.clear()
    return types
  },
  names: (): string[] => [...table.keys()],
}
