// Each process that runs browser tests has one browser for all of them.
import { chromium } from 'playwright-core'
import { smallestChromium } from '../scripts/chromium.mjs'

export const browser = await chromium.launch({
  executablePath: smallestChromium(),
  args: [
    '--disable-quic',
    '--disable-component-update',
    // Otherwise the small browser rounds the widths of letters.
    '--font-render-hinting=none',
  ],
})
