import { expect, test } from 'vitest'
import { siteOf } from '../../../dev-host/site/example'
import { text } from '../../../dev-host/site/parts'
import { openLive, serve } from '../../../tests/browser'
import type { FeskInstance } from '../../view-model'

declare const feskInstance: FeskInstance

test('an action for entering the window runs at once if the component is already in view', async () => {
  const steers = { when: 'viewportLeave', targetId: 'here', name: 'leave' }
  const host = await serve({ site: siteOf([{ ...text('Here', [20, 20, 300, 40]), id: 'here', steers }]) })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.ViewportAspect' })
  // After two frames the browser has reported what is in view.
  await page.evaluate('new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))')
  await page.evaluate(() =>
    feskInstance.pushRuntimeEvent('behaviors_data', 'here', {
      action: { type: 'comp', name: 'viewportEnter', sourceId: 'here' },
      behavior: { type: 'comp', targetId: 'here', name: 'greet' },
    }),
  )
  const waiting = `Object.values(feskInstance.$model.BehaviorsAspect.behaviorsToExecute).map(({ name }) => name).join()`
  await expect.poll(() => page.evaluate(waiting)).toBe('greet')
  await page.evaluate(() => feskInstance.pushRuntimeEvent('component_properties', 'here', { isHidden: true }))
  await expect.poll(() => page.evaluate(waiting)).toBe('greet,leave')
})
