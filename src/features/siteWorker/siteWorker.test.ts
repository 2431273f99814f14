import { beforeAll, expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { parseUrl } from '../../helpers/addresses/address'
import { rareSettings } from '../../helpers/rareSettings'
import type { NavigationInfo } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { testSite } from '../../view-model/testSite'
import { serializeContactInfo } from './siteApi/contacts'

// On a busy machine, the code takes longer to load than a visitor would wait. So all that the tests use is there before.
Object.assign(rareSettings, { siteCodePatience: 60_000 })
beforeAll(
  () =>
    Promise.all([
      import('./late'),
      import('../componentChanges/late'),
      import('../searchTags/late'),
      import('../applicationFrames/siteCode'),
    ]),
  60_000,
)

const CONTEXT = 'home$$$$$$$$context1$$1$$'
const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time))

/** A worker that remembers what it was told. */
function newWorker() {
  const told: any[] = []
  let hear: ((event: MessageEvent) => void) | undefined
  let tellFault: (error: Error) => void = () => {}
  const early: MessageEvent[] = []
  return {
    told,
    say: (...messages: object[]) => {
      for (const data of messages) {
        const event = { data, ports: [] } as unknown as MessageEvent
        if (hear) hear(event)
        else early.push(event)
      }
    },
    fail: (error: Error) => tellFault(error),
    channel: {
      sendMessage: (message: object) => void told.push(structuredClone(message)),
      listen: (hearer: typeof hear) => {
        hear = hearer
        early.splice(0).forEach(event => hearer!(event))
        return () => (hear = undefined)
      },
      onFault: (hearer: typeof tellFault) => (tellFault = hearer),
    },
  }
}

const text = { type: 'StyledText', text: '<p>Soon</p>' }
/** A page with a text and a button, of which site code knows the text as "price". */
async function openSite(given: object = {}, begin: (site: FeskInstance, told: readonly any[]) => unknown = () => {}) {
  const worker = newWorker()
  const site = testSite({
    nodes: {
      home: { type: 'Page', components: ['text', 'button'] },
      text: { parent: 'home', dataQuery: '#words', connectionQuery: 'names' },
      button: { parent: 'home', dataQuery: '#label' },
    },
    data: {
      document_data: {
        words: text,
        label: { type: 'LinkableButton', label: 'Go' },
        home: { type: 'Page', title: 'Home' },
      },
      connections_data: {
        names: { type: 'ConnectionList', items: [{ type: 'QuvCodeConnectionItem', role: 'price' }] },
      },
    },
    platformModel: {
      hasPlatform: true,
      currentContexts: { [CONTEXT]: 'home' },
      contextsMap: { [CONTEXT]: ['masterPage', 'home'] },
      quvCodeAppApi: { [CONTEXT]: worker.channel },
    },
    currentUrl: parseUrl('https://bakery.example/'),
    viewerModel: { externalBaseUrl: 'https://bakery.example', sessionInfo: { svSession: 'guest' } },
    ...given,
  })
  await begin(site, worker.told)
  await vi.waitFor(() => expect(worker.told.at(-1)).toMatchObject({ type: 'quv_code_worker_start' }))
  return { site, worker }
}

const command = (name: string, compId: string, data: unknown, more: object = {}) => ({
  ...{ intent: 'QUV_CODE', type: 'quv_code_iframe_command', contextId: 'home', command: name, compId, data },
  ...more,
})
const call = (type: string, data: unknown, callbackId = 1) => ({
  ...{ intent: 'QUV_CODE_SITE_API', type, contextId: 'home', callbackId, data },
})
const textOf = (site: FeskInstance, id: string): unknown => {
  const query = site.displayedStructureWithOverrides[id]!.dataQuery!.replace('#', '')
  return site.data.document_data[query]!['text']
}

test('code starts with the components of its page, by the names that it has for them', async () => {
  const { worker } = await openSite()
  const [init, start] = worker.told
  expect([init.type, init.id, start.id]).toEqual(['quv_code_worker_init', 'home', 'home'])
  const { components, connections, siteStructure } = start.context
  expect(components.text).toMatchObject({ id: 'price', parent: 'home', data: text, children: [], events: [] })
  expect([components.button.id, components.home.parent]).toEqual(['button', null])
  expect(connections).toEqual({ home: { price: { text: null } } })
  expect(siteStructure.pages).toMatchObject([{ id: 'home', name: 'Home', type: 'static' }])
})

test('code learns which of its functions the owner has bound to a component in the editor', async () => {
  const behavior = { name: 'runCode', type: 'widget', params: { callbackId: 'order_click' } }
  const bound = [{ action: { type: 'comp', name: 'click' }, behavior }]
  const { worker } = await openSite({
    nodes: { home: { type: 'Page', components: ['button'] }, button: { parent: 'home', behaviorQuery: '#bound' } },
    data: { behaviors_data: { bound: { type: 'ObsoleteBehaviorsList', items: JSON.stringify(bound) } } },
  })
  const { components } = worker.told[1].context
  expect(components.button.events).toEqual([{ eventType: 'click', callbackId: 'order_click', compId: 'button' }])
})

