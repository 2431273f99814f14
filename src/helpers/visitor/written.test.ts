// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { isFilledIn, keepWritten, loadAnew, returnWritten } from './written'

/**
 * Puts the field into the site's container and fills it by script, as the tests need a value that
 * isn't in the HTML.
 */
function show(html: string): HTMLInputElement {
  document.body.innerHTML = `<div id="SITE_CONTAINER">${html}</div>`
  const field = document.querySelector<HTMLInputElement>('#field')!
  field.value = '42'
  return field
}

// Counting and keeping are separate: passwords and card numbers count as written, but must not be
// stored.
test.each([
  ['<input id="field">', true, true],
  ['<textarea id="field"></textarea>', true, true],
  ['<input id="field" type="password">', true, false],
  ['<input id="field" autocomplete="current-password">', true, false],
  ['<input id="field" autocomplete="cc-number">', true, false],
  ['<form autocomplete="off"><input id="field"></form>', true, false],
  // A player's bar moves by itself, and this price comes from site code.
  ['<input id="field" type="range">', false, false],
  ['<input id="field" readonly>', false, false],
])('what somebody has written in %s counts: %s, and is kept: %s', (html, counts, isKept) => {
  const field = show(html)
  expect(isFilledIn(window)).toBe(counts)
  keepWritten(window)
  // Emptied first, so that only returnWritten can bring the 42 back.
  field.value = ''
  returnWritten(window)
  expect(field.value === '42').toBe(isKept)
})

// This checkbox stands directly in the body, without the SITE_CONTAINER that show puts around its
// field. Its state must not get into the history, nor be changed back afterwards.
test('the switches of a cookie notice stay as they are', () => {
  document.body.innerHTML = '<input id="analytics" type="checkbox">'
  const [choice] = document.getElementsByTagName('input')
  choice!.checked = true
  keepWritten(window)
  expect(history.state?.written).toBe(undefined)
  choice!.checked = false
  returnWritten(window)
  expect(choice!.checked).toBe(false)
})

test('a page loads anew, though the browser refuses to keep what was written', () => {
  show('<input id="field">')
  const reload = vi.fn()
  // Browsers may throw this error when a page changes its history too often. Loading anew matters
  // more than keeping the text, so the reload must still happen, and just once.
  const replaceState = () => {
    throw new DOMException('Too often', 'SecurityError')
  }
  loadAnew({ document, history: { replaceState }, location: { reload } } as unknown as Window)
  expect(reload).toHaveBeenCalledOnce()
})
