// Keeps results that take long to make: in ".cache", or in memory as long as what they belong to.
import { existsSync, mkdirSync, readdirSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { root } from '../scripts/prepare.mjs'

const DAY = 86_400_000
export const cacheFolder = (kind: string): string => join(root, '.cache', kind)

export async function kept(kind: string, name: string, make: () => Promise<Buffer>): Promise<Buffer> {
  const file = join(cacheFolder(kind), name)
  return readFile(file).catch(async () => {
    const made = await make()
    // Another host may read the file at the same time, so it is written under another name first.
    mkdirSync(cacheFolder(kind), { recursive: true })
    writeFileSync(`${file}.${process.pid}`, made)
    renameSync(`${file}.${process.pid}`, file)
    return made
  })
}

/** Removes results that are older than a day. */
export function removeOld(kind: string): void {
  const folder = cacheFolder(kind)
  const places = existsSync(folder) ? readdirSync(folder).map(name => join(folder, name)) : []
  const isOld = (place: string): boolean =>
    Date.now() - (statSync(place, { throwIfNoEntry: false })?.mtimeMs ?? 0) > DAY
  places.filter(isOld).forEach(place => rmSync(place, { recursive: true, force: true }))
}

export function keptWith<K extends object, V>(make: (owner: K) => V): (owner: K) => V {
  const known = new WeakMap<K, V>()
  return owner => {
    const result = known.get(owner) ?? make(owner)
    known.set(owner, result)
    return result
  }
}
