/*
 * Runs small sites built by testSite through requests to change components and checks what the
 * components then show, what the run-time store keeps and when changes go away again. Most tests
 * start with runningSite, because the late code loads asynchronously and brings the API that they
 * call. Requests enter through that API or the site's own setters, and results are read back from
 * compProps, getCompData or the model. Other tests cover the reset when site code starts anew, and
 * behaviors that wait for a component, a listener or a refusal. Tests that don't wait for the late
 * code show what works before it is there.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { componentClass, defineComponent } from '../../componentsCore/defineComponent'
import type { FeskInstance } from '../../view-model'
import { testSite } from '../../view-model/testSite'
import { componentChanges } from '.'
import type { RuntimeDataApi } from './runtimeDataApi'

/** A site whose late code has loaded. */
async function runningSite(
  options: Parameters<typeof testSite>[0],
): Promise<{ site: FeskInstance; api: RuntimeDataApi }> {
  const site = testSite(options)
  // A waiting request makes the feature wanted, so the late code loads. Since no component is
  // called "nobody", the request leaves no items in the store.
  site.pushRuntimeEvent('document_data', 'nobody', {})
  await vi.waitFor(() => expect(site.$model.RuntimeAspect.runtimeDALInstance).toBeDefined())
  return { site, api: site.$model.RuntimeAspect.runtimeDALInstance! }
}
/**
 * Renders nothing of interest. Its prop types only make the site compute data and properties,
 * which the tests read from compProps.
 */
const shownData = componentClass(
  defineComponent({ propTypes: { data: { id: 'Component.compData' }, props: { id: 'Component.compProp' } } }),
)
const shown = (site: FeskInstance, id: string) => site.compProps[id] as { data: any; props: any }
const texts = { text: { type: 'StyledText', text: 'old', size: 1 } }

test('the first request is done as soon as its code is there, for the component that it names', async () => {
  const nodes = { label: { dataQuery: '#text' }, other: { dataQuery: '#text' } }
  const site = testSite({ nodes, data: { document_data: texts }, compClasses: { Box: shownData } })
  // Pushed before the late code can have loaded, so the request has to wait in the model.
  site.pushRuntimeEvent('document_data', 'label', { text: 'new' })
  await vi.waitFor(() => expect(shown(site, 'label').data).toMatchObject({ text: 'new', size: 1 }))
  // Both components refer to "#text". The change belongs to "label" alone, as
  // "label_runtime_text", so the stored item stays as it was for "other".
  expect(shown(site, 'other').data.text).toBe('old')
})

test('site code changes what a component renders, and takes it back', async () => {
  const data = {
    document_data: texts,
    component_properties: { look: { isHidden: false, angle: 3 } },
    theme_data: { s1: { skin: 'Flat' } },
  }
  const nodes = { label: { dataQuery: '#text', propertyQuery: '#look', styleId: 's1' }, bare: {} }
  const { site, api } = await runningSite({ nodes, data, compClasses: { Box: shownData } })
  api.setCompData('label', { text: 'one' })
  // A second request adds to the first: the text "one" must survive although only the size is
  // given.
  api.setCompData('label', { size: 2 })
  api.setCompProps('label', { isHidden: true })
  // "bare" refers to no properties, so the request must create an item for it instead of changing
  // one.
  api.setCompProps('bare', { isHidden: true })
  api.updateCompStyle('label', { skin: 'Round' })
  expect(shown(site, 'label')).toMatchObject({ data: { text: 'one', size: 2 }, props: { isHidden: true, angle: 3 } })
  expect(shown(site, 'bare').props.isHidden).toBe(true)
  // Looks the style up through the node's current styleId, so the check holds whichever item the
  // node refers to after the change.
  expect(site.data.theme_data[site.structure['label']!.styleId!]!['skin']).toBe('Round')
  api.resetRuntimeForComp('label')
  expect([
    api.getCompData('label')!['text'],
    api.getCompProps('label')!['isHidden'],
    api.getCompData('nobody'),
  ]).toEqual(['old', false, undefined])
})

test('what nobody has changed follows the language', async () => {
  const { site, api } = await runningSite({
    nodes: { field: { dataQuery: '#name' } },
    data: { document_data: { name: { type: 'TextInput', label: 'Name', value: '' } } },
    translations: { pt: { data: { document_data: { name: { label: 'Nome' } } } } },
  })
  // Only fields that differ from the page's own are stored. Here that is the value "Ana" but not
  // the label "Name", which can therefore turn into "Nome" with the language.
  api.setCompData('field', { value: 'Ana' })
  site.updateCurrentLanguage('pt')
  expect(api.getCompData('field')).toMatchObject({ type: 'TextInput', label: 'Nome', value: 'Ana' })
})

