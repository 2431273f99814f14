/*
 * Runs the mode helpers, the displayed JSON, the map of places and the application marks on small
 * hand-made trees. The trees hold only the fields that the code under test reads, and the casts to
 * `never` let them pass for the full types. The data access is replaced by plain functions that
 * answer from a table or record what is written. One registrar serves the whole file, so a plug-in
 * that a test registers stays for whatever runs after it.
 */
import { expect, test } from 'vitest'
import {
  createFullToDisplayedJson,
  createJsonUpdaterRegistrar,
  structureDimensions,
  stubPageUtil,
} from './displayedStructure'
import { modesUtils } from './modes'

const mode = (modeId: string, type: string, settings?: object) => ({ modeId, type, settings }) as never
const looks = [mode('plain', 'DEFAULT'), mode('over', 'HOVER')]
/**
 * `far` stands before `near`, so a default of `near` can come only from the smaller scroll
 * position, not from the order.
 */
const places = [mode('far', 'SCROLL', { scrollPos: 900 }), mode('near', 'SCROLL', { scrollPos: 10 })]

// A row gives the definitions, the active modes, whether it is a phone, the expected ids and, in
// the last row, the mode chosen for phones. That choice, `phone`, wins although `over` is the
// first hover mode.
test.each([
  ['what nobody switched on is the default', [...looks, ...places], {}, false, ['plain', 'near']],
  ['one of each kind is active', [...looks, ...places], { over: true, far: true }, false, ['over', 'far']],
  ['false is off', looks, { over: false }, false, ['plain']],
  ['phones show what is designed for the pointer', looks, {}, true, ['over']],
  ['or what their owner chose', [...looks, mode('phone', 'HOVER')], {}, true, ['phone'], 'phone'],
])('modes of a component: %s', (_, definitions, active, isMobile, expected, mobileDisplayedModeId?: string) => {
  const properties = { p: { mobileDisplayedModeId } } as never
  const box = { id: 'box', propertyQuery: 'p', modes: { definitions } }
  const root = { id: 'page', components: [box] } as never
  expect(Object.keys(modesUtils.resolveCompActiveModesRecursive(root, active, isMobile, properties))).toEqual(expected)
})

// Kinds are independent: in the first case below `far` replaces `near`, as both are scroll modes,
// while `plain` stays.
test('a mode that comes sends others of its kind away, and one that goes leaves its place to the first', () => {
  const change = (active: string[], on?: string, off?: string, definitions = [...looks, ...places]) =>
    Object.keys(
      modesUtils.getActiveModesForActivationChange(definitions, Object.fromEntries(active.map(id => [id, 1])), on, off),
    )
  // The second case turns `near` off, and `far`, the first other scroll mode, takes its place. In
  // the third a successor is named, so `over` comes. In the last, `plain` has no other mode of its
  // kind, and nothing remains.
  expect([
    change(['plain', 'near'], 'far'),
    change(['near'], undefined, 'near'),
    change(['plain'], 'over', 'plain'),
    change(['plain'], undefined, 'plain', [looks[0]!]),
  ]).toEqual([['plain', 'far'], ['far'], ['over'], []])
  // Only differences are listed: `a` went and `b` came. `c` is left out because 1 and true both
  // count as active.
  expect(modesUtils.getModeChanges({ a: true, c: 1 }, { b: true, c: true })).toEqual({ a: false, b: true })
})

// The component leaves `over`, so `plain` is the mode that remains. An override for `plain`
// decides first; without one, the component's own `isHiddenByModes` does.
test.each([
  ['in the only other mode', [{ modeIds: ['plain'], isHiddenByModes: true }], false, false],
  ['in none', [], false, true],
  ['but shown in one', [{ modeIds: ['plain'], isHiddenByModes: false }], true, true],
  ['by itself', [], true, false],
])('whether a component that leaves a mode is still seen: hidden %s', (_, overrides, isHiddenByModes, expected) => {
  const componentStructure = { getModes: () => 'modes', getModesDefinitions: () => 'definitions' }
  // The pointers are plain words here: `modes` leads to the component's own modes, and any other
  // pointer to the definitions.
  const dal = { get: (name: unknown) => (name === 'modes' ? { overrides, isHiddenByModes } : looks) } as never
  const isSeen = modesUtils.isCompVisibleAfterRemovalFromMode(
    { componentStructure } as never,
    dal,
    {} as never,
    {} as never,
    'over',
  )
  expect(isSeen).toBe(expected)
})

