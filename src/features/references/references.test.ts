import { createElement } from 'preact'
import { renderToString } from 'preact-render-to-string'
import { expect, test, vi } from 'vitest'
import { componentClass } from '../../componentsCore'
import { value } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { compActions, handleAction } from '../../view-model/structure/behaviors'
import { testSite } from '../../view-model/testSite'
import { controllersIn } from '../siteWorker/model/controllers'
import { contextModel } from '../siteWorker/model/site'

const REPEATER = 'wysiwyg.viewer.components.Repeater'
const block = { rootCompId: 'card', type: 'InternalRef', pageId: 'masterPage' }

async function siteWith(more: object = {}, nodes: object = {}): Promise<FeskInstance> {
  const site = testSite({
    nodes: {
      home: { type: 'Page', components: ['first', 'second'] },
      first: { parent: 'home', dataQuery: '#block' },
      second: { parent: 'home', dataQuery: '#block' },
      card: {
        parent: 'shelf',
        components: ['title'],
        layout: { x: 40, y: 50, width: 100, docked: {} },
        metaData: { pageId: 'masterPage' },
      },
      title: { parent: 'card', dataQuery: '#text', styleId: 'calm' },
      ...nodes,
    },
    data: {
      document_data: {
        block,
        text: { type: 'StyledText', text: 'Bread' },
        'second_r_title-dataQuery': { type: 'StyledText', text: 'Cake' },
      },
    },
    templatesRefs: { first: 'card', second: 'card' },
    ...more,
  })
  expect(site.dataRequirementsState).toBe(false)
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  return site
}

test('each reference shows a copy of its template, with data of its own where it has some', async () => {
  const site = await siteWith()
  const { structure, data } = site
  expect([structure['first']!.components, structure['first_r_card']!.components]).toEqual([
    ['first_r_card'],
    ['first_r_title'],
  ])
  expect(structure['first_r_card']).toMatchObject({
    parent: 'first',
    layout: { x: 0, y: 0, width: 100 },
    metaData: { pageId: 'home' },
    templateCompId: 'card',
  })
  expect(structure['first_r_title']).toMatchObject({ parent: 'first_r_card', styleId: 'calm' })
  expect(['first', 'second'].map(id => data.document_data[`${id}_r_title-dataQuery`]!['text'])).toEqual([
    'Bread',
    'Cake',
  ])
  expect(site.templateChildrenToInflatedRefIds['title']).toEqual(['second_r_title', 'first_r_title'])

  site.updateDataItemField('text', 'text', 'Rolls')
  expect(site.data.document_data['first_r_title-dataQuery']!['text']).toBe('Rolls')
  site.setTemplateRef('second', undefined)
  expect(site.structure['second_r_card']).toBeUndefined()
})

test('references chain inside copies; a collapsed one takes all below it off the page', async () => {
  const inner = {
    card: { parent: 'shelf', components: ['inner'] },
    inner: { parent: 'card' },
    badge: { components: ['mark'] },
    mark: { parent: 'badge' },
  }
  const templatesRefs = {
    first: 'card',
    second: 'card',
    first_r_inner: 'badge',
    second_r_inner: 'badge',
    lost_r_inner: 'badge',
  }
  const data = { component_properties: { 'second_r_inner-propertyQuery': { type: 'Properties', ghost: 'COLLAPSED' } } }
  const { full } = await siteWith({ templatesRefs, data }, inner)
  expect(full.structure['first_r_inner']!.components).toEqual(['first_r_inner_r_badge'])
  expect(Object.keys(full.structure).filter(id => id.endsWith('_r_mark'))).toEqual(['first_r_inner_r_mark'])
  expect(full.structure['second_r_inner']).toMatchObject({ componentType: 'GHOST_REF_COMP' })
})

