import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./definitions.testPage')>('src/features/animations/definitions.testPage.ts')

type Row = readonly [name: string, params: object, seconds: number, look: string, angle?: number]
const check = async (show: 'looks' | 'changes', rows: readonly Row[], isMobileView = false): Promise<void> => {
  const cases = rows.map(([name, params, at, , angle]) => ({
    name,
    at,
    isMobileView,
    params: params as Record<string, unknown>,
    ...(angle && { angle }),
  }))
  const shown = await page[show](cases)
  expect(rows.map(([name, params, at], index) => [name, params, at, shown[index]])).toEqual(
    rows.map(([name, params, at, look]) => [name, params, at, look]),
  )
}

// The component has 200 by 100 pixels and lies 50 pixels from the left edge of a window of 1280 by 800 pixels. Each
// animation has a delay of half a second and lasts one second.
test('components come in from where they should, at the pace that they should', () =>
  check('looks', [
    ['ArcIn', {}, 0.5, 'opacity 0, 50×25'],
    ['ArcIn', {}, 1, 'opacity 0.5, at -125 0, 50×50'],
    ['DropIn', {}, 0.5, 'opacity 0.01, 1200×600'],
    ['ExpandIn', { power: 'soft' }, 0.5, 'opacity 0.01, 170×85'],
    ['FadeIn', {}, 1, 'opacity 0.13'],
    ['FlipIn', {}, 0.5, 'opacity 0.01, 0×114'],
    ['FlipIn', {}, 1.25, 'at rest'],
    ['FloatIn', {}, 0.5, 'opacity 0, at 120 0'],
    ['FloatIn', { direction: 'left' }, 0.5, 'opacity 0, at -50 0'],
    ['FloatIn', { direction: 'top' }, 0.5, 'opacity 0, at 0 -60'],
    ['FlyIn', { direction: 'bottom left' }, 0.5, 'opacity 0, at -250 400'],
    ['FoldIn', { direction: 'top' }, 0.5, 'opacity 0.01, at 0 -50, 200×0'],
    ['Reveal', { direction: 'top' }, 0.5, 'opacity 0, inset(0px 0px 100px)'],
    ['SlideIn', { power: 'soft' }, 0.5, 'opacity 0, at -60 0, inset(0px 0px 0px 60px)'],
    ['SlideIn', {}, 0.75, 'at -187 0, inset(0px 0px 0px 188px)'],
    ['SlideIn', {}, 0.5, 'opacity 0, at -100 0, 100×200, inset(0px 0px 100px)', 90],
    ['SpinIn', { cycles: 0.25, power: 'soft' }, 0.5, 'opacity 0.01, 80×160, turned -90'],
    ['TurnIn', {}, 0.5, 'opacity 0, at -50 -300, 100×200, turned -90'],
    ['TurnIn', { direction: 'right' }, 0.5, 'opacity 0, at 1030 -300, 100×200, turned 90'],
    ['BounceIn', {}, 0.5, 'opacity 0.01, at -110 -55, 0×0'],
    ['BounceIn', {}, 0.8, 'at -73 -37, 60×30'],
    ['BounceIn', { direction: 'center' }, 0.8, '60×30'],
    ['BounceIn', {}, 0.8, 'at -37 -73, 30×60', 90],
    ['GlideIn', { angle: 90, distance: 80 }, 0.5, 'opacity 0, at 80 0'],
  ]))

test('phones have ways of their own', () =>
  check(
    'looks',
    [
      ['ArcIn', {}, 0.5, 'opacity 0, at -47 0, 94×67'],
      ['FadeIn', {}, 0.75, 'opacity 0.06'],
      ['FloatIn', { direction: 'left' }, 0.5, 'opacity 0, at -50 0'],
      ['FoldIn', {}, 0.5, 'opacity 0.01, at -40 0, 120×100'],
      ['SlideIn', {}, 0.5, 'opacity 0, at 0 30, inset(0px 0px 30px)'],
      ['SpinIn', {}, 0.5, 'opacity 0.01, 100×50, turned -360'],
      ['TurnIn', {}, 0.5, 'opacity 0, at 1230 -300, 212×212, turned 45'],
      ['TurnIn', { direction: 'left' }, 0.5, 'opacity 0, at -250 -300, 212×212, turned -45'],
      ['DropClipIn', {}, 0.5, 'opacity 0, 240×120, inset(8px 17px)'],
      ['CornerIn', {}, 0.5, 'opacity 0, at 65 -56, 212×212'],
    ],
    true,
  ))

