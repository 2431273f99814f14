// Components that the viewer itself adds to the page, with the props that it forces on them.
// Each source is a record by component id. A later source wins; an entry without structure takes that component off the page.
import { record, type Collection } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { hasQuickActionsMenu } from '../../helpers/addresses/siteAssets'
import { isMobileDevice } from '../input/browser'
import { callback, input, rendererModel } from '../input/inputModel'
import { fromPart } from '../lateParts'
import { structureWithRefs } from './pageStructure'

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

/** Published pages bring their families with the theme's own sheet. Only the editor's preview links all of them. */
const fontsLinks = fromPart('fontSheets', part => part.fontsLinks)
export const fontsContainerEntry = record($ =>
  ownedBy('FontsAspect', {
    FONTS_CONTAINER: { structure: { componentType: 'FONTS_CONTAINER', parent: 'FESK_SITE' }, props: { fontsLinks: $(fontsLinks) ?? [] } },
  }),
)

const mobileActionsMenu = {
  componentType: 'wysiwyg.viewer.components.MobileActionsMenu', skin: 'wysiwyg.viewer.skins.mobile.MobileActionsMenuSkin',
  styleId: 'mobileActionsMenu', layout: {},
}
/** On phones, unless the site has a bar of its own. */
export const mobileActionsMenuEntry = record($ => {
  const isWanted = hasQuickActionsMenu($(rendererModel))
  if (!isWanted || !$(isMobileDevice) || $(structureWithRefs, 'QUICK_ACTION_BAR')) return {}
  return ownedBy('MobileActionsMenuAspect', { MOBILE_ACTIONS_MENU: { structure: mobileActionsMenu } })
})

const setPopoversLayerMounted = callback((site, id: string) => site.setPopoversLayerMounted(id))
export const popoverLayerEntry = record($ =>
  ownedBy('PopoverAspect', {
    POPOVER_LAYER: { structure: { componentType: 'PopoverLayer' }, props: { setPopoversLayerMounted: $(setPopoversLayerMounted) } },
  }),
)

interface ScriptEntry {
  structure: Partial<StructureNode>
  props: { scriptData: object }
}
type ScriptCallbacks = Record<string, { scriptName: string; callbackData: unknown } | undefined>
/** Scripts of other services, each with those who wait for it. */
export const externalScriptEntries = record($ => {
  const { scriptsMap = {}, callbacksMap = {} } = $(input('ExternalAspect')) ?? {}
  const callbacksOf = (name: string): unknown[] =>
    Object.values(callbacksMap as ScriptCallbacks).flatMap(entry => (entry?.scriptName === name ? [entry.callbackData] : []))
  const scripts = Object.entries(scriptsMap as Record<string, ScriptEntry>).map(([name, { structure, props }]) => [
    name, { structure, props: { scriptData: { ...props.scriptData, callbacks: callbacksOf(name) } } },
  ])
  return ownedBy('ExternalAspect', Object.fromEntries(scripts))
})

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
