// Each process that runs browser tests has one browser for all of them, and others where tests take
// pictures or need scroll bars.
import { once } from 'es-toolkit'
import { type Browser, chromium } from 'playwright-core'
import { smallestChromium } from '../scripts/chromium.mjs'

/** Takes the place of the driver's own list, so what matters in that stands here, too. */
const notWanted = [
  // On a busy machine, scripts load a third faster where no second thread reads them first.
  'ScriptStreaming',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'HttpsUpgrades',
  'PaintHolding',
  'SuppressFullscreenFromUnfocusedView',
]

const args = [
  '--disable-quic',
  `--disable-features=${notWanted.join()}`,
  '--disable-component-update',
  // Otherwise the small browser rounds the widths of letters.
  '--font-render-hinting=none',
  // Pages of tests are gone before code that was compiled again, to run faster, would pay.
  '--js-flags=--no-opt,--no-maglev',
  // Keeps what it has freed for the next page. The first name is the driver's own.
  '--enable-features=CDPScreenshotNewSurface,PartitionAllocLargeEmptySlotSpanRing',
]
const executablePath = smallestChromium()
/** Whether its windows are real ones, which give their size to the page. */
export const hasWindows = !executablePath.includes('headless')
const start = (more: string[] = [], ignoreDefaultArgs: string[] = []): Promise<Browser> =>
  chromium.launch({ executablePath, args: [...args, ...more], ignoreDefaultArgs })

/** Has next to no memory for drawn pages, which is enough where nobody looks at them. */
export const browser = await start(['--force-gpu-mem-available-mb=1'])

/** Draws pages whole. */
export const startPainter = once(() => start())
/** Has scroll bars, which the driver hides otherwise. */
export const startWithScrollBars = once(() => start([], ['--hide-scrollbars']))