test('no name from outside changes what all records inherit', async () => {
  const { site, api } = await runningSite({ nodes: { label: {} }, compClasses: { Box: shownData } })
  // On a plain record, assigning under "__proto__" replaces the prototype instead of adding an
  // entry, and reading it finds an object that nobody stored. The calls use the name both as key
  // and as target.
  site.registerBehaviorToExecute('stolen', { type: 'comp', name: 'x', targetId: '__proto__' })
  site.registerBehaviorToExecute('__proto__', { type: 'comp', name: 'stolen', targetId: 'label' })
  api.setCompData('__proto__', { stolen: true })
  api.updateCompState('__proto__', {}, { stolen: true })
  await vi.waitFor(() => expect(site.$model.BehaviorsAspect.behaviorsToExecute).toEqual({}))
  expect('stolen' in {}).toBe(false)
  // The in operator also searches the prototype chain, so it would find a behavior that had become
  // the prototype of the record.
  expect('name' in site.$model.BehaviorsAspect.behaviorsToExecute).toBe(false)
})

test('records in the place of references become items of the component’s own', async () => {
  const document_data = {
    picture: { type: 'Image', title: 'Bread', link: '#toPage' },
    toPage: { type: 'PageLink', pageId: '#home', target: '_self' },
    home: { type: 'Page' },
    list: { type: 'LinkList', items: ['#toPage'], metaData: { pageId: 'home' } },
  }
  const { site, api } = await runningSite({
    nodes: { photo: { dataQuery: '#picture' }, menu: { dataQuery: '#list' } },
    data: { document_data },
  })
  // The link is a record where the stored item has "#toPage", so it becomes "photo_runtime_toPage"
  // and takes its target "_self" from the stored link. The page record inside shrinks to its id,
  // "shop".
  api.setCompData('photo', { link: { pageId: { type: 'Page', id: 'shop' } } })
  expect(api.getCompData('photo')).toMatchObject({
    title: 'Bread',
    link: { id: 'photo_runtime_toPage', pageId: 'shop', target: '_self' },
  })
  expect(site.data.document_data['picture']!['link'].pageId.id).toBe('home')
  // Another type must not inherit the old link's fields: pageId and target are set to undefined,
  // which toEqual ignores. The item keeps its id because it still stands in the place of "toPage".
  api.setCompData('photo', { link: { type: 'ExternalLink', url: 'https://mill.example' } })
  expect(api.getCompData('photo')!['link']).toEqual({
    id: 'photo_runtime_toPage',
    type: 'ExternalLink',
    url: 'https://mill.example',
  })
  // A text names an existing item, so the reference leads back to the stored link and no longer to
  // the component's own version.
  api.setCompData('photo', { link: '#toPage' })
  expect(api.getCompData('photo')!['link'].id).toBe('toPage')
  api.setCompData('photo', { type: 'VectorImage', svgId: 'loaf' })
  expect(api.getCompData('photo')).toEqual({ id: 'photo_runtime_picture', type: 'VectorImage', svgId: 'loaf' })
  // A record in a list is named after the item, the field and its position: "list", "items" and 0
  // give "menu_runtime_listitems0". The text beside it stays a reference.
  api.setCompData('menu', { items: [{ type: 'ExternalLink', url: 'a' }, '#toPage'] })
  const items = api.getCompData('menu')!['items']
  expect(items.map((item: any) => item.id)).toEqual(['menu_runtime_listitems0', 'toPage'])
  // Records in a list take over the metaData of the item that holds the list.
  expect(items[0].metaData).toEqual({ pageId: 'home' })
})

test('a request that comes while others are done is done too, and one that fails stops no other', async () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { site, api } = await runningSite({
    nodes: { a: { dataQuery: '#text' }, b: { dataQuery: '#text' } },
    data: { document_data: texts },
  })
  // Changes "a" again while its requests are being worked on: size 1 asks for 2, then 2 asks for
  // 3, and at 3 it stops. Without the limit it would go on asking.
  site.addRuntimeDataResolver((compId: string, item: any) => {
    if (item.text === 'broken') throw new Error('no such address')
    if (compId === 'a' && item.size < 3) api.setCompData('a', { size: item.size + 1 })
    return { ...item, isResolved: true }
  })
  // The batch hands over both requests together, with the failing one first, so "a" shows that the
  // work goes on after an error.
  site.$runInBatch(() => {
    api.setCompData('b', { text: 'broken' })
    api.setCompData('a', { text: 'new' })
  })
  expect(api.getCompData('a')).toMatchObject({ text: 'new', size: 3, isResolved: true })
  expect(api.getCompData('b')!['text']).toBe('old')
  expect(complaint).toHaveBeenCalledOnce()
  complaint.mockRestore()
})

/**
 * The items "x" and "y" give the template "card" the copies "card__x" and "card__y".
 */