test('code waits for a new table of applications, and first hears of it', async () => {
  const seats = { appDefinitionId: 'seats', applicationId: 9, instance: 'of the member' }
  const { worker } = await openSite({ rendererModel: { siteInfo: {}, clientSpecMap: {} } }, async (site, told) => {
    site.setIsDuringClientSpecMapReload(true)
    await vi.waitFor(() => expect(site.$model.parts.PlatformMessageHandle).toBeDefined())
    await wait(0)
    expect(told).toEqual([])
    site.$runInBatch(() => {
      site.setIsDuringClientSpecMapReload(false)
      site.setIsAfterClientSpecMapReload(true)
      site.updateClientSpecMap({ 9: seats } as never)
    })
  })
  expect(worker.told).toMatchObject([
    { type: 'update_apps_data', updates: { seats } },
    { type: 'update_site_member' },
    { type: 'quv_code_worker_init' },
    { type: 'quv_code_worker_start' },
  ])
})

test('a burst of messages changes the page once and in its order, also where one of them fails', async () => {
  const { site, worker } = await openSite()
  const seen: unknown[] = []
  site.$addListener(() => seen.push(textOf(site, 'text')))
  worker.say(
    command('dataChanged', 'text', { text: 'one' }),
    command('layoutChanged', 'text', {}),
    command('executeBatch', 'text', {
      text: { data: { text: 'two' }, unknown: 1 },
      button: { data: { label: 'Stop' } },
    }),
    { intent: 'QUV_CODE', type: 'widget_ready' },
    call('windowBoundingRect', {}),
  )
  await vi.waitFor(() => expect(worker.told.at(-1)).toMatchObject({ intent: 'QUV_CODE_RESPONSE', callbackId: 1 }))
  expect(new Set(seen)).toEqual(new Set(['two']))
  expect(site.$model.PlatformMessageHandle.isReady[CONTEXT]).toBe(true)
  // Site code isn't told of what it has done itself.
  expect(worker.told.filter(({ type }) => type === 'update')).toEqual([])
  expect(takeConsole()).toHaveLength(1)
})

test('code learns what changes without it, and then of the event', async () => {
  const { site, worker } = await openSite()
  const change = { eventType: 'click', contextId: 'home', callbackId: 'handler-1' }
  worker.say(command('registerEvent', 'button', change))
  await vi.waitFor(() => expect(site.actionsForComponentWithRuntime['button']).toMatchObject({ click: {} }))
  worker.told.length = 0

  site.$runInBatch(() => {
    site.updateDataItemField('label', 'label', 'Later')
    site.updateDataItemField('label', 'label', 'Now')
    const behavior = site.runtimeActionBehaviorsForComponent['button']![0]!.behavior
    const event = { type: 'click', isTrusted: true, target: {}, data: { count: 2 }, x: 4 }
    site.registerBehaviorToExecute('b1', { ...behavior, compId: 'button', action: { name: 'click' }, event } as never)
  })
  await wait(0)
  expect(worker.told).toMatchObject([
    { type: 'update', contextId: 'home', updates: { button: { data: { label: 'Now' } } } },
    {
      type: 'quv_code_run_user_function',
      callbackId: 'handler-1',
      compId: 'button',
      event: { type: 'click', data: { count: 2 }, nativeEvent: { x: 4 }, action: 'click' },
    },
  ])
  expect(worker.told).toHaveLength(2)
  expect(site.$model.BehaviorsAspect.behaviorsToExecute).toEqual({})
})

test('code hears what changes around it, but not of settings that are merely new', async () => {
  const { site, worker } = await openSite({ commonConfig: { brand: 'bakery' } })
  worker.told.length = 0
  site.updateCommonConfigProperty('bsi', 'ann|1')
  site.updateSessionInfoProperty('svSession', 'ann')
  site.updateCommonConfigProperty('bsi', 'ann|2')
  expect(worker.told).toEqual([
    { contextId: CONTEXT, intent: 'QUV_CODE', type: 'update_session_info', updates: { svSession: 'ann' } },
    {
      ...{ contextId: CONTEXT, intent: 'QUV_CODE', type: 'update_common_config' },
      updates: { brand: 'bakery', bsi: 'ann|2' },
    },
  ])
})

