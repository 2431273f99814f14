// Sanitizes drawings with `jsdom`, which parses markup like browsers do. The smaller document for drawing pages
// doesn't.
import createPurifier from 'dompurify'
import { JSDOM } from 'jsdom'

export const openWindow = () => new JSDOM('').window
export default () => createPurifier(openWindow())