test('a repeater in a template repeats in each copy, with the items of its template', async () => {
  const data = {
    document_data: {
      list: { type: 'Repeater', items: ['a', 'b'] },
      text: { text: 'Bread' },
      text__b: { text: 'Cake' },
    },
  }
  const { structure, data: shown } = await siteWith(
    { data },
    { card: { componentType: REPEATER, dataQuery: '#list', components: ['title'] } },
  )
  expect(structure['first_r_card']!.components).toEqual(['first_r_title__a', 'first_r_title__b'])
  const texts = structure['first_r_card']!.components!.map(
    id => shown.document_data[structure[id]!.dataQuery!.slice(1)]!['text'],
  )
  expect(texts).toEqual(['Bread', 'Cake'])
  // The template itself can be shown, too, on the page that holds it.
  expect(structure['card']!.components).toEqual(['title__a', 'title__b'])
})

test('each copy of a widget has a controller of its own, which site code finds with its components', async () => {
  const contextId = 'home$$1'
  const connection = { type: 'ConnectionItem', controllerId: 'control', role: 'price', config: '{"unit":"€"}' }
  const document_data = { block, control: { type: 'AppController', applicationId: 'shop' } }
  const site = await siteWith(
    {
      data: { document_data, connections_data: { names: { type: 'ConnectionList', items: [connection] } } },
      platformModel: { currentContexts: { [contextId]: 'home' }, contextsMap: { [contextId]: ['home'] } },
      types: ['platform.components.AppController'],
    },
    {
      card: { parent: 'shelf', components: ['title', 'controller'], metaData: { pageId: 'masterPage' } },
      title: { parent: 'card', connectionQuery: 'names' },
      controller: { parent: 'card', componentType: 'platform.components.AppController', dataQuery: '#control' },
    },
  )
  const { connections } = contextModel(site.$read, contextId)
  const { controllers } = controllersIn(site.$read, contextId)['shop']!
  expect(connections).toEqual(
    Object.fromEntries(
      ['first', 'second'].map(id => [`${id}_r_controller-dataQuery`, { price: { [`${id}_r_title`]: { unit: '€' } } }]),
    ),
  )
  expect(Object.keys(controllers).sort()).toEqual(Object.keys(connections).sort())
})

test('what happens in one copy stays in it, and who stands outside means the first', async () => {
  const items = JSON.stringify([
    { action: { name: 'click', sourceId: 'title' }, behavior: { name: 'shake', targetId: 'card' } },
  ])
  const nodes = {
    home: { type: 'Page', components: ['first', 'second', 'bell'] },
    bell: { parent: 'home', behaviorQuery: '#clicks' },
    // The root of a widget has no parent. The page knows it, but shows only its copies.
    card: { components: ['title'], metaData: { pageId: 'masterPage' } },
    title: { parent: 'card', behaviorQuery: '#clicks' },
  }
  const site = await siteWith(
    { data: { behaviors_data: { clicks: { items } } }, BehaviorsAspect: { behaviorsToExecute: {} } },
    nodes,
  )
  for (const id of ['first_r_title', 'second_r_title', 'bell'])
    site.$read(handleAction, id)!(site.$read(value($ => compActions(id, $)))['click']!, {})
  const targets = Object.values(site.$model.BehaviorsAspect.behaviorsToExecute).map(({ targetId }) => targetId)
  expect(targets).toEqual(['first_r_card', 'second_r_card', 'first_r_card'])
})

test('content from elsewhere that never came leaves a note', async () => {
  const { components } = await import('./late')
  const { definition } = components.find(({ type }) => type === 'REMOTE_REF_DEAD_COMP')!
  const note = createElement(
    componentClass(definition) as any,
    { id: 'lost', deadCompText: { title: 'Gone', desc: 'Try again.' } } as {},
  )
  expect(renderToString(note)).toMatch(/^<div id="lost".*-title"[^>]*>Gone<.*-desc"[^>]*>Try again\.</)
})

test('a template may go, with all components of a view, and come back', async () => {
  const site = await siteWith()
  const { card, title, ...others } = site.$model.structure
  site.replaceStructure(others)
  expect(Object.keys(site.structure)).not.toContain('first_r_title')
  site.replaceStructure({ ...others, card: card!, title: title! })
  expect(Object.keys(site.structure)).toContain('first_r_title')
})
