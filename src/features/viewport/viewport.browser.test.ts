import { expect, test } from 'vitest'
import { siteOf } from '../../../dev-host/site/example'
import { background, mediaBox, text } from '../../../dev-host/site/parts'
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

test('site code hears of a component in a hidden box, which it may show then', async () => {
  const steers = { when: 'viewportEnter', targetId: 'box', name: 'appear' }
  const inside = { ...text('Here', [0, 0, 99, 40]), steers }
  const box = mediaBox(background('ink'), [0, 0, 300, 200], [0, 0, 280, 200], [inside])
  const properties = { type: 'ContainerProperties', isHidden: true }
  const { address } = await serve({ site: siteOf([{ ...box, id: 'box', properties }]) })
  const page = await openLive(address)
  const names = `Object.values(feskInstance.$model.BehaviorsAspect.behaviorsToExecute).map(({ name }) => name).join()`
  await expect.poll(() => page.evaluate(names)).toBe('appear')
})
