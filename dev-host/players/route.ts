// Stands in for the players of outside video services, which all show the same short film. The framed player is the
// hosting service's own, and shows real videos.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Answer, json, type Question } from '../answers'

const [page, framed] = ['page.html', 'framed.html'].map(name => readFileSync(join(import.meta.dirname, name), 'utf8'))

export const videoPlayer = (): Answer => ({ type: 'text/html', body: page! })
export const framedPlayer = (): Answer => ({ type: 'text/html', body: framed! })

/** Which picture stands for a video, as far as its service knows it. */
const pictures: Partial<Record<string, string>> = { 1: 'kiln.jpg', 2: 'wheel.jpg' }
export function videoFacts({ origin }: Question, id: string): Answer {
  const picture = Object.hasOwn(pictures, id) && pictures[id]
  return json(picture ? [{ id: Number(id), thumbnail_large: `${origin}/media/${picture}` }] : [])
}
/** The hosting service's picture in the place of those that nobody has. */
export const noPicture = (): Answer => ({
  type: 'image/svg+xml',
  body:
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 9"><path fill="#d8d2c8" d="M0 0h16v9H0z"/>' +
    '<path fill="none" stroke="#8d8577" stroke-width=".3" ' +
    'd="M6.5 3.2h3v2.6h-3zM9.5 4.2l1.4-.7v2l-1.4-.7M5.6 6.6l5-4.2"/></svg>',
  isLasting: true,
})
