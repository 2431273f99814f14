// The anchors at the top and bottom of every page.
import { record } from '../../model-runtime'
import type { AddedComponent } from '../../view-model/joints'
import { part } from '../../view-model/joints'
import { ownedBy } from '../../view-model/structure/addedComponents'

/**
 * These anchors have the site itself as their parent, not a page, so they don't depend on which
 * page is shown.
 */
const systemAnchor = (id: string, ariaLabelKey: string, ariaLabelDefault: string): AddedComponent => ({
  structure: { componentType: 'SYSTEM_ANCHOR', parent: 'FESK_SITE' },
  props: { id, ariaLabelKey, ariaLabelDefault },
})
/**
 * The keys differ from the ids in the props. SCROLL_TO_TOP is also the id that counts as active
 * above the first anchor.
 */
export const addedComponents = record(() =>
  ownedBy('SystemAnchorAspect', {
    SYSTEM_ANCHOR_TOP: systemAnchor('SCROLL_TO_TOP', 'Anchor_AriaLabel_Top_Page', 'Top of page'),
    SYSTEM_ANCHOR_BOTTOM: systemAnchor('SCROLL_TO_BOTTOM', 'Anchor_AriaLabel_Bottom_Page', 'Bottom of page'),
  }),
)

export default part({ addedComponents })
