/*
 * Runs the notices against documents parsed by linkedom, without a browser. The tests report
 * things as missing or found again through tellOfMissingPart, and then read from the document
 * which notices exist, what they say and whether they are displayed.
 */
import { parseHTML } from 'linkedom'
import { expect, test } from 'vitest'
import { removeNotice, showNotice, tellOfMissingPart } from './notice'

test.each([
  ['in English by default', '', ['A part of this page didn’t load.', 'Try again']],
  [
    "in the page's language, where the server wrote it",
    '<script data-lack="Falta uma parte." data-again="Tentar de novo"></script>',
    ['Falta uma parte.', 'Tentar de novo'],
  ],
])('the notice about a missing part is %s', (_, head, expected) => {
  const { window, document } = parseHTML(`<html><head>${head}</head><body></body></html>`)
  tellOfMissingPart(window as unknown as Window, 'galleries', true)
  const button = document.querySelector('button')!
  // The button lies inside the notice, so its label is taken out of the body's text to leave the
  // message alone.
  expect([document.body.textContent!.replace(button.textContent!, ''), button.textContent]).toEqual(expected)
  tellOfMissingPart(window as unknown as Window, 'galleries', false)
  expect(document.querySelector('button')).toBeNull()
})

test('of a page and its missing parts, one notice is shown at a time', () => {
  const { window, document } = parseHTML('<html><body></body></html>')
  const shown = () =>
    [...document.querySelectorAll<HTMLElement>('[role=alert]')].flatMap(({ id, style }) =>
      style.display === 'none' ? [] : id,
    )
  const lack = (isMissing: boolean) => tellOfMissingPart(window as unknown as Window, 'popups', isMissing)
  const fail = () => showNotice(document, 'page', { text: 'No page.', label: 'Try again', tryAgain: () => {} })
  lack(true)
  // The id of this notice isn't exported, so it is read from the page.
  const [part] = shown()
  fail()
  // A repeated report must neither add a second notice nor bring the hidden one back in front.
  lack(true)
  expect(shown()).toEqual(['page'])
  removeNotice(document, 'page')
  expect(shown()).toEqual([part])
  lack(false)
  fail()
  // Now the page's notice is there first, and the part's notice must be hidden as soon as it is
  // added.
  lack(true)
  expect(shown()).toEqual(['page'])
})
