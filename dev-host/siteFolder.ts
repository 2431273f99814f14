// The site that the host serves: page documents, and a folder with pictures and fonts.
import { createHash, randomBytes } from 'node:crypto'
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { isPageItem } from '../src/helpers/addresses/pages'
import type { DataItem, PageDocument, PageRecords, RawSeoTags } from '../src/page/records'

export interface Site {
  /** The page documents by page id, with "masterPage" among them. */
  pages: Record<string, PageDocument>
  /**
   * Has pictures in "media", vector shapes in "media/shapes", in "fonts" one file for each family, and in "code" the
   * owner's scripts.
   */
  folder: string
  /** Changes to the usual records of the page. */
  records?: DeepPartial<PageRecords>
  /** The site's own tags for search engines and social services. */
  tags?: RawSeoTags
  /** The pages for members, and those with a password. */
  guards?: Record<string, 'members' | { password: string }>
  /** What older applications keep at their data service. */
  lists?: Lists
  /** What the owner's scripts have changed on the server before it sends a page, by page id: their run-time store. */
  changesOnServer?: Record<string, object>
}
export interface Lists {
  /** The items of blogs, menus and others, by collection. */
  collections: Record<string, ListItem[]>
  /** The lists that the owner designed: their items, types, views and parts. */
  designed?: object
}
export interface ListItem {
  _iid: string
  _type: string
  [field: string]: unknown
}
export type DeepPartial<T> = T extends object ? { [K in keyof T]?: DeepPartial<T[K]> } : T

/** Reads a site from a folder: page documents from "pages", and changes to the records from "records.json". */
export function readSite(folder: string): Site {
  const readJson = (...path: string[]) => JSON.parse(readFileSync(join(folder, ...path), 'utf8'))
  if (!existsSync(join(folder, 'pages', 'masterPage.json'))) {
    throw new Error(
      `${folder} has no pages/masterPage.json, so it is no site. "npm start" writes one to .cache/site: copy that.`,
    )
  }
  const optional = (file: string) => (existsSync(join(folder, file)) ? readJson(file) : {})
  const files = readdirSync(join(folder, 'pages')).filter(file => file.endsWith('.json'))
  return {
    pages: Object.fromEntries(files.map(file => [basename(file, '.json'), readJson('pages', file)])),
    folder,
    records: optional('records.json'),
    tags: optional('tags.json'),
    guards: optional('guards.json'),
    ...(existsSync(join(folder, 'lists.json')) && { lists: readJson('lists.json') }),
  }
}

export function writeSite({ pages, records, tags, guards, lists, folder: from }: Site, folder: string): void {
  mkdirSync(join(folder, 'pages'), { recursive: true })
  const writeJson = (value: unknown, ...path: string[]) =>
    writeFileSync(join(folder, ...path), JSON.stringify(value, null, 2))
  for (const [id, document] of Object.entries(pages)) writeJson(document, 'pages', `${id}.json`)
  if (records) writeJson(records, 'records.json')
  if (tags) writeJson(tags, 'tags.json')
  if (guards) writeJson(guards, 'guards.json')
  if (lists) writeJson(lists, 'lists.json')
  for (const part of ['media', 'fonts', 'code']) {
    if (existsSync(join(from, part))) cpSync(join(from, part), join(folder, part), { recursive: true })
  }
}

/** The data items of the site and its pages, from the master page. */
export function siteItems({ pages }: Site): { site: DataItem; pages: DataItem[] } {
  const items = pages['masterPage']?.data['document_data'] ?? {}
  if (!items['masterPage'])
    throw new Error('The master page has no document_data item "masterPage": no viewer would ever start.')
  // Items are named by their keys.
  const named = Object.entries(items).map(([id, item]) => ({ ...item, id }))
  return { site: items['masterPage'], pages: named.filter(isPageItem) }
}

/**
 * Part of the file names of guarded documents, so that they can't be guessed: whoever knows a name may read the
 * document.
 */
const secret = randomBytes(16).toString('hex')
export const isGuarded = ({ guards = {} }: Site, pageId: string): boolean => Object.hasOwn(guards, pageId)

/** The file name of a page document. */
export function documentFile(pageId: string, site?: Site): string {
  const hash = (text: string): string => createHash('md5').update(text).digest('hex')
  // Only the names of guarded pages must be hard to guess.
  const name = site && isGuarded(site, pageId) ? hash(secret + pageId) : hash(pageId).slice(0, 8)
  return `a3f1c8_${name}_17.json`
}

/** Finds the page for a file name. Public pages can also be requested by their ids. */
export const documentNamed = (site: Site, name: string): string | undefined =>
  Object.keys(site.pages).find(id => name === documentFile(id, site) || (name === id && !isGuarded(site, id)))
