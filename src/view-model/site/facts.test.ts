// Checks experiments, render flags and the size of the window.
import { expect, test } from 'vitest'
import { experimentValue, isOpen, openExperimentNames } from '../input/experiments'
import { testSite } from '../testSite'
import { windowBoundingRect } from './boundingRect'
import { editMode, effectiveRenderFlags } from './renderFlags'
import { screenSize, siteX } from './screen'

// Rows hold a name, the text expected for it and whether it counts as open: 'new' and '3' do,
// 'old' and 'false' don't. A lookup of 'constructor' must give undefined, so that what objects
// inherit can't pass for an experiment.
test.each([
  ['sv_New', 'new', true],
  ['SV_NEW', 'new', true],
  ['counted', '3', true],
  ['bv_old', 'old', false],
  ['off', 'false', false],
  ['empty', '', false],
  ['twice', 'old', false],
  ['constructor', undefined, false],
  ['unknown', undefined, false],
])('the experiment %s is "%s": %s', (name, text, isOn) => {
  // Lookups ignore case, so 'SV_NEW' finds `sv_new`. Of two keys that differ only in case the
  // first one counts: 'twice' gives 'old'.
  const runningExperiments = {
    sv_new: 'new',
    Counted: '3',
    BV_OLD: 'old',
    off: 'false',
    empty: '',
    twice: 'old',
    TWICE: 'new',
  }
  const site = testSite({ rendererModel: { siteInfo: {}, runningExperiments } })
  expect([site.$read(experimentValue, name), site.$read(isOpen, name)]).toEqual([text, isOn])
  // The list judges each key by its own value and keeps its spelling, so `TWICE` is in it although
  // a lookup of 'twice' isn't open.
  expect(site.$read(openExperimentNames)).toEqual(['sv_new', 'Counted', 'TWICE'])
})

const flags = (isPlayingAllowed: boolean) => ({ isPlayingAllowed })
const calm = { AccessibilityAspect: { prefersReducedMotion: true } }
const editor = { viewerModel: { renderFlags: { ...flags(false), componentViewMode: 'editor' } } }
test.each([
  ["a published site ignores the editor's flags", false, {}, editor, true, 'site'],
  ["a preview uses the editor's flags", true, {}, editor, false, 'editor'],
  [
    "in a preview, overrides replace the editor's flags",
    true,
    {},
    { ...editor, renderFlagsOverridesAspect: flags(true) },
    true,
    'editor',
  ],
  [
    "in a preview, the page's flags replace all others",
    true,
    {},
    { ...editor, renderFlags: flags(true) },
    true,
    'editor',
  ],
  ['nothing plays for visitors who prefer reduced motion', false, { bv_reducedMotion: 'new' }, calm, false, 'site'],
  ['without the experiment, reduced motion is ignored', false, {}, calm, true, 'site'],
  [
    "the page's flags replace reduced motion",
    false,
    { bv_reducedMotion: 'new' },
    { ...calm, renderFlags: flags(true) },
    true,
    'site',
  ],
])('%s', (_, previewMode, runningExperiments, more, isPlayingAllowed, mode) => {
  const rendererModel = { siteInfo: {}, runningExperiments, previewMode }
  // `RenderFlags` is the lowest layer. The editor's flags or reduced motion go over it, and
  // `renderFlags` over both. An override of `isPlayingAllowed` alone leaves the editor's
  // `componentViewMode` in place.
  const site = testSite({
    rendererModel,
    RenderFlags: { isPlayingAllowed: true, componentViewMode: 'preview' },
    ...more,
  })
  expect([site.$read(effectiveRenderFlags)['isPlayingAllowed'], site.$read(editMode)]).toEqual([isPlayingAllowed, mode])
})

// The last number is the screen's left edge measured from the site's, so it is negative when the
// window is wider than the site, and 0 on phones.
test.each([
  ["a wide window starts to the left of the site's content", 1281, false, 1281, -151],
  ["a narrow window starts with the site's content", 900, false, 900, 0],
  ['on phones the site is 320 pixels wide', 1280, true, 320, 0],
])('%s', (_, width, isMobileView, screenWidth, x) => {
  // The inner width is 15 larger, so that the checks can tell which of the two sizes was read.
  const dimensions = { windowSize: { width, height: 700 }, innerDimensions: { width: width + 15, height: 700 } }
  const site = testSite({
    isMobileView,
    ScreenDimensionsAspect: { dimensions },
    WindowScrollAspect: { position: { x: 0, y: 5 } },
  })
  expect(site.$read(screenSize)).toEqual({ width: screenWidth, height: 700 })
  expect(site.$read(siteX)).toBe(x)
  // `document` takes the measured window, not the screen: on phones it stays 1280 wide while
  // `screenSize` says 320.
  expect(site.$read(windowBoundingRect)).toEqual({
    window: { width: width + 15, height: 700 },
    scroll: { x: 0, y: 5 },
    document: { width, height: 700 },
  })
})
