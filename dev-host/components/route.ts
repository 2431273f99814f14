// Serves the modules that few sites have, each in a file of its own: components, and tools for stored pages.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Answer, type Question, Refusal } from '../answers'

const files: Partial<Record<string, string>> = {
  ...Object.fromEntries(
    [
      ...['ProgressBar', 'Gallery', 'table', 'facebookShare', 'rssButton', 'subscribeForm'],
      ...['stripContainer', 'backgroundCommon', 'tpaGalleries'],
    ].map(name => [name, `${name}.js`]),
  ),
  'dorvo-data-fixer': 'fixer.js',
  'viewer-view-mode-json': 'viewMode.js',
  'drapel-dorvo-flatten': 'flattener.js',
  'frame-rpc': 'frameRpc.js',
}

export function servedModule(_: Question, name: string): Answer {
  const file = Object.hasOwn(files, name) && files[name]
  if (!file) throw new Refusal(404, `There is no module ${name}.`)
  return { type: 'text/javascript', body: readFileSync(join(import.meta.dirname, file), 'utf8') }
}
