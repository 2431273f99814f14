// The views of a designed list. Each part has one for the list and one for its items, and can have others for phones.
import { isRecord, own } from '../../../helpers/records'
import { LIST, type PartDefinition, type Repository, type ViewDefinition, viewKey } from './repository'

/** The view for the list, and the one for the items under their type. */
export function getPartViews(
  descriptor: Repository | undefined | null,
  part: PartDefinition | undefined | null,
  format: '' | 'Mobile',
): Record<string, ViewDefinition | undefined> | null {
  if (!descriptor) return null
  if (!part) return {}
  const { views } = descriptor
  const viewFor = (type: string | undefined): ViewDefinition | undefined => {
    const view = own(views, `${type}|${part.viewName}|${format}`) ?? own(views, viewKey(type, part.viewName))
    return view && fillViewDefMissingIDs(view).view
  }
  return { [LIST]: viewFor(LIST), ...(part.type && { [part.type]: viewFor(part.type) }) }
}

const isView = (value: unknown): value is ViewDefinition => isRecord(value)
type Visit = (inner: unknown) => unknown
const each = (section: unknown, visit: Visit): unknown => {
  if (Array.isArray(section)) return section.map(visit)
  return isRecord(section)
    ? Object.fromEntries(Object.entries(section).map(([key, inner]) => [key, visit(inner)]))
    : section
}

/**
 * Gives each part of a view an id: its own, else the name of the data that it shows, else a number. `count` is the
 * number of parts.
 */
function fillViewDefMissingIDs(root: ViewDefinition): { view: ViewDefinition; count: number } {
  let count = 0
  const filled: Visit = definition => {
    if (!isView(definition)) return definition
    const { id, data, comp } = definition
    const named = { ...definition, id: id ?? (data as string | undefined) ?? `def_${count}` }
    count++
    return isRecord(comp) ? { ...named, comp: inside(comp) } : named
  }
  const inside = (comp: NonNullable<ViewDefinition['comp']>) => {
    const { items, templates, cases, columns } = comp
    return {
      ...comp,
      ...(items !== undefined && { items: each(items, filled) }),
      ...(templates !== undefined && { templates: each(templates, filled) }),
      ...(cases !== undefined && { cases: each(cases, one => (Array.isArray(one) ? one.map(filled) : filled(one))) }),
      ...(comp.name === 'Table' && { columns: each(columns, column => withCells(column, filled)) }),
    }
  }
  const view = filled(root) as ViewDefinition
  return { view, count }
}
function withCells(column: unknown, filled: Visit): unknown {
  if (!isRecord(column)) return column
  const cells = ['item', 'header', 'footer'].filter(name => column[name] !== undefined)
  return { ...column, ...Object.fromEntries(cells.map(name => [name, filled(column[name])])) }
}
