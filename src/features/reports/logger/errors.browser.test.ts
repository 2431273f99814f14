// Breaks parts of the example site on purpose, and checks what the error service receives.
import type { Route } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../../dev-host'
import { errors } from '../../../../dev-host/reports/errors'
import { openLive, openPage, takeConsole } from '../../../../tests/browser'

let host: Host
beforeAll(async () => void (host = await startHost({ hasReports: true })))
afterAll(() => host.close())

const reported = () => host.received('/errors/').flatMap(errors.entries)

test('the client comes with the first error, and everything broken arrives once', async () => {
  const page = await openLive(`${host.address}/?instance=s3cret`)
  expect(host.received('errorService')).toEqual([])

  // Makes texts fail in their next render, and code fail that loads with a click.
  await page.evaluate(() => {
    const { feskInstance } = window as any
    const types: Record<string, any> = feskInstance.$model.compClasses
    types['wysiwyg.viewer.components.WRichText'].prototype.render = () => {
      throw new Error('no text today')
    }
    for (const [id, item] of Object.entries<any>(feskInstance.$model.data.document_data)) {
      if (item.type === 'StyledText') feskInstance.updateDataItemField(id, 'text', '<p>new</p>')
    }
    feskInstance.$model.features.PopupPageAspect.late = () => Promise.reject(new Error('offline'))
    feskInstance.$load(feskInstance.$model.features['PopupPageAspect']!)
    for (let i = 0; i < 20; i++)
      setTimeout(() => {
        throw new Error('a loop')
      })
  })
  await expect
    .poll(() =>
      reported()
        .map(({ title }) => title)
        .sort(),
    )
    .toEqual([
      expect.stringMatching(/^Error: The component \S+ could not be rendered\.$/),
      'Error: The page goes on without the feature "PopupPageAspect", whose code could not be loaded.',
      'Error: a loop',
    ])
  for (const { fields } of reported())
    expect(fields).toMatchObject({ release: '0.1.0', url: `${host.address}/?instance` })
  const { stack } = reported().find(({ title }) => title.includes('rendered'))!.fields
  expect(stack).toMatch(/breakDown src\/model-runtime\/binding\/places\.ts:\d+[^]+caused by Error: no text today/)
  takeConsole()
})

test.each<[string, (route: Route) => unknown, leaves: boolean]>([
  ['though its visitor leaves before the client has come', () => {}, true],
  ['though the file of the client is gone', route => route.fulfill({ status: 404 }), false],
])('an error reaches the service %s', async (_, answer, leaves) => {
  host.restore()
  const page = await openPage()
  await page.route(/errorService/, answer)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const early = page.waitForEvent('pageerror')
  await page.evaluate(
    () =>
      void setTimeout(() => {
        throw new Error('an early one')
      }),
  )
  await early
  if (leaves) await page.goto('about:blank')
  await expect.poll(() => reported().filter(({ title }) => title === 'Error: an early one')).toHaveLength(1)
  takeConsole()
})
