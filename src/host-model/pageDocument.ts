// Checks page documents from the server, once, so that no other code has to. Broken parts are left out and named in the
// console, and the rest of the page is shown.
import { isRecord } from '../helpers/records'
import type { DataItem, DocumentStructure, PageDocument } from '../page/records'

export function readPageDocument(json: unknown, pageId: string, address: string): PageDocument {
  if (!isRecord(json) || !isRecord(json['structure']) || !isRecord(json['data'])) {
    throw new Error(`${address.split('?')[0]} is no page document. Open it to see what the server sent.`)
  }
  const document = json as unknown as PageDocument
  const broken: string[] = []
  const { structure } = document
  // The page is requested and looked up under this id, whatever the document says.
  structure.id = pageId
  if (typeof structure.componentType !== 'string') {
    structure.componentType = pageTypes[pageId === 'masterPage' ? 'master' : 'page']
  }
  checkChildren(structure, broken, pageId === 'masterPage' ? [] : ['masterPage', pagesContainer.id, pageGroup.id])
  checkData(document, broken)
  if (pageId === 'masterPage') makeRoomForPages(structure)
  if (broken.length) {
    console.warn(`The document of the page "${pageId}" has broken parts, which are left out: ${broken.join(', ')}.`)
  }
  return document
}

const pageTypes = { master: 'mobile.core.components.MasterPage', page: 'mobile.core.components.Page' }
const lists = ['components', 'mobileComponents'] as const
/** These fields of a component are always texts. */
const names = ['componentType', 'skin', 'styleId'] as const
const isComponent = (node: unknown): boolean => isRecord(node) && typeof node['id'] === 'string'

/** `around` has the ids of the components around this one. None of them can be inside it again. */
function checkChildren(node: DocumentStructure, broken: string[], around: readonly string[]): void {
  const path = [...around, node.id]
  // Master pages and older documents have this name for the first list.
  if (node.children) node.components = node.children
  delete node.children
  if (node.layout !== undefined && !isRecord(node.layout)) delete node.layout
  for (const name of names) {
    if (['string', 'undefined'].includes(typeof node[name])) continue
    if (node[name] !== null) broken.push(`${name} of ${node.id}`)
    delete (node as Partial<DocumentStructure>)[name]
  }
  for (const name of lists) {
    const children = node[name]
    if (children === undefined) continue
    const isSound = (child: DocumentStructure): boolean => isComponent(child) && !path.includes(child.id)
    if (!Array.isArray(children) || !children.every(isSound)) {
      broken.push(`${name} of ${node.id}`)
      if (Array.isArray(children)) node[name] = children.filter(isSound)
      else delete node[name]
    }
    for (const child of node[name] ?? []) checkChildren(child, broken, path)
  }
}

const pageGroup = {
  id: 'SITE_PAGES',
  componentType: 'wysiwyg.viewer.components.PageGroup',
  skin: 'wysiwyg.viewer.skins.PageGroupSkin',
}
const pagesContainer = {
  id: 'PAGES_CONTAINER',
  componentType: 'wysiwyg.viewer.components.PagesContainer',
  skin: 'wysiwyg.viewer.skins.screenwidthcontainer.TransparentScreen',
}

/** Adds the container for pages to a master page that has lost it. Without it no page could be shown. */
function makeRoomForPages(master: DocumentStructure): void {
  master.components ??= []
  for (const name of lists) {
    const parts = master[name]
    const known = parts?.find(({ id }) => id === pagesContainer.id)
    if (!parts || lists.some(list => known?.[list]?.some(({ id }) => id === pageGroup.id))) continue
    if (known) known.components = [{ ...pageGroup, layout: { ...known.layout, x: 0, y: 0 } }]
    else parts.splice(placeOfFooter(parts), 0, { ...pagesContainer, components: [{ ...pageGroup }] })
  }
}
/** The index of the footer among the parts of the master page, or the end. */
const placeOfFooter = (parts: DocumentStructure[]): number => {
  const place = parts.findIndex(({ id }) => id === 'SITE_FOOTER')
  return place < 0 ? parts.length : place
}

function checkData({ data, translations = {} }: PageDocument, broken: string[]): void {
  checkItems(data, broken, 'data')
  for (const map in data) checkItems(data[map]!, broken, map)
  checkItems(translations, broken, 'translations')
  for (const language in translations) {
    const items = translations[language]!.data?.document_data
    if (isRecord(items)) checkItems(items as Record<string, DataItem>, broken, language)
    else delete translations[language]
  }
}

function checkItems(items: Record<string, unknown>, broken: string[], name: string): void {
  for (const id in items) {
    if (isRecord(items[id])) continue
    broken.push(`${id} of ${name}`)
    delete items[id]
  }
}
