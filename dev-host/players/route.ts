// Stands in for the players of outside video services, which all show the same short film. The framed player is the
// hosting service's own, and shows real videos.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Answer } from '../answers'

const [page, framed] = ['page.html', 'framed.html'].map(name => readFileSync(join(import.meta.dirname, name), 'utf8'))

export const videoPlayer = (): Answer => ({ type: 'text/html', body: page! })
export const framedPlayer = (): Answer => ({ type: 'text/html', body: framed! })
