// npm test: checks format and types, and runs the unit and browser tests. Words after the command choose test files.
import { installSmallChromium, requireChromium } from './chromium.mjs'
import { installPackages, run, runTogether, tool } from './prepare.mjs'

installPackages()
requireChromium()
installSmallChromium()
run(tool('biome'), ['check', '--max-diagnostics=20', '.'])
run(tool('tsc'), ['-p', '.'])
const words = process.argv.slice(2)
if (words.length) run(tool('vitest'), ['run', ...words])
// One process reads the sources only once for all unit tests, and is done long before the browsers are.
else await runTogether(tool('vitest'), ['run', '--project=browser'], ['run', '--project=unit', '--maxWorkers=1'])
