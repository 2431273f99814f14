// Compares a layout run over a page of texts in boxes with the browser's own layout of the same page.
import { groupBy } from 'es-toolkit'
import { everydayLayouters } from '../src/components/layouters'
import { createAnchors } from '../src/layout/anchors/createAnchors'
import type { LayoutSite } from '../src/layout/layouter'
import type { MeasureMap } from '../src/layout/measures'
import { byType, layOut } from '../src/layout/run'
import type { StructureNode } from '../src/page/records'
import { placesOf, TEXTS_PER_BOX } from './documents'
import { type Row, race, ratio } from './measure'

const COUNT = 1000
const ROW = 30
/**
 * Nine rows of 30 and 20 to spare make 290.
 */
const BOX = TEXTS_PER_BOX * ROW + 20
const rootId = 'page'

/** The nodes of the boxes and their texts. */
function nodesOf(): Record<string, StructureNode> {
  // Only the ids and the grouping are used. The places are set anew below, with the texts of a box
  // in one column, so that a text that grows pushes those under it.
  const places = placesOf(COUNT)
  const texts = groupBy(
    places.filter(({ text }) => text),
    ({ box }) => box,
  )
  const boxes = places.filter(({ text }) => !text)
  const page = {
    id: rootId,
    type: 'Page',
    componentType: 'mobile.core.components.Page',
    components: boxes.map(({ id }) => id),
    layout: { x: 0, y: 0, width: 980, height: boxes.length * (BOX + 20) },
  }
  // Boxes start 310 apart, which leaves a gap of 20 between them. The third text of a box has row
  // 2 and starts at 10 + 60 = 70. It is 20 high, so 10 remain until the next one.
  const inBoxes = boxes.flatMap(({ id }, index): StructureNode[] => [
    {
      id,
      componentType: 'mobile.core.components.Container',
      parent: rootId,
      components: (texts[id] ?? []).map(text => text.id),
      layout: { x: 0, y: index * (BOX + 20), width: 400, height: BOX },
    },
    ...(texts[id] ?? []).map((text, row) => ({
      id: text.id,
      componentType: 'wysiwyg.viewer.components.WRichText',
      parent: id,
      layout: { x: 10, y: 10 + row * ROW, width: 300, height: 20 },
    })),
  ])
  return Object.fromEntries([page, ...inBoxes].map(node => [node.id, node]))
}

/**
 * Writes the nodes as nested elements at their given places. Whatever has components gets a fixed
 * height. Texts get "auto", so their height follows from their content and can change with the
 * width.
 */
function draw(nodes: Record<string, StructureNode>): void {
  const markup = (id: string): string => {
    const { layout = {}, components = [] } = nodes[id]!
    const height = components.length ? `${layout.height}px` : 'auto'
    const place = `position:absolute;top:${layout.y}px;left:${layout.x}px;width:${layout.width}px;height:${height}`
    const content = components.length ? components.map(markup).join('') : `Text of ${id}`
    return `<div id="${id}" style="${place};font:14px/20px sans-serif">${content}</div>`
  }
  document.body.innerHTML = markup(rootId)
}

export function measure(): Row[] {
  const nodes = nodesOf()
  draw(nodes)
  // Made once, from the places as first drawn, and used for all runs.
  const anchors = createAnchors({ rootId, nodes, theme: {}, isMobileView: false, isTight: false, flags: {} })
  const site = {
    mechanism: 'anchors',
    isMobileView: false,
    siteWidth: 980,
    siteX: 0,
    primaryPageId: rootId,
    settings: {},
    node: (id: string) => nodes[id],
    item: () => null,
    anchors: () => anchors,
  } as unknown as LayoutSite
  const layouters = byType(everydayLayouters)
  // Each run hands its measures to the next one. The first run has none to start from.
  let last: MeasureMap
  const run = (only?: string[]) =>
    void ({ measures: last } = layOut({ roots: [rootId], site, layouters, document, last, only }))
  // This full run must come before the race, since a run for a single text starts from the
  // measures of an earlier one.
  run()

  const element = document.getElementById('text1')!
  let isLong = false
  // Switches between a short and a long text, so each call is a real change.
  const grow = (): void => {
    isLong = !isLong
    element.textContent = isLong ? 'A text that needs several lines. '.repeat(10) : 'A text'
  }
  /** Changes the texts' width, so that the browser must break them into lines again. */
  let width = 300
  // Switches between 300 and 301, as 601 - 300 = 301 and 601 - 301 = 300.
  const change = (): void => {
    width = 601 - width
    for (const child of document.querySelectorAll<HTMLElement>('[id^=text]')) child.style.width = `${width}px`
  }
  // Reading the height forces the browser to finish its pending layout at once.
  const layOutByBrowser = (): number => document.body.offsetHeight
  // The change itself is made while preparing, and what follows from it is measured. For a single
  // text the browser first lays out what is pending from the round before, so that only the growth
  // of this text is left to do.
  const time = race(30, {
    browser: () => (change(), layOutByBrowser),
    full: () => (change(), () => run()),
    browserOfOne: () => (layOutByBrowser(), grow(), layOutByBrowser),
    one: () => (layOutByBrowser(), grow(), () => run(['text1'])),
  })
  // Two calls in a row see the text once long and once short. If the next text has the same top
  // both times, the run did not move it, and the times would mean nothing.
  const topOfNext = (): number => (grow(), run(['text1']), document.getElementById('text2')!.offsetTop)
  if (topOfNext() === topOfNext()) throw new Error('Nothing made room.')
  return [
    ratio(`layout run over ${COUNT} components, against one layout by the browser`, time.full, time.browser, 2),
    ratio(
      'one text that grows among them, against a tenth of that run and one layout by the browser',
      time.one,
      time.full / 10 + time.browserOfOne,
      1,
    ),
  ]
}
