// Computes the grids of a whole page from its document, before it is drawn. The settings of containers match those of
// their components.
import { getMasterPageChildrenGroups } from '../../components/containers/masterPageGroups'
import { own } from '../../helpers/records'
import type { GridSite, LoadedPage } from '../../host-model'
import { getMeshResults, type MeshResults } from '../../layout/mesh/meshResults'
import type { MeshChildLayout, MeshContainer } from '../../layout/mesh/structure2mesh'
import { contentWidth } from '../../layout/place'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { DataItem, StructureNode } from '../../page/records'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const MASTER_PAGE = 'mobile.core.components.MasterPage'
const pageTypes = ['mobile.core.components.Page', 'quvapps.integration.components.AppPage']
/** Containers that don't use grids. */
const withoutGrid = [
  'Repeater',
  'PagesContainer',
  'StripColumnsContainer',
  'BoxSlideShow',
  'HoverBox',
  'StripContainerSlideShow',
  'StateStrip',
].map(widget)
const placeless = ['platform.components.AppController', widget('Popover')]
const paddedPages = ['Basic', 'Border', 'LiftedBottom', 'LiftedShadow', 'LiftedTop', 'NoMargin', 'ShinyI'].map(
  name => `wysiwyg.viewer.skins.page.${name}PageSkin`,
)

interface PageContext {
  page: LoadedPage
  site: GridSite
  node(id: string): StructureNode | undefined
  item(map: 'component_properties' | 'document_data' | 'theme_data', query: unknown): Partial<DataItem> | undefined
}

export function pageMeshResults(page: LoadedPage, site: GridSite): Record<string, MeshResults> {
  const context: PageContext = {
    page,
    site,
    node: id => own(page.structure, id),
    // Theme and texts are in the master page's document.
    item: (map, query) =>
      own((map === 'component_properties' ? page.data : site.data)[map], String(query ?? '').replace('#', '')),
  }
  return Object.fromEntries(
    Object.values(page.structure)
      .filter(node => hasGrid(node, context))
      .map(node => [
        node.id,
        node.componentType === MASTER_PAGE ? masterPageMeshResult(node, context) : containerMeshResult(node, context),
      ]),
  )
}

function hasGrid({ layout, componentType = '', components, dataQuery }: StructureNode, { item }: PageContext): boolean {
  if (!layout || !components?.length || withoutGrid.includes(componentType)) return false
  return !pageTypes.includes(componentType) || !item('document_data', dataQuery)?.['isPopup']
}

// ---- Containers

function containerMeshResult(node: StructureNode, context: PageContext): MeshResults {
  const { id, componentType, layout = {}, components = [] } = node
  const container: MeshContainer = {
    width: contentWidth(layout),
    height: layout.height,
    components: components.flatMap(child => childLayout(context.node(child))),
    ...configs[componentType ?? '']?.(node, context),
  }
  const skin = context.item('theme_data', node.styleId)?.['skin'] ?? node['skin']
  if (paddedPages.includes(skin)) container.fitToContentPadding = '20px'
  const part = componentType === widget('FormContainer') ? 'form' : 'inlineContent'
  return getMeshResults(container, { id, part, isRepeated: isRepeated(node, context) })
}

/** The child's place in the grid. Fixed components, and those that are hidden in this mode, have none. */
function childLayout(node: StructureNode | undefined): MeshChildLayout[] {
  const { modes, layout = {}, id = '', componentType = '' } = node ?? {}
  if (!node || layout.fixedPosition || (modes?.isHiddenByModes && modes.overrides?.length === 0)) return []
  const { x: left = 0, y: top = 0, width = 0, height = 0, docked, rotationInDegrees } = layout
  return [
    {
      id,
      left,
      top,
      width,
      height,
      ...(docked && { docked }),
      rotationInDegrees,
      absolute: placeless.includes(componentType),
    },
  ]
}

function isRepeated(node: StructureNode, context: PageContext): boolean {
  const parent = node.parent === undefined ? undefined : context.node(node.parent)
  return Boolean(parent) && (parent!.componentType === REPEATER_COMP_TYPE || isRepeated(parent!, context))
}

type Config = (node: StructureNode, context: PageContext) => Partial<MeshContainer>
const inSiteColumn: Config = (_, { site }) => ({
  width: '100%',
  // On phones, no container is wider than the site.
  ...(!site.isMobileView && { contentArea: { alignment: 0.5, width: site.siteWidth } }),
})