const repeater = {
  nodes: {
    list: {
      componentType: 'wysiwyg.viewer.components.Repeater',
      dataQuery: '#items',
      components: ['card'],
      parent: 'home',
    },
    card: { dataQuery: '#text', parent: 'list' },
  },
  data: { document_data: { ...texts, items: { type: 'Repeater', items: ['x', 'y'] } } },
}
test('copies of a repeater show their template’s changes under their own, and those of gone copies are cleared', async () => {
  const { site, api } = await runningSite({
    ...repeater,
    platformModel: { contextsMap: { home$$1: ['home'] }, contextsResetMap: {} },
  })
  site.$runInBatch(() => {
    api.setCompData('card', { text: 'all' })
    api.setCompData('card__x', { size: 9 })
  })
  // Comes after the template's change, while the change of "card__x" came with it. Both copies
  // must start from the template's version.
  api.setCompData('card__y', { size: 5 })
  const dataOf = (id: string) => api.getCompData(id)
  expect([dataOf('card__x'), dataOf('card__y')]).toMatchObject([
    { text: 'all', size: 9 },
    { text: 'all', size: 5 },
  ])
  // Removes "card__x", and its stored change must go too. The list's own change is kept under
  // "list_runtime_items", since its data item is called "items".
  api.setCompData('list', { items: ['y'] })
  expect(Object.keys(site.runtime.data.document_data)).toEqual([
    'card_runtime_text',
    'card__y_runtime_text',
    'list_runtime_items',
  ])
})

test('site code that starts anew on a page finds it as it was stored, and the visitor what he has written', async () => {
  const nodes = {
    label: { dataQuery: '#text', parent: 'home' },
    footer: { dataQuery: '#text', parent: 'masterPage' },
    masterPage: {},
  }
  const { site, api } = await runningSite({
    nodes,
    data: { document_data: texts },
    platformModel: { contextsMap: {}, contextsResetMap: {} },
  })
  const change = () => ['label', 'footer'].map(id => api.setCompData(id, { text: 'new' }))
  const read = () => ['label', 'footer'].map(id => api.getCompData(id)!['text'])
  change()
  api.setCompData('label', { written: ['Ann'] })
  // A context that is not yet marked as reset clears the changes within its page. The footer
  // belongs to the master page, which is not reset here, so it stays "new".
  site.setContextsMap({ home$$1: ['masterPage', 'home'] })
  expect(api.getCompData('label')!['written']).toEqual(['Ann'])
  expect([read(), site.contextsResetMap]).toEqual([['old', 'new'], { home$$1: true }])
  // The context is now marked as reset, so later changes stay.
  change()
  expect(read()).toEqual(['new', 'new'])
  const actions = () => Object.keys(site.actionsForComponentWithRuntime['footer'] ?? {})
  api.registerComponentEvent('footer', { eventType: 'click', contextId: 'home$$1', callbackId: 'on-click' })
  expect(actions()).toEqual(['click'])
  // Closing the context drops its mark and its callbacks. The footer outlives the page and would
  // otherwise keep the click handler.
  site.setContextsMap({})
  expect(actions()).toEqual([])
  // With the mark gone, the returning context counts as new, and the label is reset once more.
  site.setContextsMap({ home$$1: ['masterPage', 'home'] })
  expect(read()).toEqual(['old', 'new'])
})

test('the title that an application gave its page is still there when site code starts anew', async () => {
  const { site } = await runningSite({
    nodes: { home: { dataQuery: '#home' }, label: { dataQuery: '#text', parent: 'home' } },
    data: { document_data: { ...texts, home: { type: 'Page', title: 'Shop' } } },
    platformModel: { contextsMap: {}, contextsResetMap: {} },
  })
  site.pushRuntimeEvent('document_data', 'home', { title: 'A blue cup' })
  site.pushRuntimeEvent('document_data', 'label', { title: 'new' })
  site.setContextsMap({ home$$1: ['masterPage', 'home'] })
  // A page's item is changed under its own id instead of a component's version, so the title is
  // read at "home". The reset keeps a title only for the page of the context.
  expect([site.data.document_data['home']!['title'], site.data.document_data['text']!['title']]).toEqual([
    'A blue cup',
    undefined,
  ])
})

test('what a component tells of its state adds up until it leaves', () => {
  const propTypes = { tell: { id: 'DAL.setCompState' }, leave: { id: 'DAL.removeCompState' } }
  // This test never waits, so the states must add up without the late code.
  const site = testSite({ nodes: { input: {} }, compClasses: { Box: componentClass(defineComponent({ propTypes })) } })
  const { tell, leave } = site.compProps['input'] as Record<'tell' | 'leave', (id: string, state?: object) => void>
  tell('input', { isValid: true })
  tell('input', { isFocused: true })
  expect(site.runtime.state).toEqual({ input: { isValid: true, isFocused: true } })
  leave('input')
  // Leaving removes the whole entry rather than emptying it.
  expect(site.runtime.state).toEqual({})
})