/**
 * The registrar wants a callback for its tables; this one leaves them as they are.
 */
const registrar = createJsonUpdaterRegistrar(() => {})
const { getDisplayedJson } = createFullToDisplayedJson(registrar)

test('a page is displayed without what its modes hide, and with what they change', () => {
  // Hidden by itself and shown only by its override for `over`, so it tells the two states below
  // apart.
  const hint = {
    id: 'hint',
    componentType: 'Text',
    modes: { isHiddenByModes: true, overrides: [{ modeIds: ['over'], isHiddenByModes: false }] },
  }
  const box = {
    id: 'box',
    componentType: 'Box',
    layout: { x: 1 },
    components: [hint],
    modes: {
      definitions: looks,
      overrides: [
        { modeIds: ['over'], layout: { x: 2 } },
        { modeIds: ['over'], layout: { x: 3 } },
        { modeIds: ['over', 'plain'], layout: { x: 4 } },
      ],
    },
  }
  const page = { structure: { id: 'home', componentType: 'Page', components: [box] }, data: { a: 1 } } as never
  // Whatever follows the active modes is handed on after the root id, which is where plug-ins are
  // switched on.
  const shown = (active: object, ...given: unknown[]) =>
    (getDisplayedJson({ home: page }, { home: active as never }, '', ...given) as any).home.structure.components[0]
  const [still, hovered] = [shown({ over: false, plain: true }), shown({ over: true })]
  // `over: false` counts as not active, so no override applies: the layout stays as it was, the
  // hint is gone, and of the modes only the definitions remain.
  expect([still.layout, still.components, still.modes]).toEqual([{ x: 1 }, [], { definitions: looks }])
  // Two overrides match `over` and the later one gives 3. The third needs `plain` as well, so 4
  // never appears.
  expect([hovered.layout, hovered.components]).toEqual([{ x: 3 }, [{ id: 'hint', componentType: 'Text' }]])
  // Registered only now, and used only by calls that pass something after the root id.
  registrar.registerPlugin('Box', node => ({ ...node, componentType: 'Other', components: [] }))
  expect(shown({ plain: true }, 'site')).toMatchObject({ componentType: 'Other', components: [] })
  // The plug-in is still registered, but `shown({})` passes nothing for it, so the type remains
  // `Box`.
  expect([getDisplayedJson(undefined), shown({}).componentType]).toEqual([{}, 'Box'])
})

test('places follow the parent, and what holds an application is marked', () => {
  const docked = { left: { px: 10 }, right: { px: 10 } }
  const root = {
    id: 'page',
    layout: { width: 500, height: 9, scale: 1 },
    components: [{ id: 'strip', layout: { docked, y: 5, height: 4 } }],
  } as never
  // The strip is docked 10 from both sides of a parent 500 wide: 500 - 10 - 10 = 480. The root's
  // `scale` is not part of a place.
  expect(structureDimensions.createDimensionsMap(root, { width: 900, height: 600 }, 500)).toEqual({
    page: { x: 0, y: 0, width: 500, height: 9 },
    strip: { x: 10, y: 5, width: 480, height: 4 },
  })

  const below: Record<string, string[]> = { page: ['strip', 'text'], strip: ['app'] }
  const [runner, seen] = [{ runImmediately: (act: () => void) => act() }, [] as unknown[]]
  const dal = {
    get: ({ id }: { id: string }) => ({ componentType: id === 'app' ? 'quvapps.integration.components.AppPage' : id }),
    setByPath: (...written: unknown[]) => void seen.push(written),
  }
  const components = {
    getPage: (id: string) => ({ id }),
    getChildren: ({ id }: { id: string }) => (below[id] ?? []).map(child => ({ id: child })),
  }
  stubPageUtil.stubifyPage(runner, dal as never, { components } as never, 'DESKTOP', 'page')
  stubPageUtil.clearStubifyPageData(runner, dal as never, 'page')
  const path = ['pageStubComponents', 'page']
  // `strip` is marked for the `app` inside it, and `page` for `strip`. `text` has no children and
  // is no application. Clearing writes an empty table to the same path.
  expect(seen).toEqual([
    [path, { app: true, strip: true, text: false, page: true }],
    [path, {}],
  ])
})