test('code never sees the token with which a visitor sets a new password', async () => {
  const currentUrl = parseUrl('https://bakery.example/?forgotPasswordToken=s3cr3t&size=2')
  const { site, worker } = await openSite({ currentUrl })
  site.setCurrentUrl({ ...currentUrl, full: `${currentUrl.full}&more=1` })
  worker.say(call('siteInfo', {}))
  const url = 'https://bakery.example/?size=2&more=1'
  await vi.waitFor(() => expect(worker.told.at(-1)).toMatchObject({ callbackId: 1, result: { url } }))
  expect(JSON.stringify(worker.told)).not.toContain('s3cr3t')
})

test('no failure is silent, or passes as success', async () => {
  const { site, worker } = await openSite({
    library: {
      loginUser: () => Promise.reject(-17),
      // The visitor doesn't try again, but goes elsewhere.
      navigateTo(info: NavigationInfo) {
        site.setFailedNavigation(info)
        site.setFailedNavigation(null)
        site.setNavigationInteractedStarted(true)
        site.setNavigationInteractedStarted(false)
      },
      fetch: (_: string, __: unknown, ___: string, ____: unknown, refuse: any) => refuse({ status: 503 }),
    },
  })
  const answerTo = async (type: string, data: unknown, id: number) => {
    worker.say(call(type, data, id))
    await vi.waitFor(() => expect(worker.told.at(-1)).toMatchObject({ callbackId: id }))
    const { result, error } = worker.told.at(-1)
    return [result, error]
  }
  expect(await answerTo('smLoginUser', { email: 'ann@x.example', password: 'secret' }, 1)).toEqual([null, '-17'])
  expect(await answerTo('smCurrentUser', {}, 2)).toEqual([null, 'No User is currently logged in'])
  expect(await answerTo('crmCreateContact', {}, 3)).toEqual([null, 'quv code is not enabled'])
  expect(await answerTo('getRoutersSiteMap', { prefix: 'shop' }, 4)).toEqual([null, 'no such route'])
  expect(await answerTo('openMessageChannel', { appDefinitionId: 'shop' }, 5)).toEqual([
    null,
    'DID NOT CREATE MESSAGE CHANNEL',
  ])
  site.setCompRefs({ home: {} })
  expect(await answerTo('openLightbox', { id: 'home' }, 6)).toEqual([null, 'The lightbox "home" could not be loaded.'])
  worker.say(command('layoutChanged', 'text', {}, { callbackId: 7 }))
  await vi.waitFor(() => expect(worker.told.at(-1)).toMatchObject({ callbackId: 7, result: null }))
  expect([worker.told.at(-1).error, takeConsole().length]).toEqual(['Command type is not implemented', 1])
  expect(JSON.stringify(site.$model.PlatformMessageHandle)).not.toContain('secret')
})

test('contacts and mails go to the site’s origin, also where its address has a path', async () => {
  const asked: string[] = []
  const { worker } = await openSite({
    viewerModel: { externalBaseUrl: 'https://ann.free.example/bakery', sessionInfo: {} },
    rendererModel: {
      siteInfo: {},
      clientSpecMap: {
        3: { type: 'siteextension', applicationId: 3, instance: 'a.b' },
        4: { applicationId: 4, appDefinitionId: rareSettings.mailApplication, instance: 'a.b' },
      },
    },
    library: {
      fetch: (address: string, _: unknown, __: string, done: (answer: object) => void) => {
        asked.push(address)
        done({})
      },
    },
  })
  worker.say(call('crmCreateContact', {}), call('sendUserEmail', { emailId: 'welcome' }, 2))
  await vi.waitFor(() =>
    expect(asked).toEqual([
      'https://ann.free.example/_api/quv-contacts-webapp/v3/contacts',
      'https://ann.free.example/_api/kerrow/v1/emailContact',
    ]),
  )
})

test('code that has run in the editor’s preview ends with it', async () => {
  const rendererModel = { siteInfo: {}, runningExperiments: {}, previewMode: true }
  const { site } = await openSite({ isDS: true, rendererModel })
  const modes = ['editor', 'preview', 'editor'].map(mode => {
    site.setRenderFlag('componentViewMode', mode)
    return site.$model.platformDSCommunicationAspect.platformContextCounter
  })
  expect(modes).toEqual([1, 1, 2])
})

test('in the editor’s live preview, the applications that it names run, and start again when it names others', async () => {
  const [type, applications] = ['platform.components.AppController', ['shop', 'blog']]
  const { site, worker } = await openSite({
    isDS: true,
    rendererModel: { siteInfo: {}, runningExperiments: { sv_livePreview: 'new' }, previewMode: true },
    currentUrl: parseUrl('https://bakery.example/?dsOrigin=ClassicEditor'),
    renderFlags: { isQuvAdsAllowed: false, componentViewMode: 'editor' },
    types: [type],
    nodes: {
      home: { type: 'Page', components: applications },
      ...Object.fromEntries(
        applications.map(id => [id, { parent: 'home', componentType: type, dataQuery: `#${id}Item` }]),
      ),
    },
    data: {
      document_data: Object.fromEntries(
        applications.map(applicationId => [`${applicationId}Item`, { type: 'AppController', applicationId }]),
      ),
    },
  })
  const lastStart = () => worker.told.findLast(message => message.type === 'quv_code_worker_init')
  const modes = { livePreviewMode: true, shouldSendMoreThanOnce: true }
  expect(lastStart()).toMatchObject({ apps: {}, ...modes })
  site.setLivePreviewAppsToRefresh(['shop'])
  expect(lastStart()).toMatchObject({ apps: { shop: { controllers: { shopItem: {} } } }, ...modes })
  expect(Object.keys(lastStart().apps)).toEqual(['shop'])
})

