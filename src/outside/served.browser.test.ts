// Checks what a visitor sees of the components that only packages of the hosting service bring.
import { readFileSync } from 'node:fs'
import type { Page, Route } from 'playwright-core'
import { transformWithOxc } from 'vite'
import { expect, test } from 'vitest'
import { siteOf } from '../../dev-host'
import { definitions } from '../../dev-host/components/asked/cases'
import { type ServedPackage, served } from '../../dev-host/components/asked/pages'
import { openPage, serve, takeConsole } from '../../tests/browser'
import type { DocumentStructure } from '../page/records'
import type { FeskInstance } from '../view-model'

declare const feskInstance: FeskInstance

const RSS = 'wysiwyg.common.components.rssbutton.viewer.RSSButton'
const BOX = 'wysiwyg.viewer.components.MediaBox'

/** The cases as a script, without its exports. */
const file = `${import.meta.dirname}/../../dev-host/components/asked/cases.ts`
const { code } = await transformWithOxc(readFileSync(file, 'utf8'), 'cases.ts')
const script = code.replaceAll(/^export /gm, '')
const asked = 'coreUtils componentsCore dorvo-components layout tpaComponents galleriesCommon components'.split(' ')
/** A package with one of the components. */
function caseModule(route: Route): string {
  const [, index] = /Case(\d+)/.exec(route.request().url())!
  return `define(${JSON.stringify(asked)}, (...all) => {
    ${script}
    const ask = name => all[${JSON.stringify(asked)}.indexOf(name)]
    ask('componentsCore').compRegistrar.register('quvui.Case${index}', definitions[${index}].sends(ask))
  })`
}

/** A package whose component fails in this method. */
const brokenIn = (method: string): string =>
  `define(['componentsCore', 'dorvo-components'], ({ compRegistrar, mixins }, library) =>
    compRegistrar.register('quvui.BrokenIn${method}', {
      displayName: 'Broken',
      mixins: [mixins.skinBasedComp, library.mixins.inlineContentMixin],
      getSkinProperties: () => ({ '': {} }),
      ${method}() { throw new Error('No strip today') },
    }))`

/** A package whose components stand in wrappers, which hand the reference on. */
const wrapped = `'use strict'
define(['componentsCore', 'dorvo-components', 'fesk-main', 'react'], (core, library, viewer, react) => {
  const { DorvoComponent, HOC, dorvoTypesDefinitions: { siteWidth, Component: { id, style } } } = library
  class Badge extends DorvoComponent {
    tell(what) { (window.told ??= []).push(what) }
    render() { return react.createElement('b', this.getRequiredProps(), 'Badge') }
  }
  Badge.propTypes = { ...DorvoComponent.propTypes, siteWidth }
  Badge.behaviors = { tell: { methodName: 'tell', params: ['what'] } }
  const Link = ({ handleAction, id, style }) =>
    react.createElement('b', { id, style, onClick: event => handleAction('click', event) }, 'Link')
  Link.propTypes = { id, style }
  const wrap = inner => ({ forwardedRef, ...props }) => react.createElement(inner, { ...props, ref: forwardedRef })
  core.compRegistrar
    .register('quvui.Wrappedbadge', HOC.withHandleAction(Badge))
    .register('quvui.Wrappedlabel', viewer.forwardRefHOC(wrap)(Badge))
    .register('quvui.Wrappedlink', HOC.withHandleAction(Link))
})`

const galleryMessage = JSON.stringify({
  intent: 'TPA2',
  compId: 'comp-masonry',
  type: 'heightChanged',
  data: { height: 520 },
})

type Shown = Pick<ServedPackage, 'data' | 'clientSpecMap'> & { renderFlags?: object }
/** A site whose page holds these components. */
async function open({ data, clientSpecMap = {}, renderFlags = {} }: Shown, ...nodes: object[]): Promise<Page> {
  const site = siteOf([])
  site.records = { ...site.records, rendererModel: { clientSpecMap } as never, renderFlags }
  const [id, page] = Object.entries(site.pages).find(([id]) => id !== 'masterPage')!
  const metaData = { pageId: id }
  const components = nodes.map(node => ({ ...node, metaData }) as DocumentStructure)
  Object.assign(page.structure, { components, mobileComponents: components })
  for (const [map, items] of Object.entries(data)) {
    for (const item of Object.values(items)) page.data[map]![String(item['id'])] = { ...item, metaData } as never
  }
  const host = await serve({ site })
  const shown = await openPage()
  await shown.route(/Case\d+\.bundle/, route =>
    route.fulfill({ contentType: 'text/javascript', body: caseModule(route) }),
  )
  await shown.route(/Wrapped/, route => route.fulfill({ contentType: 'text/javascript', body: wrapped }))
  await shown.route(/BrokenIn/, route => {
    const [, method] = /BrokenIn(\w+)/.exec(route.request().url())!
    return route.fulfill({ contentType: 'text/javascript', body: brokenIn(method!) })
  })
  await shown.route('**://galleries.example.org/**', route =>
    route.fulfill({ contentType: 'text/html', body: `<script>parent.postMessage('${galleryMessage}', '*')</script>` }),
  )
  await shown.goto(host.address)
  return shown
}
const openServed = (name: string): Promise<Page> => open(served[name]!, served[name]!.node)

