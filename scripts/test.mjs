// npm test: types, rooms, unit tests and browser tests. Words behind it choose test files.
import { requireChromium } from './chromium.mjs'
import { installPackages, run, tool } from './prepare.mjs'

installPackages()
const CHROMIUM = requireChromium()
run(tool('tsc'), ['-p', '.'])
run(tool('vitest'), ['run', ...process.argv.slice(2)], { CHROMIUM })
