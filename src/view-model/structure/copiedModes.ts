// Each copy has modes of its own. Otherwise the pointer over one of them would change all.
import type { StructureNode } from '../../page/records'

interface Modes {
  definitions?: { modeId: string }[]
  overrides?: { modeIds?: string[] }[]
}
const modesOf = (node: StructureNode | undefined): Modes => (node?.modes as Modes | undefined) ?? {}

/** The ids of the modes that these components define. */
export const modeIdsOf = (nodes: readonly (StructureNode | undefined)[]): ReadonlySet<string> =>
  new Set(nodes.flatMap(node => Object.values(modesOf(node).definitions ?? {}).map(({ modeId }) => modeId)))

/** The modes of a copy. Those in `own` get names of their own, and others, such as those of the page, stay. */
export function copiedModes(node: StructureNode, own: ReadonlySet<string>, nameOf: (id: string) => string) {
  const { definitions, overrides, ...modes } = modesOf(node)
  return {
    ...modes,
    ...(definitions && {
      definitions: Object.values(definitions).map(mode => ({ ...mode, modeId: nameOf(mode.modeId) })),
    }),
    ...(overrides && {
      overrides: overrides.map(({ modeIds = [], ...override }) => ({
        ...override,
        modeIds: modeIds.map(id => (own.has(id) ? nameOf(id) : id)),
      })),
    }),
  }
}
