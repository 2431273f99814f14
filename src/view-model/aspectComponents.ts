// Components that the viewer itself adds to the page, with the props that it forces on them.
// Each source is a record by component id. A later source wins; an entry without structure takes that component off the page.
import { record, type Collection } from '../model-runtime'
import type { StructureNode } from '../page/records'
import { fontsLinks } from './fontSheets'
import { input } from './inputModel'

export interface AspectComponent {
  structure?: Partial<StructureNode>
  props?: Record<string, unknown>
}
export type AspectComponents = Record<string, AspectComponent>
export type AspectSource = Collection<AspectComponent>

/** The nodes of an aspect carry its name in place of a page id. */
export const ownedBy = (aspect: string, components: AspectComponents): AspectComponents =>
  Object.fromEntries(
    Object.entries(components).map(([id, { structure, props }]) => [
      id,
      { structure: { ...structure, id, metaData: { pageId: aspect } }, ...(props && { props }) },
    ]),
  )

export const fontsContainerEntry = record($ =>
  ownedBy('FontsAspect', {
    FONTS_CONTAINER: { structure: { componentType: 'FONTS_CONTAINER', parent: 'FESK_SITE' }, props: { fontsLinks: $(fontsLinks) } },
  }),
)

export const popoverLayerEntry = record($ =>
  ownedBy('PopoverAspect', {
    POPOVER_LAYER: { structure: { componentType: 'PopoverLayer' }, props: { setPopoversLayerMounted: $(input('PopoverAspect')) && undefined } },
  }),
)

const cssTexts = input('CSSAspect/pagesCss')
export const cssContainerEntry = record($ =>
  ownedBy('CSSAspect', {
    CSS_CONTAINER: { structure: { componentType: 'CSS_CONTAINER', parent: 'SITE_CONTAINER', layout: {} }, props: { css: $(cssTexts) ?? {} } },
  }),
)

const systemAnchor = (id: string, ariaLabelKey: string, ariaLabelDefault: string): AspectComponent => ({
  structure: { componentType: 'SYSTEM_ANCHOR', parent: 'FESK_SITE' },
  props: { id, ariaLabelKey, ariaLabelDefault },
})
export const systemAnchorEntries = record(() =>
  ownedBy('SystemAnchorAspect', {
    SYSTEM_ANCHOR_TOP: systemAnchor('SCROLL_TO_TOP', 'Anchor_AriaLabel_Top_Page', 'top of page'),
    SYSTEM_ANCHOR_BOTTOM: systemAnchor('SCROLL_TO_BOTTOM', 'Anchor_AriaLabel_Bottom_Page', 'bottom of page'),
  }),
)
