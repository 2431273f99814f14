// Lists which fields of an item refer to other items, in the form that external packages use. If the other item
// doesn't exist, fields with `false` become null, and fields with `true` keep the reference.
import { type FieldRule, referenceFields } from '../../view-model/data/referenceFields'

export type Refs = { readonly [field: string]: boolean | Refs }
type RefsByType = Readonly<Record<string, Refs>>

const refsOf = (fields: Readonly<Record<string, FieldRule>>): Refs =>
  Object.fromEntries(
    Object.entries(fields).map(([name, rule]) => [name, typeof rule === 'string' ? rule === 'refOrId' : refsOf(rule)]),
  )
const groupOf = (map: keyof typeof referenceFields): RefsByType =>
  Object.fromEntries(Object.entries(referenceFields[map] ?? {}).map(([type, fields]) => [type, refsOf(fields)]))

export const dataRefs = {
  Data: {
    ...groupOf('document_data'),
    AnchorLink: { anchorDataId: true, pageId: false },
    PageLink: { pageId: false },
    Menu: { items: false },
  } as RefsByType,
  Design: groupOf('design_data'),
  Properties: groupOf('component_properties'),
  Style: groupOf('theme_data'),
}

const groups: Readonly<Record<string, RefsByType>> = {
  document_data: dataRefs.Data,
  design_data: dataRefs.Design,
  component_properties: dataRefs.Properties,
}
export const refsOfType = (map: string, type: unknown): Refs | undefined => {
  const group = Object.hasOwn(groups, map) ? groups[map] : undefined
  return group && typeof type === 'string' && Object.hasOwn(group, type) ? group[type] : undefined
}

/** The types whose references are not followed when an item is copied. */
const keptWhole = ['AnchorLink', 'PageLink', 'linkList', 'StyledText']
export const getDataRefsForDataItems = (map: string, type: string): Refs | null =>
  (!keptWhole.includes(type) && refsOfType(map, type)) || null
