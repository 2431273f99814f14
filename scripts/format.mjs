// npm run format: formats all files, and mends what the linter can mend safely.
import { installPackages, run, tool } from './prepare.mjs'

installPackages()
run(tool('biome'), ['check', '--write', '.'])
