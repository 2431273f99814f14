// Checks how the components of the master page are grouped and ordered.
import { h } from 'preact'
import { expect, test } from 'vitest'
import { getMasterPageChildrenGroups, inVisualOrder } from './masterPageGroups'
import { groupChildren, reorderDOMForA11y } from './sections'

const short: Record<string, string> = {
  header: 'SITE_HEADER',
  pages: 'PAGES_CONTAINER',
  footer: 'SITE_FOOTER',
  bar: 'QUICK_ACTION_BAR',
}
/** Groups the children that are listed in `text`. "!" marks a fixed component, "!!" one that is also docked. */
function groupsOf(text: string, isMobileView = false) {
  const words = text.split(' ').map(word => ({ id: short[word.replace(/!/g, '')] ?? word.replace(/!/g, ''), word }))
  const layouts = Object.fromEntries(
    words.map(({ id, word }) => [
      id,
      { fixedPosition: word.includes('!'), ...(word.includes('!!') && { docked: {} }) },
    ]),
  )
  return {
    layouts,
    groups: getMasterPageChildrenGroups(
      words.map(({ id }) => id),
      layouts,
      isMobileView,
    ),
  }
}
const written = (groups: ReturnType<typeof groupsOf>['groups']) =>
  groups.map(({ id, components }) => `${id ? `${id}: ` : ''}${components}`)

test.each<[string, string, boolean, string[]]>([
  [
    'components that appear on all pages are grouped before and after the pages',
    'header box pages text footer',
    false,
    ['SITE_HEADER', 'soapBeforePagesContainer: box', 'PAGES_CONTAINER', 'soapAfterPagesContainer: text', 'SITE_FOOTER'],
  ],
  [
    'docked components form a group after the footer',
    'header box pages pin!! footer',
    false,
    [
      'SITE_HEADER',
      'soapBeforePagesContainer: box',
      'PAGES_CONTAINER',
      'SITE_FOOTER',
      'pinnedAfterPAGES_CONTAINER: pin',
    ],
  ],
  [
    'docked components before a fixed header stay before it',
    'pin!! header! pages footer',
    false,
    ['pinnedBeforeSITE_HEADER: pin', 'SITE_HEADER', 'PAGES_CONTAINER', 'SITE_FOOTER'],
  ],
  [
    'docked components stay below fixed components that come later',
    'pages header pin!! footer chat!',
    false,
    ['PAGES_CONTAINER', 'SITE_HEADER', 'SITE_FOOTER', 'pinnedAfterPAGES_CONTAINER: pin', 'chat'],
  ],
  ['on phones the quick action bar is never grouped', 'pages bar!!', true, ['PAGES_CONTAINER', 'QUICK_ACTION_BAR']],
])('%s', (_, children, isMobileView, expected) =>
  expect(written(groupsOf(children, isMobileView).groups)).toEqual(expected),
)

test('after sorting from top to bottom, the same components are still on top', () => {
  const { groups, layouts } = groupsOf('pages chat! header! footer late!')
  const ordered = inVisualOrder(groups, layouts)
  expect(written(ordered.groups)).toEqual(['chat', 'SITE_HEADER', 'PAGES_CONTAINER', 'SITE_FOOTER', 'late'])
  expect(ordered.zIndexes).toEqual({ chat: 51, SITE_HEADER: 51, late: 52 })
})

const types: Record<string, string> = {
  H: 'responsive.components.HeaderSection',
  F: 'responsive.components.FooterSection',
  S: 'responsive.components.Section',
}
test.each([
  ['a header that moves to the front still covers the other sections', 'S1 H S2 F', ['H 50', 'S1+S2', 'F 51']],
  ['a footer that came first is covered by the header', 'F S1 H P', ['H 51', 'S1', 'F 50', 'P 51']],
  ['a header that is already first needs no z-index', 'H S1 P x', ['H', 'S1', 'P 50', 'x']],
])('responsive pages: %s', (_, ids, expected) => {
  const children = ids.split(' ').map(id => h('i', { id }))
  const kinds = Object.fromEntries(children.map(({ props }) => [props.id, types[String(props.id)[0]!]!]))
  const idsOf = (comp: any): string =>
    Array.isArray(comp) ? comp.map(section => section.comp.props.id).join('+') : comp.props.id
  const groups = reorderDOMForA11y(groupChildren(children as any, ['P'], kinds))
  expect(groups.map(({ comp, zIndex }) => `${idsOf(comp)}${zIndex ? ` ${zIndex}` : ''}`)).toEqual(expected)
})
