// If only some components changed, this finds the others that must be measured again with them.
import { REPEATER_COMP_TYPE } from '../model-runtime/constants'
import type { StructureNode } from '../page/records'
import type { LayoutSite } from './layouter'

/** These depend on the height of every page, so they are always measured. */
const always = ['SITE_FOOTER', 'SITE_HEADER', 'SITE_PAGES', 'PAGES_CONTAINER', 'masterPage', 'SITE_BACKGROUND']
const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const STRIP = widget('StripColumnsContainer')
const COLUMN = widget('Column')
const GROUP = widget('Group')
/** The children of strips and repeaters are as high as the highest of them beside each other. */
const withRows = [STRIP, REPEATER_COMP_TYPE]
const withChildren = [GROUP, widget('BoxSlideShow'), widget('StripContainerSlideShow')]
const withParent = [widget('StripContainerSlideShowSlide'), widget('BoxSlideShowSlide')]

export const typeOf = (node: StructureNode): string => node.componentType ?? node['type'] ?? ''

/** The changed components with all that depend on their size. */
export function withSurroundings(changed: readonly string[], roots: readonly string[], site: LayoutSite): Set<string> {
  // Components around them may grow, and then their own surroundings must be measured too.
  const all = new Set([...changed, ...changed.flatMap(id => parentsOf(id, site)), ...always, ...roots])
  for (const id of [...all]) for (const related of relatedTo(id, site)) all.add(related)
  return all
}

function parentsOf(id: string, site: LayoutSite): string[] {
  const parent = site.node(id)?.parent
  return parent ? [parent, ...parentsOf(parent, site)] : []
}

const childrenOf = (id: string, site: LayoutSite): readonly string[] => site.node(id)?.components ?? []

function relatedTo(id: string, site: LayoutSite): readonly string[] {
  const node = site.node(id)
  if (!node) return []
  const type = typeOf(node)
  const parent = node.parent ? site.node(node.parent) : undefined
  return [
    ...(withChildren.includes(type) ? childrenOf(id, site) : []),
    ...(withRows.includes(type) ? columnsOf(id, site) : []),
    ...(parent && (withParent.includes(type) || type === COLUMN || typeOf(parent) === GROUP) ? [parent.id] : []),
    ...(parent && type === COLUMN ? childrenOf(parent.id, site) : []),
  ]
}

/**
 * The columns of a strip, or the cards of a repeater, with their children. The content of strips and groups among those
 * comes along.
 */
function columnsOf(strip: string, site: LayoutSite): string[] {
  const insideOf = (id: string): readonly string[] => {
    const node = site.node(id)
    const type = node ? typeOf(node) : ''
    return withRows.includes(type) ? columnsOf(id, site) : type === GROUP ? childrenOf(id, site) : []
  }
  return childrenOf(strip, site).flatMap(column => [
    column,
    ...childrenOf(column, site).flatMap(child => [child, ...insideOf(child)]),
  ])
}
