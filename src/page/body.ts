// The page's body, before its markup: one classic script in an element with the id "quv-first-paint".
import { runAll, setCaching, signalFirstPaint } from './earlyScripts'
import type { PageWindow } from './globals'

runAll(window as unknown as PageWindow, [setCaching, signalFirstPaint])
