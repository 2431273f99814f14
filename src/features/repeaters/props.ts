// The props of repeaters.
import { mapValues } from '../../model-runtime'
import { callback } from '../../view-model/input/inputModel'
import { type ComponentProps, type SiteProps, same } from '../../view-model/props/rows'
import { isResponsive } from '../../view-model/site/site'
import { compLayout } from '../../view-model/structure/component'
import { structure } from '../../view-model/structure/structure'
import { repeaterNodes } from './copies'
import { widthOfRepeater } from './rows'

interface TemplateLayout {
  itemCount?: number
  templateWidth?: number
  repeaterWidth?: number
  docked?: object | null
}

/** Says which item the others share their anchors with. Without an item each gets its own again. */
const followTemplate = callback((site, id: string, item?: string) => site.setRepeaterToTemplateItem(id, item))

export const siteProps = same(
  followTemplate,
  'Repeater.setDisplayedOnlyCompsTemplateId Repeater.clearDisplayedOnlyCompsTemplateId',
) satisfies SiteProps
export const componentProps = {
  'Repeater.templateLayout': mapValues(repeaterNodes, (_, id, $): TemplateLayout => {
    if ($(isResponsive)) return {}
    const { components = [] } = $(structure, id) ?? {}
    const layout = compLayout(id, $) ?? {}
    return {
      itemCount: components.length,
      templateWidth: compLayout(components[0] ?? '', $)?.width ?? 0,
      docked: layout.docked ?? null,
      repeaterWidth: widthOfRepeater(layout, $),
    }
  }),
} satisfies ComponentProps
