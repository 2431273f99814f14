// Checks how external packages lay out the page.
import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

test.each([
  ['what stands below a component that has grown makes room at once', false],
  ['but not for one that is being replaced', true],
])('when a package lays out the page, %s', async (_, isLeaving) => {
  const host = await startHost()
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(`${host.address}/shelf`)
  await page.getByRole('progressbar').waitFor()
  const moved = await page.evaluate(async isLeaving => {
    const [layout] = await new Promise<any[]>(done =>
      (window as any).requirejs(['layout'], (...modules: any[]) => done(modules)),
    )
    const top = () => document.getElementById('shelf-39')!.offsetTop
    const before = top()
    const text = document.getElementById('shelf-21')!
    text.toggleAttribute('data-leaving', isLeaving)
    text.querySelector<HTMLElement>('h1, h2, p')!.style.paddingBottom = '900px'
    layout.reLayout([], false, undefined, { 'shelf-21': true })
    return top() - before
  }, isLeaving)
  expect(moved > 200).toBe(!isLeaving)
})
