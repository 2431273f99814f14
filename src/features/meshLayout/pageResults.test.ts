import { expect, test } from 'vitest'
import { buildPageRecord, type LoadedPage } from '../../host-model/pageRecord'
import type { DocumentStructure } from '../../page/records'
import { pageMeshResults } from './pageResults'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const box = (id: string, more: Partial<DocumentStructure> = {}): DocumentStructure =>
  ({
    id,
    type: 'Component',
    componentType: 'Box',
    layout: { x: 0, y: 0, width: 100, height: 50 },
    ...more,
  }) as DocumentStructure

function gridsOf(root: DocumentStructure, properties = {}, isMobileView = false): Record<string, string> {
  const page: LoadedPage = buildPageRecord(
    root.id,
    { structure: root, data: { component_properties: properties } } as never,
    isMobileView,
  )
  const results = pageMeshResults(page, { siteWidth: 980, isMobileView, isMobileDevice: isMobileView, data: {} })
  return Object.fromEntries(Object.entries(results).map(([id, { css }]) => [id, Object.values(css).join('\n')]))
}

test('columns share the width of the site, and a strip has no grid of its own', () => {
  const column = (id: string) =>
    box(id, {
      componentType: widget('Column'),
      propertyQuery: '#middle',
      layout: { x: 0, y: 0, width: 980, height: 50 },
      components: [box(`in-${id}`)],
    })
  const strip = box('strip', {
    componentType: widget('StripColumnsContainer'),
    components: ['a', 'b', 'c'].map(column),
  })
  const grids = gridsOf(strip, { middle: { alignment: 50 } })
  expect(Object.keys(grids)).toEqual(['a', 'b', 'c'])
  expect(['a', 'b'].map(id => /100% - (\d+)px\) \* ([\d.]+)/.exec(grids[id]!)?.slice(1))).toEqual([
    ['326', '0.5'],
    ['327', '0.5'],
  ])
})

test('the states of a strip keep their content in the column of the site', () => {
  const state = box('state', { componentType: widget('StateStripState'), components: [box('part')] })
  const grids = gridsOf(box('strip', { componentType: widget('StateStrip'), components: [state] }))
  expect(grids).toEqual({ state: expect.stringContaining('100% - 980px') })
})

test('only in repeaters rules hold for copies, and what stays in the window takes no room', () => {
  const pinned = box('pinned', { layout: { x: 0, y: 0, width: 9, height: 9, fixedPosition: true } })
  const item = box('item', { components: [box('label'), pinned] })
  const grids = gridsOf(
    box('page', { components: [box('list', { componentType: widget('Repeater'), components: [item] })] }),
  )
  expect(Object.keys(grids).sort()).toEqual(['item', 'page'])
  expect([grids['page'], grids['item']].map(css => css!.includes('__'))).toEqual([false, true])
  expect(grids['item']).not.toContain('pinned')
})

test('what all pages show counts from the bottom of the header, with and without what only some show', () => {
  const sometimes = box('sometimes', {
    layout: { x: 0, y: 300, width: 9, height: 9 },
    modes: { isHiddenByModes: true, overrides: [{}] },
  })
  const master = box('masterPage', {
    componentType: 'mobile.core.components.MasterPage',
    components: [
      box('SITE_HEADER', { layout: { x: 0, y: 0, width: 980, height: 80 } }),
      sometimes,
      box('PAGES_CONTAINER'),
      box('always', { layout: { x: 0, y: 100, width: 9, height: 9 } }),
    ],
  })
  const css = gridsOf(master)['masterPage']!
  expect(css).toContain('#soapAfterPagesContainer.page-without-sosp #always {position:relative;left:0px;margin:20px ')
  expect(css).toContain('#soapBeforePagesContainer.page-with-sosp #sometimes {')
  expect(css).not.toContain('page-without-sosp #sometimes')
})
