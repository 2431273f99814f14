// Lets a part draw components of the site inside itself: the model works out their props like those of all others.
import { isEqual } from 'es-toolkit'
import type { StructureNode } from '../../../page/records'
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { compProps } from '../../../view-model/props'
import { resolvedSiteData } from '../../../view-model/site/addresses'
import { classPropKeysByName } from '../../../view-model/structure/classes'

const MEDIA_RICH_TEXT = 'wysiwyg.viewer.components.MediaRichText'

export function getComponentProps(
  site: ViewerSite,
  node: StructureNode,
  parentId = 'noParentId',
  props?: Record<string, unknown>,
): Record<string, unknown> {
  const structure = { ...node, parent: parentId, metaData: { noStyle: true } }
  const info = { structure, ...(props && { props }) }
  // Parts call this whenever they draw themselves. An unchanged component must not make them draw again.
  if (!isEqual(site.$model.QuvappsCoreAspect.compsInfoToRender[node.id], info)) {
    site.$runInBatch(() => site.setCompInfoToRender(node.id, info))
  }
  const names = Object.entries(site.$read(classPropKeysByName, node.componentType) ?? {})
  const writing = names
    .filter(([, key]) => key === 'DAL.setCompData' || key === 'DAL.setCompProps')
    .map(([name]) => [name, () => {}])
  const computed = site.$read(compProps, node.id)
  return {
    ...computed,
    ...props,
    // The data of these components belongs to the part, so they can't change it.
    ...Object.fromEntries(writing),
    style: { ...(computed?.['style'] as object | undefined) },
    ...(node.componentType === MEDIA_RICH_TEXT && { siteData: site.$read(resolvedSiteData) }),
  }
}
