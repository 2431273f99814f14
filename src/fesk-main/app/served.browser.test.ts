import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

test('a component that is served by itself comes after the first render, also into markup of the server', async () => {
  const host = await startHost({ rendersPages: true })
  onTestFinished(host.close)
  const page = await openPage()
  for (const query of ['', '?clientSideRender=true']) {
    await page.goto(`${host.address}/shelf${query}`)
    const bar = page.getByRole('progressbar', { name: 'In the kiln now' })
    await expect.poll(() => bar.getAttribute('aria-valuenow')).toBe('2')
    expect((await bar.boundingBox())!.width).toBe(280)
  }
})
