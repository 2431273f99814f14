// Stands in for the players of outside video services: one small film for all of them, which does what its address says.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Answer } from '../answers'

const page = readFileSync(join(import.meta.dirname, 'page.html'), 'utf8')

export const videoPlayer = (): Answer => ({ type: 'text/html', body: page })
