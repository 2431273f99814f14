import { parseHTML } from 'linkedom'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'

const { document, Element } = parseHTML(
  '<div id="SITE_CONTAINER"><main id="a"><button id="next"></button></main><div id="b"><a href="/"></a><input></div></div><aside></aside>',
)
beforeEach(() => {
  vi.stubGlobal('document', document)
  vi.stubGlobal('Element', Element)
})
afterEach(() => void vi.unstubAllGlobals())

function openSite() {
  const site = testSite({})
  const heard: string[] = []
  const component = (id: string) => ({
    props: { id },
    onKeyDown: ({ key }: KeyboardEvent) => heard.push(`${id} hears "${key}"`),
    onEscapeKey: () => heard.push(`${id} closes`),
  })
  const press = (key: string, place: string, isComposing = false) => {
    const event = { key, isComposing, target: document.querySelector(place), preventDefault: () => heard.push('taken') }
    site.$call('propagateKeyDownSpecificKeyEvent', event as unknown as KeyboardEvent)
    return heard.splice(0)
  }
  return { site, component, press }
}

test('the last one closes, also after others have left together', () => {
  const { site, component, press } = openSite()
  const all = ['a', 'b', 'c', 'd'].map(component)
  all.forEach(one => site.$call('registerToEscapeKey', one))
  site.$runInBatch(() => [all[1]!, all[2]!].forEach(one => site.$call('unRegisterKeys', one)))
  expect(press('Escape', 'input', true)).toEqual([])
  // A window of the owner's tools, above all of them.
  expect(press('Escape', 'aside')).toEqual([])
  expect(press('Escape', 'input')).toEqual(['taken', 'd closes'])
  site.$call('unRegisterAll', all[3]!)
  expect(press('Escape', 'input')).toEqual(['taken', 'a closes'])
})

test.each([
  ['a key in the component is its own', ' ', '#next', ['taken', 'a hears " "']],
  ['who types keeps his blanks', ' ', 'input', []],
  ['a link elsewhere is followed', 'Enter', 'a', []],
  ['anywhere else the component hears it', 'Enter', '#b', ['taken', 'a hears "Enter"']],
  ['letters are nobody’s', 'a', '#next', []],
  ['who only listens leaves it to the page', ' ', '#b', ['a hears " "'], true],
])('%s', (_, key, place, expected, leavesKeys = false) => {
  const { site, component, press } = openSite()
  site.$call('registerToKeyDown', { ...component('a'), leavesKeys })
  expect(press(key, place)).toEqual(expected)
})