const boxOf = (page: Page, selector: string) =>
  page.locator(selector).evaluateAll(all =>
    all.map(node => {
      const { x, y, width, height } = node.getBoundingClientRect()
      return [x, y, width, height].map(Math.round)
    }),
  )

test('a linked picture is as large as designed', async () => {
  const page = await openServed('rssButton')
  await expect.poll(() => boxOf(page, '#comp-rss img')).toEqual([[170, 132, 40, 40]])
  const link = page.locator('#comp-rss a')
  expect([await link.getAttribute('href'), await link.getAttribute('target')]).toEqual([
    'https://example.org/feed.xml',
    '_blank',
  ])
})

test('a package may be its component, whose share button opens a window', async () => {
  const page = await openServed('facebookShare')
  await page.context().route(/sharer/, route => route.fulfill({ body: 'Shared' }))
  const opened = page.waitForEvent('popup')
  await page.getByRole('button', { name: 'Share' }).click()
  expect(decodeURIComponent((await opened).url())).toContain(new URL(page.url()).host)
})

test('a gallery that lays itself out knows its pictures, without those that are gone', async () => {
  const page = await openServed('Gallery')
  await expect
    .poll(() => boxOf(page, '#comp-gallery img'))
    .toEqual([
      [170, 132, 155, 100],
      [335, 132, 155, 100],
      [170, 242, 155, 100],
    ])
})

test('a form has the field and the button that it makes itself, and thanks the visitor', async () => {
  const page = await openServed('subscribeForm')
  await page.getByPlaceholder('Email').fill('ann@a.example')
  await page.getByRole('button', { name: 'Subscribe' }).first().click()
  await page.getByText('Thanks for subscribing').waitFor()
})

test('a strip spans the window, with its picture', async () => {
  const page = await openServed('stripContainer')
  await expect
    .poll(() => boxOf(page, '#comp-strip, #comp-stripbackdropmediaimage'))
    .toEqual([
      [0, 132, 1280, 400],
      [0, 132, 1280, 400],
    ])
})

test.each([
  ['quvui.BrokenIngetSkinProperties', 'anchors', 'Cannot render component: Broken'],
  ['quvui.BrokenIncomponentDidMount', 'mesh', 'The component comp-strip could not be rendered.'],
  ['case.NoSuchType', 'mesh', 'Component not implemented: case.NoSuchType'],
])('a component that fails keeps its place, and what is in it: %s, %s', async (type, layoutMechanism, problem) => {
  const { data, node } = served['stripContainer']!
  const look = { skin: 'wysiwyg.viewer.skins.WRichTextNewSkin', type: 'Component', styleId: '' }
  const text = {
    ...look,
    id: 'inside',
    componentType: 'wysiwyg.viewer.components.WRichText',
    dataQuery: '#text',
    layout: { x: 20, y: 50, width: 300, height: 40 },
  }
  const texts = { text: { id: 'text', type: 'StyledText', text: '<p>Inside the strip</p>', linkList: [] } }
  const layout = { x: 100, y: 60, width: 400, height: 200 }
  const broken = { ...node, componentType: type, layout, components: [text] }
  const page = await open({ data: { ...data, document_data: texts }, renderFlags: { layoutMechanism } }, broken)
  await expect.poll(takeConsole).toEqual([expect.stringContaining(problem)])
  await page.getByText('Inside the strip').waitFor()
  expect(await boxOf(page, '#comp-strip, #inside')).toEqual([
    [250, 152, 400, 200],
    [270, 202, 300, expect.any(Number)],
  ])
})

test('a gallery of an application adds to its own address, and is answered where no other application is', async () => {
  const page = await openServed('tpaGalleries')
  const frame = page.locator('#comp-masonry iframe')
  await expect.poll(() => frame.getAttribute('src')).toMatch(/\/masonry\?theme=light&.*width=600/)
  // The application has asked for more height than the gallery was designed with.
  await expect.poll(() => boxOf(page, '#comp-masonry iframe')).toEqual([[170, 132, 600, 520]])
})

