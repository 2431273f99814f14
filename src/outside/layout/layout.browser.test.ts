// Checks how external packages lay out the page.
import { expect, test } from 'vitest'
import { openPage, serve } from '../../../tests/browser'

// Opens a served page in a real browser, makes the text of one component much taller, and asks the
// packages' layout module for a new layout. How far a component further down has moved shows
// whether room was made. The first test names the grown component in its request, while the second
// lets a registered function report it.
test.each([
  ['what stands below a component that has grown makes room at once', false],
  ['but not for one that is being replaced', true],
])('when a package lays out the page, %s', async (_, isLeaving) => {
  const host = await serve()
  const page = await openPage()
  await page.goto(`${host.address}/shelf?layoutMechanism=anchors`)
  await page.getByRole('progressbar').waitFor()
  const moved = await page.evaluate(async isLeaving => {
    const [layout] = await new Promise<any[]>(done =>
      (window as any).requirejs(['layout'], (...modules: any[]) => done(modules)),
    )
    const top = () => document.getElementById('shelf-39')!.offsetTop
    const before = top()
    const text = document.getElementById('shelf-21')!
    // Set before the layout runs, which has to find the mark by then.
    text.toggleAttribute('data-leaving', isLeaving)
    text.querySelector<HTMLElement>('h1, h2, p')!.style.paddingBottom = '900px'
    layout.reLayout([], false, undefined, { 'shelf-21': true })
    return top() - before
  }, isLeaving)
  // The padding adds 900 pixels. A move of more than 200 counts as making room.
  expect(moved > 200).toBe(!isLeaving)
})

test('when a package lays out what is in a component, what it has changed elsewhere makes room, too', async () => {
  const host = await serve()
  const page = await openPage()
  await page.goto(`${host.address}/shelf?layoutMechanism=anchors`)
  await page.getByRole('progressbar').waitFor()
  const moved = await page.evaluate(async () => {
    const [layout] = await new Promise<any[]>(done =>
      (window as any).requirejs(['layout'], (...modules: any[]) => done(modules)),
    )
    const { structure } = window.feskInstance!
    const bar = document.querySelector('[role=progressbar]')!.closest('[id^=shelf-]')!.id
    layout.registerLayoutInnerCompsFirst(structure[bar]!.componentType, () => {
      document.querySelector<HTMLElement>('#shelf-21 :is(h1, h2, p)')!.style.paddingBottom = '900px'
      return { changedCompsMap: { 'shelf-21': true } }
    })
    const top = () => document.getElementById('shelf-39')!.offsetTop
    const before = top()
    // Only the component with the progress bar is requested. The text's growth becomes known
    // through the `changedCompsMap` that the registered function returns.
    layout.reLayout([], false, undefined, { [bar]: true })
    return top() - before
  })
  expect(moved).toBeGreaterThan(200)
})
