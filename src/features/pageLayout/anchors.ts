// Who pushes whom on each page. Made once for each page record.
import { createAnchors, type AnchorsRequest } from '../../layout/anchors/createAnchors'
import { lookUp, value } from '../../model-runtime'
import type { ComponentLayout } from '../../page/records'
import { data } from '../../view-model/data/data'
import { input, isMobileView } from '../../view-model/input/inputModel'
import { layoutSettings } from '../../view-model/site/layoutSettings'
import { isPreview } from '../../view-model/site/site'
import { layoutOf } from '../../view-model/structure/component'
import { drawnPageIds, nodesByPage } from '../../view-model/structure/pageNodes'
import { structureWithRefs } from '../../view-model/structure/pageStructure'

const section = (name: string): string => `wysiwyg.viewer.components.${name}`
const sections = ['HeaderContainer', 'SiteRegionContainer', 'PagesContainer', 'FooterContainer'].map(section)
/** On phones the parts of the frame may follow each other without a gap. */
const isTight = value($ => {
  const nodes = Object.values($(structureWithRefs))
  if (nodes.some(node => node.componentType === section('SiteRegionContainer'))) return true
  if (!$(isMobileView)) return false
  const boxes = sections.flatMap(type => nodes.filter(node => node.componentType === type)).map((node): ComponentLayout => layoutOf(node, $) ?? {})
  return boxes.every(({ y = 0, height = 0 }, index) => !boxes[index + 1] || y + height === boxes[index + 1]!.y)
})

const flags = value(($): AnchorsRequest['flags'] => {
  const { headerToPagesGap, pagesToFooterGap, useDesktopSectionsLayout, mechanism } = $(layoutSettings) as Record<string, any>
  return {
    headerPagesContainerLegacyGap: headerToPagesGap, pagesContainerFooterLegacyGap: pagesToFooterGap, useDesktopSectionsLayout,
    pushRows: mechanism === 'mesh', applyGroupingAnchors: $(isMobileView) && !$(isPreview),
  }
})

export const anchorsByPage = lookUp(drawnPageIds, (rootId, $) =>
  createAnchors({
    rootId, nodes: $(nodesByPage, rootId) ?? {}, theme: $(data.theme_data), flags: $(flags), isMobileView: $(isMobileView),
    isTight: $(isTight), templates: $(input('RepeatersTemplatesAspect/repeaterToTemplateItem')),
  }),
)
