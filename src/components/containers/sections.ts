// Sorts the sections of a responsive page in the document, so that screen readers read them in the right order.
import type { VNode } from 'preact'

const COMP_TYPE = {
  SECTION: 'SECTION',
  REF_COMP: 'REF_COMP',
  HEADER: 'HEADER',
  FOOTER: 'FOOTER',
  PINNED: 'PINNED',
  MAIN: 'MAIN',
  OTHER: 'OTHER',
} as const
type Child = VNode<{ id?: string }>
type Kind = keyof typeof COMP_TYPE

interface ChildGroup {
  type: Kind
  comp: Child
  zIndex?: number | undefined
}
interface MainGroup {
  type: 'MAIN'
  comp: ChildGroup[]
  zIndex?: undefined
}

const kinds: Readonly<Record<string, Kind>> = {
  'responsive.components.Section': 'SECTION',
  'responsive.components.HeaderSection': 'HEADER',
  'responsive.components.FooterSection': 'FOOTER',
}

export function groupChildren(
  children: Child[],
  fixedChildrenIDs: readonly string[],
  types: Readonly<Record<string, string | null | undefined>>,
): ChildGroup[] {
  const fixed = new Set(fixedChildrenIDs)
  return children.map(comp => {
    const id = comp.props.id ?? ''
    return { type: fixed.has(id) ? 'PINNED' : (kinds[types[id] ?? ''] ?? 'OTHER'), comp }
  })
}

/**
 * The order is header, sections, footer, pinned components, others. A header or footer that moved still covers the
 * same parts.
 */
export function reorderDOMForA11y(groups: readonly ChildGroup[]): (ChildGroup | MainGroup)[] {
  const inFlow = groups.filter(({ type }) => type !== 'PINNED')
  const first = (kind: Kind): number => inFlow.findIndex(({ type }) => type === kind)
  const [header, footer, section] = [first('HEADER'), first('FOOTER'), first('SECTION')]
  const footerLeads = footer > -1 && header > -1 && footer < header
  const headerMoves = header > 0 && section < header
  const [headerZ, footerZ] = footerLeads ? [51, 50] : headerMoves ? [50, 51] : []
  const pinnedZ = headerZ && footerZ ? Math.max(headerZ, footerZ) : 50
  const of = (kind: Kind, zIndex?: number): ChildGroup[] =>
    groups.filter(({ type }) => type === kind).map(group => ({ ...group, zIndex }))
  return [
    ...of('HEADER', headerZ),
    { type: 'MAIN', comp: of('SECTION') },
    ...of('FOOTER', footerZ),
    ...of('PINNED', pinnedZ),
    ...of('OTHER'),
  ]
}