test('components go to where they should, at the pace that they should', () =>
  check('looks', [
    ['ArcOut', {}, 1, 'opacity 0.5, at -125 0, 50×50'],
    ['PopOut', { power: 'medium' }, 1.5, 'hidden, opacity 0, 480×240'],
    ['FadeOut', {}, 1, 'opacity 0.88'],
    ['FloatOut', {}, 1.5, 'hidden, opacity 0, at 120 0'],
    ['FoldOut', { direction: 'top' }, 1.5, 'hidden, opacity 0, at 0 -50, 200×0'],
    ['Conceal', { direction: 'center' }, 0.75, 'inset(3px 6px)'],
    ['SlideOut', {}, 1.25, 'at -187 0, inset(0px 0px 0px 188px)'],
    ['TurnOut', {}, 1.5, 'hidden, opacity 0, at 200 -300, 100×200, turned 90'],
    ['BounceOut', {}, 1, 'at -3 -2, 194×97'],
    ['BounceOut', {}, 1.85, 'at -100 -50, 0×0'],
    ['HeaderHideToTop', {}, 1.5, 'at 0 -100'],
    ['HeaderFadeOut', {}, 1, 'opacity 0.94'],
  ]))

const before = { left: 20, top: 410, width: 100, height: 50, rotation: 30 }
const scrolled = { viewPortHeight: 800, componentHeight: 600 }
test('what stays moves from where it was, and backgrounds follow the scroll', () =>
  check('looks', [
    ['ModesMotionScale', { from: { ...before, rotation: 0 } }, 0.5, 'at -80 -15, 100×50'],
    ['ModesMotionNoScale', { from: { ...before, rotation: 0 } }, 0.5, 'at -80 -15, 100×50'],
    ['ModesMotionNoDimensions', { from: { ...before, rotation: 0 } }, 1, 'at -15 5'],
    // Turned by 30 degrees, it is wider and higher.
    ['ModesMotionScale', { from: before }, 0.5, 'at -80 -15, 112×93', 30],
    ['ModesMotionNoScale', { from: before }, 0.5, 'at -80 -15, 112×93, turned -60', 90],
    ['BgParallax', scrolled, 0.5, 'at 0 -640'],
    ['BgParallax', scrolled, 1, 'at 0 -80'],
    ['BgZoomIn', { ...scrolled, speedFactor: -0.2 }, 1.5, 'at 0 -200, 333×167'],
    ['BgFadeOut', {}, 1.1, 'at rest'],
    ['BgFadeBack', {}, 1.35, 'opacity 0.38, 140×70'],
    ['BgFake3D', { ...scrolled, speedFactor: -0.1 }, 0.5, 'at 0 80, 200×130'],
    ['BgShrink', {}, 1.5, '160×80'],
    ['BgExpand', {}, 0.75, '160×80'],
    ['BgExpand', {}, 0.95, 'at rest'],
    ['BackgroundParallax', { viewPortHeight: 800, componentHeight: 500 }, 1.5, 'at 0 -100'],
    ['BackgroundZoom', {}, 1.5, '333×167'],
    ['BackgroundBlurIn', {}, 0.5, 'blur(20px)'],
  ]))

test('one page gives way to the next', () =>
  check('changes', [
    ['CrossFade', {}, 0.5, 'opacity 0.5 | opacity 0.5'],
    ['OutIn', {}, 0.5, 'opacity 0 | opacity 0'],
    ['Shrink', {}, 1, 'opacity 0, 0×0 | at rest'],
    ['SlideHorizontal', { width: 600 }, 0.5, 'at -300 0 | at 300 0'],
    ['SlideVertical', { height: 600, reverse: true }, 0, 'at rest | at 0 -600'],
  ]))
