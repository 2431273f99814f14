import { expect, test } from 'vitest'
import type { Collection } from '../../model-runtime'
import type { ComponentProps } from '../../view-model/props/rows'
import { testSite } from '../../view-model/testSite'
import { controlIcons } from '../vectorImages/icons'
import { type ControlsData, controlProps } from './controls'

const controls = (properties: object = {}, background?: object, more: object = {}) =>
  testSite({
    nodes: {
      bar: { propertyQuery: 'bar-properties', designQuery: '#bar-design' },
      film: { propertyQuery: 'film-properties', designQuery: '#film-design' },
    },
    data: {
      component_properties: { 'bar-properties': { playerId: 'film' }, 'film-properties': properties },
      design_data: {
        'film-design': { ...(background && { background }) },
        'bar-design': {
          icons: [
            { name: 'play', svgId: 'triangle' },
            { name: 'pause', svgId: 'later' },
          ],
          iconsDefaultDesign: { overrideColors: { color1: '#ff0000' } },
        },
      },
    },
    ...more,
  })
const dataOf = (site: ReturnType<typeof testSite>): ControlsData =>
  site.$read(controlProps['Media.controlsData'] as Collection<ControlsData>, 'bar')!

test.each([
  [
    'a video without wishes',
    {},
    {},
    { hasAudio: true, canPause: false, allowReplay: true, playerInHoverInteraction: true },
  ],
  [
    'one that a click pauses, and that ends for good',
    { playerInteraction: { click: 'toggle', rollIn: 'none', allowReplay: false } },
    { hasAudio: false },
    { hasAudio: false, canPause: true, allowReplay: false, playerInHoverInteraction: false },
  ],
  [
    'one with a small copy',
    {},
    { qualities: [{ quality: '720p' }, { quality: 'storyboard', url: 'a.mp4', width: 320, height: 160 }] },
    { storyboardUrl: 'a.mp4', videoAspectRatio: 2 },
  ],
])('controls know of %s', (_, properties, mediaRef, expected) => {
  expect(dataOf(controls(properties, { mediaRef }))).toMatchObject(expected)
})

test('in a repeater each copy steers its own player', async () => {
  const site = testSite({
    nodes: {
      list: { componentType: 'wysiwyg.viewer.components.Repeater', dataQuery: '#items', components: ['card'] },
      card: { parent: 'list', components: ['bar', 'film'] },
      bar: { parent: 'card', propertyQuery: 'bar-properties' },
      film: { parent: 'card' },
    },
    data: {
      document_data: { items: { type: 'Repeater', items: ['one', 'two'] } },
      component_properties: { 'bar-properties': { playerId: 'film' } },
    },
  })
  const read = controlProps['Media.controlsData'] as Collection<ControlsData>
  const players = () => ['bar__one', 'bar__two'].map(id => site.$read(read, id)?.playerId)
  await expect.poll(players).toEqual(['film__one', 'film__two'])
})

test('controls show what their player does, and a search does not stop it', () => {
  const site = controls()
  const shown = () =>
    ['playbackState', 'muted', 'volume'].map(name => {
      type Row = (id: string, $: typeof site.$read, node: undefined) => unknown
      const read = (controlProps as ComponentProps)[`Media.${name}`] as Row
      return read('bar', site.$read, undefined)
    })
  expect(shown()).toEqual(['', undefined, undefined])
  site.updatePlayerState('film', { playbackState: 'seek_playing', muted: true, volume: 0.5 })
  expect(shown()).toEqual(['playing', true, 0.5])
})

test('each icon takes its colour from the controls, and waits for its drawing', () => {
  const info = { svgType: 'shape', viewBox: '0 0 9 9', bbox: '0 0 9 9' }
  const svgShapes = { triangle: { content: '<svg><path d="M0 0"/></svg>', info, boxBoundaries: {} } }
  const { play, pause } = controls({}, undefined, { VectorImageAspect: { svgShapes } }).$read(controlIcons, 'bar')!
  expect(play!.svgString).toContain('<path')
  expect(play!.shapeStyle).toMatchObject({ fill: 'rgba(255, 0, 0, 1)', strokeWidth: 0, fillOpacity: 1 })
  expect(pause).toMatchObject({ svgInfo: null, svgType: 'shape', svgString: '' })
})