const pageConfig: Config = (node, context) => {
  const { isMobileView, isMobileDevice } = context.site
  const heights = propertiesOf(node, context)[isMobileView || isMobileDevice ? 'mobile' : 'desktop']
  return {
    ...inSiteColumn(node, context),
    fitToContentHeight: true,
    minHeight: heights?.minHeight || (isMobileView ? 200 : 500),
  }
}

const propertiesOf = (node: StructureNode | undefined, { item }: PageContext): Record<string, any> =>
  item('component_properties', node?.propertyQuery) ?? {}

/** The width of a column is its share of the site's width. The first column gets the rounding difference. */
const columnConfig: Config = (node, context) => {
  if (context.site.isMobileView) return {}
  const parent = context.node(node.parent ?? '')
  const { frameMargin = 0, columnsMargin = 0 } = propertiesOf(parent, context)
  const siblings = parent?.components ?? []
  const widths = siblings.map(id => context.node(id)?.layout?.width ?? 0)
  const sum = widths.reduce((all, width) => all + width, 0)
  const total = context.site.siteWidth - 2 * frameMargin - columnsMargin * (siblings.length - 1)
  const shares = widths.map(width => Math.round(sum ? (width * total) / sum : total / siblings.length))
  shares[0] = (shares[0] ?? 0) + total - shares.reduce((all, width) => all + width, 0)
  const { alignment = 0 } = propertiesOf(node, context)
  return { width: '100%', contentArea: { alignment: alignment / 100, width: shares[siblings.indexOf(node.id)] } }
}

const configs: Readonly<Record<string, Config>> = {
  ...Object.fromEntries(
    [
      'FooterContainer',
      'HeaderContainer',
      'ScreenWidthContainer',
      'InlinePopup',
      'StripContainerSlideShowSlide',
      'StateStripState',
    ].map(name => [widget(name), inSiteColumn]),
  ),
  ...Object.fromEntries(pageTypes.map(type => [type, pageConfig])),
  [widget('Column')]: columnConfig,
  [widget('MediaContainer')]: () => ({ width: '100%' }),
  [widget('RefComponent')]: () => ({ fitToContentHeight: true }),
  [widget('PopupContainer')]: (node, context) => {
    const alignment = propertiesOf(node, context)['alignmentType']
    return alignment === 'fullHeight'
      ? { fitToContentHeight: true }
      : alignment === 'fullWidth'
        ? inSiteColumn(node, context)
        : {}
  },
}

// ---- Components of the master page

const variants = [
  // Some components are only visible on pages whose mode shows them.
  {
    className: 'page-without-sosp',
    isShown: ({ modes }: StructureNode) => !modes?.overrides?.length && !modes?.isHiddenByModes,
  },
  { className: 'page-with-sosp', isShown: () => true },
]

function masterPageMeshResult({ components = [] }: StructureNode, context: PageContext): MeshResults {
  const { height = 0, y = 0, fixedPosition } = context.node('SITE_HEADER')?.layout ?? {}
  const headerBottom = height + (fixedPosition ? 0 : y)
  const groups = getMasterPageChildrenGroups(components, {}, context.site.isMobileView).filter(
    ({ type }) => type === 'SOAP',
  )
  const results = variants.flatMap(({ className, isShown }) =>
    groups.flatMap(({ id = '', components: ids }) => {
      const nodes = ids.flatMap(child => context.node(child) ?? []).filter(isShown)
      if (!nodes.length) return []
      const children = nodes.flatMap(childLayout).map(child => ({ ...child, top: child.top! - headerBottom }))
      const container = { ...inSiteColumn(nodes[0]!, context), fitToContentHeight: true, components: children }
      return [getMeshResults(container, { id, part: 'inlineContent', className })]
    }),
  )
  const css: Record<string, string> = {}
  for (const result of results)
    for (const [key, text] of Object.entries(result.css)) css[key] = css[key] ? `${css[key]}\n${text}` : text
  return {
    css,
    wedges: [...new Set(results.flatMap(({ wedges }) => wedges))],
    rotatedComponents: [...new Set(results.flatMap(({ rotatedComponents }) => rotatedComponents))],
  }
}
