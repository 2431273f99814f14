// Checks how external packages lay out the page.
import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

test('a package lays out a component that has grown, and what stands below makes room at once', async () => {
  const host = await startHost()
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(`${host.address}/shelf`)
  await page.getByRole('progressbar').waitFor()
  const [isMeasured, moved] = await page.evaluate(async () => {
    const [layout] = await new Promise<any[]>(done =>
      (window as any).requirejs(['layout'], (...modules: any[]) => done(modules)),
    )
    const top = () => document.getElementById('shelf-39')!.offsetTop
    const before = top()
    document.querySelector<HTMLElement>('#shelf-21 :is(h1, h2, p)')!.style.paddingBottom = '900px'
    const { measureMap } = layout.reLayout([], false, undefined, { 'shelf-21': true })
    return [measureMap.height['shelf-21'] > 900, top() - before]
  })
  expect(isMeasured).toBe(true)
  expect(moved).toBeGreaterThan(200)
})
