// Each process that runs browser tests has one browser for all of them.
import { chromium } from 'playwright-core'
import { smallestChromium } from '../scripts/chromium.mjs'

/** Takes the place of the driver's own list, so what matters in that stands here, too. */
const notWanted = [
  // On a busy machine, scripts load a third faster where no second thread reads them first.
  'ScriptStreaming',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'HttpsUpgrades',
  'PaintHolding',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
]

export const browser = await chromium.launch({
  executablePath: smallestChromium(),
  args: [
    '--disable-quic',
    `--disable-features=${notWanted.join()}`,
    '--disable-component-update',
    // Otherwise the small browser rounds the widths of letters.
    '--font-render-hinting=none',
  ],
})
