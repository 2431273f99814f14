// The page's body, before its markup: one classic script in an element with the id "quv-first-paint".
import { takeChoices } from './consentChoice'
import { runAll, setCaching, signalFirstPaint, startWorker } from './earlyScripts'
import type { PageWindow } from './globals'
import { completeWatch } from './startFaults'

runAll(window as unknown as PageWindow, [completeWatch, takeChoices, startWorker, setCaching, signalFirstPaint])