test('code that fails is reported, and holds no page back', async () => {
  const { site, worker } = await openSite()
  expect(site.dataRequirementCheckers['PlatformAspect']).toBe(false)
  worker.fail(new Error('Oops.'))
  expect([site.dataRequirementCheckers['PlatformAspect'], takeConsole().length]).toEqual([true, 1])
})

test('code that waits for the end of an effect doesn’t hold back the page that shows it', async () => {
  const { site, worker } = await openSite()
  const fade = { type: 'animation', targetId: 'text', name: 'FadeIn' }
  worker.say(command('executeBehavior', 'text', fade, { callbackId: 1 }))
  await vi.waitFor(() => expect(site.dataRequirementCheckers['PlatformAspect']).toBe(true), 10_000)
})

test('where the server has drawn the page, an effect on a new card takes nothing away that the code had filled in there', async () => {
  const { site, worker } = await openSite({ ssrRuntime: { data: {}, behaviors: [] } })
  site.setCompRefs({ home: {} })
  const fade = { type: 'animation', targetId: 'card', name: 'FadeIn' }
  worker.say(command('executeBehavior', 'card', fade, { callbackId: 1 }))
  await wait(1300)
  expect(site.$model.ssrRuntime).toBeDefined()
  worker.say({ intent: 'QUV_CODE', type: 'widget_ready', contextId: 'home' })
  await vi.waitFor(() => expect(site.$model.ssrRuntime).toBeUndefined())
})

test('code that has run on the server begins with the page as its owner has made it, while the visitor sees what it did', async () => {
  const document_data = { text_runtime_words: { text: '<p>Soon!</p>' } }
  const { site, worker } = await openSite({ ssrRuntime: { data: { document_data }, behaviors: [] } })
  expect(worker.told.at(-1).context.components.text.data).toMatchObject(text)
  await wait(20)
  expect(site.data.document_data['text_runtime_words']!['text']).toBe('<p>Soon!</p>')
  expect(JSON.stringify(worker.told)).not.toContain('Soon!')
})

test.each([
  ['it is ready', { intent: 'QUV_CODE', type: 'widget_ready', contextId: 'home' }],
  ['it asks for the page', call('scrollTo', { x: 0, y: 0 })],
])('code that has run on the server hears of the states of its cards, as soon as %s', async (_, message) => {
  const cardsOf = (...items: string[]) => ({ type: 'Repeater', items })
  const document_data = { list_runtime_cards: cardsOf('friday') }
  const { worker } = await openSite({
    nodes: {
      home: { type: 'Page', components: ['list'] },
      list: {
        parent: 'home',
        componentType: 'wysiwyg.viewer.components.Repeater',
        dataQuery: '#cards',
        components: ['card'],
      },
      card: { parent: 'list' },
    },
    data: { document_data: { cards: cardsOf('first') } },
    ssrRuntime: { data: { document_data }, behaviors: [] },
  })
  await wait(20)
  expect(worker.told.at(-1).type).toBe('quv_code_worker_start')
  worker.say(command('dataChanged', 'list', cardsOf('friday')), message)
  await vi.waitFor(() => expect(worker.told.at(-1).updates).toEqual({ card__friday: { state: {} } }))
})

test('who waits for the code of the page goes on when it has made its first changes', async () => {
  const { site, worker } = await openSite()
  const done = vi.fn()
  void site.$call('waitForSiteCode')!.then(done)
  await wait(20)
  expect(done).not.toHaveBeenCalled()
  worker.say({ intent: 'QUV_CODE', type: 'widget_ready', contextId: 'home' })
  await vi.waitFor(() => expect(done).toHaveBeenCalledWith({}))
})

test('the fields of a contact that nobody knows are custom ones, by their kinds', () => {
  const born = new Date(0)
  expect(serializeContactInfo({ firstName: 'Ann', size: 4, born, isFriend: true })).toEqual({
    firstName: 'Ann',
    customFields: [
      { name: 'size', numValue: 4 },
      { name: 'born', dateValue: born },
      { name: 'isFriend', strValue: true },
    ],
  })
  expect(serializeContactInfo()).toEqual({ customFields: [] })
})
