// The component that contains the links to the site's fonts.
import { record } from '../../model-runtime'
import { part, sharedBy } from '../../view-model/joints'
import { ownedBy } from '../../view-model/structure/addedComponents'

/** Only the editor's preview links all fonts. Published pages have theirs in the theme's style sheet. */
const addedComponents = record($ => {
  const sheets = sharedBy($, 'FontsAspect')
  return ownedBy('FontsAspect', {
    FONTS_CONTAINER: {
      structure: { componentType: 'FONTS_CONTAINER', parent: 'FESK_SITE' },
      props: { fontsLinks: sheets ? $(sheets.fontsLinks) : [] },
    },
  })
})

export default part({ addedComponents })
