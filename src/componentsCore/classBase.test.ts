// Checks the props of the root element in components that are written as classes.
import { expect, test } from 'vitest'
import { getRequiredProps } from './classBase'

/**
 * The designed place. Rows that expect `top: 5` show that it was passed on.
 */
const style = { top: 5 }
const noRoom = { visibility: 'hidden', overflow: 'hidden', width: 0, minWidth: 0, height: 0, minHeight: 0 }
// The last entry of a row is the expected style, where undefined means that the root gets none. In
// the editor, the place for collapsed components is spread over the designed one, so `top` changes
// from 5 to 0.
test.each<[string, object, object | undefined]>([
  ['gets its designed place', { compProp: {} }, style],
  ['without properties gets no place', {}, undefined],
  ['gets no place on a responsive site', { compProp: { isHidden: true }, isResponsive: true }, undefined],
  [
    'takes no space while it is collapsed',
    { compProp: { isCollapsed: true }, isMeshLayoutMechanism: true },
    { ...style, ...noRoom, marginBottom: 0 },
  ],
  [
    'stays visible in the editor while it is collapsed',
    { compProp: { isCollapsed: true }, componentViewMode: 'editor' },
    { top: 0, left: 0, position: 'absolute' },
  ],
])('a component from a class %s', (_, props, expected) =>
  expect(getRequiredProps({ props: { id: 'a', style, ...props } })['style']).toEqual(expected),
)

// `toEqual` ignores keys that are undefined, so this also shows that no other prop has a value.
test('a component from a class that will come in by a movement is not seen before', () => {
  expect(getRequiredProps({ props: { id: 'a', shouldHideAnimatable: true } })).toEqual({ id: 'a', 'data-enters': true })
})

test("on a double click the owner's action runs first, too", () => {
  const ran: string[] = []
  // The action is stored as `dblClick`, while the handler must be called `onDoubleClick`.
  const props = { id: 'a', compActions: { dblClick: {} }, handleAction: () => ran.push('action') }
  const { onDoubleClick } = getRequiredProps({ props }, { onDoubleClick: () => ran.push('own') })
  ;(onDoubleClick as (event: object) => void)({})
  expect(ran).toEqual(['action', 'own'])
})

// Both clicks write to the same list. The disabled one must add nothing, so only the two entries
// of the first click remain.
test("the owner's action runs before the component's own handler, and neither runs while it is disabled", () => {
  const ran: unknown[] = []
  const click = (compProp: object) => {
    const props = {
      id: 'a',
      compProp,
      compActions: { click: { name: 'click' } },
      // The event given to the action carries the id of the component, although the click below
      // has only a time stamp.
      handleAction: (action: { name: string }, event: { id: string }) => ran.push([action.name, event.id]),
    }
    // The handlers keep the props they were made with, so each click builds its own root.
    const root = getRequiredProps({ props }, { onClick: () => ran.push('own') })
    ;(root['onClick'] as (event: object) => void)({ timeStamp: 1 })
  }
  click({})
  click({ isDisabled: true })
  expect(ran).toEqual([['click', 'a'], 'own'])
})
