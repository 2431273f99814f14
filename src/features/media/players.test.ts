import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { mediaAspect } from './players'

test('a player is known from its start to its end, and what says nothing new changes nothing', () => {
  const site = testSite({ nodes: { film: {} } })
  const player = site.$read(mediaAspect, 'film')!
  const callback = vi.fn()
  player.registerPlayer('film', {
    playerType: 'mediaPlayer',
    mediaData: { videoId: 'kiln', duration: 8 },
    services: { viewport: { callback } },
  })
  expect(player.getData()).toEqual({ playerType: 'mediaPlayer', videoId: 'kiln', duration: 8 })
  const passes = vi.fn()
  site.$addListener(passes)
  player.updatePlayerState('film', { duration: 8 })
  expect(passes).not.toHaveBeenCalled()
  player.updatePlayerState('film', { playbackState: 'playing' })
  expect(player.getData()).toMatchObject({ playbackState: 'playing', videoId: 'kiln' })

  const [watcher] = Object.values(site.$model.ViewportAspect.handlers)
  watcher!.tell({ visible: true })
  expect(callback).toHaveBeenCalledWith({ visible: true })
  expect(player.shouldPlay()).toBe(true)
  site.setDocumentHidden(true)
  expect(player.shouldPlay()).toBe(false)
  player.unregisterPlayer('film')
  expect([player.getData(), site.$model.ViewportAspect.handlers]).toEqual([{}, {}])
})

test('a page has so many graphics contexts, and phones have fewer', () => {
  const site = testSite({ nodes: { film: {} }, isMobileView: true })
  const { add, remove } = site.$read(mediaAspect, 'film')!.webglContexts
  remove()
  expect(Array.from({ length: 7 }, add)).toEqual([...Array(6).fill(true), false])
  remove()
  expect([add(), add()]).toEqual([true, false])
})

test('players hear when the visitor turns to another tab, until they leave', () => {
  const site = testSite({ nodes: { film: {} } })
  const callback = vi.fn()
  const player = site.$read(mediaAspect, 'film')!
  player.registerPlayer('film', { services: { visibility: { callback } } })
  site.setDocumentHidden(true)
  expect(callback).toHaveBeenLastCalledWith({ hidden: true })
  player.unregisterPlayer('film')
  site.setDocumentHidden(false)
  expect(callback).toHaveBeenCalledTimes(1)
})
