// Serves the components that few sites have, each in a file of its own.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Answer, type Question, Refusal } from '../answers'

const files: Partial<Record<string, string>> = {
  ProgressBar: readFileSync(join(import.meta.dirname, 'ProgressBar.js'), 'utf8'),
}

export function servedComponent(_: Question, name: string): Answer {
  const body = Object.hasOwn(files, name) && files[name]
  if (!body) throw new Refusal(404, `There is no component ${name}.`)
  return { type: 'text/javascript', body }
}
