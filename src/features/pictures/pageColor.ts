// Gives the browser the colour of the page. It shows it where one scrolls faster than it paints, and beyond the page's
// ends. Otherwise, that would be a white flash on dark sites.
import { addSheet } from '../../helpers/look/addSheet'
import { getColor, parseColor } from '../../helpers/look/colors'
import { value } from '../../model-runtime'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { pageBackground } from '../../view-model/site/pages'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { themeColors } from '../../view-model/styles/theme'

const NAME = '--page-color'
/**
 * Any colour of the owner's codes counts more. The root gets none: a colour of the body, whenever it came, would then hide
 * what owners put behind the page.
 */
const rule = `@media screen { :where(body) { background-color: var(${NAME}) } }`

const color = value($ => {
  const { color } = $(pageBackground)?.['ref'] ?? {}
  const shown = color && !$(effectiveRenderFlags)['hideSiteBackground'] ? getColor($(themeColors), color) : ''
  return parseColor(shown)?.alpha === 1 ? shown : ''
})

export const pageColor = effect(showColor, $ => [$(color)])
function showColor(this: ViewerSite, color: string): void {
  const { documentElement } = document
  const sheet = document.getElementById('page-color')
  // Where the owner's codes have given the root a colour or a picture, the body would cover it.
  if (!sheet && hasBackground(documentElement)) return
  if (!sheet) addSheet(document, rule, { id: 'page-color' })
  if (color) documentElement.style.setProperty(NAME, color)
  else documentElement.style.removeProperty(NAME)
}
function hasBackground(element: Element): boolean {
  const { backgroundColor, backgroundImage } = getComputedStyle(element)
  return backgroundImage !== 'none' || parseColor(backgroundColor)?.alpha !== 0
}