test('handlers come and go by the name of their event', async () => {
  const { site, api } = await runningSite({ nodes: { label: {} } })
  const listen = (eventType: string) =>
    api.registerComponentEvent('label', { eventType, contextId: 'home$$1', callbackId: `on-${eventType}` })
  ;['click', 'dblClick'].forEach(listen)
  api.removeActionsAndBehaviors('label', 'click')
  expect(Object.keys(site.actionsForComponentWithRuntime['label']!)).toEqual(['dblClick'])
})

test('behaviors wait for their component, leave with it, and say how they ended', async () => {
  const calls: unknown[] = []
  // Parameters are passed in this order. With only speed 2 given, loop falls back to its default,
  // so play receives 2 and true.
  const behaviors = { play: { methodName: 'play', params: ['speed', { name: 'loop', defaultValue: true }] } }
  const Player = componentClass(defineComponent({ statics: { behaviors } }))
  const { site } = await runningSite({ nodes: { player: {} }, compClasses: { Box: Player } })
  const ask = (name: string, targetId: string) =>
    site.registerBehaviorToExecute(`${name} ${targetId}`, {
      ...{ type: 'comp', name, targetId, params: { speed: 2 } },
      callback: () => calls.push('done'),
      refuse: reason => calls.push(reason),
    })
  const waiting = () =>
    Object.values(site.$model['BehaviorsAspect'].behaviorsToExecute).map((behavior: any) => behavior.name)
  ask('play', 'player')
  ask('sing', 'player')
  ask('play', 'nobody')
  // The splice returns the calls so far and empties the log for the next check. Only the missing
  // component is refused at once; the others wait, as "player" has no ref yet.
  expect([calls.splice(0), waiting()]).toEqual([['There is no component "nobody" on the page.'], ['play', 'sing']])
  // The ref has a play method, so that behavior runs and then reports "done". Nothing there can
  // sing, so "sing" goes on waiting.
  site.setCompRefs({ player: { play: (speed: number, loop: boolean) => calls.push([speed, loop]) } })
  expect([calls, waiting()]).toEqual([[[2, true], 'done'], ['sing']])
  // A listener receives what still waits for its component, here one behavior, and that ends the
  // waiting.
  site.registerBehaviorToExecuteListener('player', (all: object) => calls.push(Object.values(all).length))
  expect([calls.at(-1), waiting()]).toEqual([1, []])
})

test('a behavior may be asked for together with the card that it is for', async () => {
  const { site, api } = await runningSite(repeater)
  const refuse = vi.fn()
  // When the behavior is asked for, "card__new" doesn't exist yet. The batch lets the list change
  // first count, so the request is not refused.
  site.$runInBatch(() => {
    site.registerBehaviorToExecute('focus', { type: 'comp', name: 'focus', targetId: 'card__new', refuse })
    api.setCompData('list', { items: ['new'] })
  })
  expect(site.structure['card__new']).toBeDefined()
  expect(refuse).not.toHaveBeenCalled()
})

test('who asks for a behavior that its component doesn’t know hears so, but late listeners have their chance', async () => {
  const { site } = await runningSite({ nodes: { player: {} }, compClasses: { Box: shownData } })
  // Starts only after the late code has loaded, so the clock that is moved by hand covers just the
  // waiting of the behaviors.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const said: string[] = []
  const ask = (name: string) =>
    site.registerBehaviorToExecute(name, {
      ...{ type: 'comp', name, targetId: 'player' },
      refuse: reason => said.push(reason),
    })
  ask('sing')
  site.setCompRefs({ player: {} })
  vi.advanceTimersByTime(4000)
  ask('dance')
  expect(said).toEqual([])
  // "sing" has now waited 6000 ms and is refused, while "dance" has waited only 2000. Each
  // behavior has its own time.
  vi.advanceTimersByTime(2000)
  expect(said).toEqual(['The component "player" knows no behavior "sing".'])
  site.registerBehaviorToExecuteListener('player', () => {})
  // The listener has taken "dance" in time, so no second refusal follows even long after.
  vi.advanceTimersByTime(5000)
  expect(said).toHaveLength(1)
})

test('without this code, the visitor misses what he starts, but not what a field remembers', () => {
  const { $read, ...site } = testSite({})
  site.pushRuntimeEvent('document_data', 'field', { value: 'typed' })
  // A remembered value is a data request, which isMissed leaves out. It looks only at site code
  // contexts and waiting behaviors, so the next request turns the answer to true.
  expect(componentChanges.isMissed!($read)).toBe(false)
  site.registerBehaviorToExecute('play', { type: 'comp', targetId: 'film', name: 'togglePlay' })
  expect(componentChanges.isMissed!($read)).toBe(true)
})
