// The props of quick actions.
import { pickBy } from 'es-toolkit'
import { getColor } from '../../helpers/look/colors'
import { settings } from '../../helpers/settings'
import { mapValues, value } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { renderedLink } from '../../view-model/props/links'
import type { ComponentProps, SiteProps } from '../../view-model/props/rows'
import { isLandingPage } from '../../view-model/site/pages'
import { compData, compTheme } from '../../view-model/structure/component'
import { structure } from '../../view-model/structure/structure'
import { chatShape, iconShape, shownShape } from '../../view-model/styles/shapes'
import { themeColors } from '../../view-model/styles/theme'
import type { QuickAction } from './actions'

/**
 * Defaults for an application's action, which its own settings may override.
 */
const chat = { appId: settings.chatApplication, text: 'Chat', color: '#2D41A9', itemType: 'chat' }
/**
 * Drops undefined fields, since spreading `color: undefined` would wipe out the default "#2D41A9".
 * Null, false and 0 stay, so `enabled: false` still hides an action.
 */
const known = (fields: object): object => pickBy(fields as Record<string, unknown>, field => field !== undefined)

export const siteProps = {
  'QuickActions.dynamicActions': value(($): QuickAction[] => {
    const svgString = shownShape(chatShape, $)?.content ?? ''
    // Landing pages get no application actions. Elsewhere the order of the spreads matters:
    // defaults, then the application's settings, then the icon, which settings can't replace.
    return $(isLandingPage)
      ? []
      : $(input('QuickActionBarAspect/dynamicActions')).map(action => ({ ...chat, ...known(action), svgString }))
  }),
} satisfies SiteProps

export const componentProps = {
  'QuickActions.structuredAction': mapValues(structure, (node, id, $): QuickAction => {
    // A component without data gives an action without text or type rather than an error.
    const { text, itemType, icon }: Readonly<Record<string, any>> = compData(id, $, node) ?? {}
    const link = $(renderedLink, id)
    // The theme's colour is resolved against the site's palette below. Without one the field is
    // left out, and the item then sets no `--action-color`.
    const color = compTheme(id, $, node)?.['style']?.properties?.color
    return {
      ...known({ text, itemType, color: color && getColor($(themeColors), color) }),
      ...(link && { link }),
      svgString: shownShape(iconShape(icon), $)?.content ?? '',
    }
  }),
} satisfies ComponentProps
