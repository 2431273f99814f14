// The component that contains the style sheets.
import { record } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { ownedBy } from '../../view-model/structure/addedComponents'

const cssTexts = input('CSSAspect/pagesCss')
/**
 * One component gets the whole map, from page id to style text. Since the map is read in here, the
 * component follows each sheet that `setPageCss` stores.
 */
const addedComponents = record($ =>
  ownedBy('CSSAspect', {
    CSS_CONTAINER: {
      structure: { componentType: 'CSS_CONTAINER', parent: 'SITE_CONTAINER', layout: {} },
      props: { css: $(cssTexts) },
    },
  }),
)

export default part({ addedComponents })
