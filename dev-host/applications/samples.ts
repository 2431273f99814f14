// What "/applications" sends with a call, unless somebody writes something else.
import { fromApplications, type Row } from '../../src/frames/protocol'
import { uuid } from '../oldSite/records'
import { dataForms } from './mill/messages'

/** What the example site has in place of the pages, applications and addresses that these messages name. */
const here = {
  rooms: 'pots',
  products: 'courses',
  name: 'seats-days',
  [uuid(140)]: 'seats-at-the-wheel',
  'https://apps.example/sizes': `${location.origin}/applications/seats/bring`,
}

export const sampleFor = (type: string): unknown => {
  const data = dataForms[type]?.find(form => form !== undefined) ?? {}
  const text = Object.entries(here).reduce(
    (text, [name, own]) => text.replaceAll(`"${name}"`, `"${own}"`).replaceAll(`"#${name}"`, `"#${own}"`),
    JSON.stringify(data),
  )
  return JSON.parse(text)
}

export const calls: readonly (readonly [type: string, row: Row])[] = Object.entries<Row>(fromApplications.calls)

/** Older libraries send these, but know the answers themselves, so nobody answers. */
export { silent as unanswered } from './mill/messages'
