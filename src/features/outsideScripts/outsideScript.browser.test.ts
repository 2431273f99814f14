/*
 * Checks in a real browser that a script component runs its script once and tells everyone who
 * waits. Each test opens a blank page whose requests for the script get prepared answers, then
 * draws the component there through the test page's module. That module keeps its list of
 * callbacks between calls, so a second `wait` updates the same component instead of mounting a new
 * one.
 */
import { expect, inject, test } from 'vitest'
import { openPage, takeConsole } from '../../../tests/browser'

/**
 * Takes the status codes for the requests in their order, one for each. Without any, the test
 * expects that the script isn't requested.
 */
async function open(...answers: number[]) {
  const page = await openPage()
  await page.route('**/sdk.js', route =>
    route.fulfill({
      status: answers.shift()!,
      contentType: 'text/javascript',
      body: 'window.runs = (window.runs ?? 0) + 1',
    }),
  )
  await page.goto(`${inject('modulesAddress')}/blank`)
  const wait = (name: string) =>
    page.evaluate(
      `import('/src/features/outsideScripts/outsideScript.testPage.ts').then(({ waitFor }) => waitFor('/sdk.js', '${name}'))`,
    )
  // The last item is the number of times the script ran, after the callbacks' entries.
  const heard = () => page.evaluate(`[...(window.heard ?? []), window.runs ?? 0]`)
  return { page, wait, heard }
}

test('a script runs once, and whoever comes later hears of it too', async () => {
  const { wait, heard } = await open(200)
  await wait('one')
  await expect.poll(heard).toEqual(['one false', 1])
  await wait('two')
  expect(await heard()).toEqual(['one false', 'two true', 1])
})

test('one that ran with the page is not run again', async () => {
  const { page, wait, heard } = await open()
  // Has to be set before the first `wait`, because the component looks at it when it mounts. The
  // key is the `NAME` that the test page uses.
  await page.evaluate('window.loadedScripts = { Sdk: true }')
  await wait('one')
  expect(await heard()).toEqual(['one true', 0])
})

test('one that failed is asked for again, and those who waited hear of it then', async () => {
  const { page, wait, heard } = await open(404, 200)
  // Listening starts before the script is requested, so that the message can't be missed. The
  // second `wait` must come after the failure: while the script still counts as loading, an update
  // doesn't request it again.
  const failure = page.waitForEvent('console', message => message.text().includes('"Sdk" could not be loaded'))
  await wait('one')
  await failure
  await wait('two')
  await expect.poll(heard).toEqual(['one false', 'two false', 1])
  takeConsole()
})
