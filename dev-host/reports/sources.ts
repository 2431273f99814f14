// Finds the place in our sources for a place in the built files.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { SourceMap, type SourceMapPayload } from 'node:module'
import { join } from 'node:path'
import { cacheFolder } from '../kept'

const maps = new Map<string, SourceMap | undefined>()

/** File names contain a hash of their content, so any build with this file has the right map. */
function mapOf(file: string): SourceMap | undefined {
  if (!maps.has(file)) {
    const builds = existsSync(cacheFolder('code')) ? readdirSync(cacheFolder('code')) : []
    const place = builds.map(build => join(cacheFolder('code'), build, 'assets', `${file}.map`)).find(existsSync)
    maps.set(file, place ? new SourceMap(JSON.parse(readFileSync(place, 'utf8')) as SourceMapPayload) : undefined)
  }
  return maps.get(file)
}

/** Lines and columns count from 1. Addresses of other files are returned unchanged. */
export function sourceOf(address: string, line: number, column: number): string {
  const [, file] = /\/assets\/([\w.-]+\.js)$/.exec(address) ?? []
  const entry = file && mapOf(file)?.findEntry(line - 1, column - 1)
  if (!entry || !('originalSource' in entry)) return `${address}:${line}:${column}`
  return `${entry.originalSource.replace(/^(?:\.\.\/)+/, '')}:${entry.originalLine + 1}:${entry.originalColumn + 1}`
}
