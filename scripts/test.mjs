// npm test: checks types, and runs the unit and browser tests. Words after the command choose test files.
import { requireChromium } from './chromium.mjs'
import { installPackages, run, tool } from './prepare.mjs'

installPackages()
const CHROMIUM = requireChromium()
run(tool('tsc'), ['-p', '.'])
run(tool('vitest'), ['run', ...process.argv.slice(2)], { CHROMIUM })