test('components behave as their packages expect', async () => {
  const at = (y: number) => ({ x: 0, y, width: 300, height: 20 })
  const look = { skin: 'skins.core.VerySimpleSkin', type: 'Component', styleId: '' }
  const nodes = definitions.flatMap(({ componentType }, index) => {
    const own = { ...look, id: `case-${index}`, componentType: `quvui.Case${index}`, layout: at(60 * index) }
    const { node } = { [RSS]: served['rssButton'], [BOX]: served['stripContainer'] }[componentType ?? ''] ?? {}
    return node ? [own, { ...node, id: `own-${index}`, componentType, layout: at(60 * index + 30) }] : [own]
  })
  const data = { ...served['rssButton']!.data, ...served['stripContainer']!.data }
  const page = await open({ data }, ...nodes)
  const heights = () => Promise.all([0, 1, 2, 17].map(index => boxOf(page, `#case-${index}`)))
  await expect.poll(async () => (await heights()).map(([box]) => box?.[3])).toEqual([40, 40, 20, 40])
  const attributes: [selector: string, name: string, text: string | null][] = [
    ['#case-0', 'data-lines', '2'],
    ['#case-3', 'title', 'No state'],
    ['#case-3', 'data-state', null],
    ['#case-4', 'data-device', 'desktop'],
    ['#case-4', 'data-listens', 'false'],
    ['#case-5 > *', 'id', 'case-5line'],
    ['#case-6:empty', 'title', 'Still here'],
    ['#case-7', 'title', 'fesk function true'],
    ['#own-8', 'data-picture', 'jug.jpg'],
    ['#own-9', 'data-background', 'BackgroundMedia'],
    ['#case-10', 'title', 'true'],
    ['#case-11', 'title', 'undefined,undefined,undefined'],
    ['#case-12', 'data-state', 'autoplayOff hidePlayButton'],
    ['#case-13', 'title', '5,auto'],
    ['#case-13 abbr', 'title', 'Later'],
    ['#case-14 hr', 'style', 'height: 15px;'],
    ['#case-15', 'title', 'false,true,0 ,,'],
    ['#case-16', 'title', 'false'],
  ]
  const found = () =>
    page.evaluate(
      rows =>
        rows.map(([selector, name]) => [selector, name, document.querySelector(selector)?.getAttribute(name) ?? null]),
      attributes,
    )
  await expect.poll(found).toEqual(attributes)
  const player = page.locator('#case-15')
  await player.scrollIntoViewIfNeeded()
  await expect.poll(() => player.getAttribute('title')).toBe('true,false,1 true,false,1')
  expect(takeConsole()).toEqual(['Component not implemented: case.NoSuchType'])
})

test('components that a package has wrapped are reached like others', async () => {
  const behaviors_data = Object.fromEntries(
    ['badge', 'label', 'link'].map(id => {
      // A function has no methods, so the badge answers for the link.
      const does = (name: string) => ({
        action: { type: 'comp', name, sourceId: id },
        behavior: {
          type: 'comp',
          targetId: id === 'link' ? 'badge' : id,
          name: 'tell',
          params: { what: `${id} ${name}` },
        },
      })
      const entrance = { action: 'screenIn', targetId: id, name: 'FadeIn', duration: 100, delay: 0, params: {} }
      const items = JSON.stringify([entrance, does('viewportEnter'), does('click')])
      return [id, { id, type: 'ObsoleteBehaviorsList', items }]
    }),
  )
  const nodes = Object.keys(behaviors_data).map((id, index) => ({
    ...{ id, type: 'Component', componentType: `quvui.Wrapped${id}`, skin: '', styleId: '', behaviorQuery: `#${id}` },
    layout: { x: 0, y: 40 * index, width: 300, height: 20 },
  }))
  const page = await open({ data: { behaviors_data } }, ...nodes)
  const told = () => page.evaluate(() => (window as { told?: string[] }).told?.sort())
  await expect.poll(told).toEqual(['badge viewportEnter', 'label viewportEnter', 'link viewportEnter'])
  for (const { id } of nodes) await page.locator(`#${id}`).click()
  await expect.poll(async () => (await told())?.filter(one => one.endsWith('click'))).toHaveLength(3)
  const isEntering = (id: string) => document.getElementById(id)!.getAnimations().length > 0
  for (const { id } of nodes) await page.waitForFunction(isEntering, id)
  // So site code hides a component with an effect. It waits for the end.
  const hide = (targetId: string) =>
    new Promise<unknown>(callback =>
      feskInstance.registerBehaviorToExecute(targetId, {
        ...{ type: 'animation', name: 'FadeOut', targetId, params: { duration: 0.01 }, callback },
      }),
    )
  for (const { id } of nodes) await page.evaluate(hide, id)
})
