// Drawings are cleaned in a document that reads markup as browsers do: the small one that pages are written in doesn't.
import createPurifier from 'dompurify'
import { JSDOM } from 'jsdom'

export default () => createPurifier(new JSDOM('').window)
