// npm test: checks format and types, and runs the unit and browser tests. Words after the command choose test files.
import { installSmallChromium, requireChromium } from './chromium.mjs'
import { installPackages, run, tool } from './prepare.mjs'

installPackages()
requireChromium()
installSmallChromium()
run(tool('biome'), ['check', '--max-diagnostics=20', '.'])
run(tool('tsc'), ['-p', '.'])
run(tool('vitest'), ['run', ...process.argv.slice(2)])
