// Each process that runs browser tests has one browser for all of them.
import { chromium } from 'playwright-core'
import { smallestChromium } from '../scripts/chromium.mjs'

const notWanted = [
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
    // On a busy machine, scripts load a third faster where no second thread reads them first. This list takes the place
    // of the driver's own, so what matters in that stands here, too.
    `--disable-features=${notWanted.join()}`,
    '--disable-component-update',
    // Otherwise the small browser rounds the widths of letters.
    '--font-render-hinting=none',
  ],
})
