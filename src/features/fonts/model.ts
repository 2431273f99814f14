// The component that contains the links to the site's fonts.
import { record } from '../../model-runtime'
import { partOf } from '../../view-model/joints'
import { ownedBy } from '../../view-model/structure/addedComponents'

/** Only the editor's preview links all fonts. Published pages have theirs in the theme's style sheet. */
export const addedComponents = record($ => {
  const sheets = partOf<typeof import('./sheets')>($, 'FontsAspect')
  return ownedBy('FontsAspect', {
    FONTS_CONTAINER: {
      structure: { componentType: 'FONTS_CONTAINER', parent: 'FESK_SITE' },
      props: { fontsLinks: (sheets?.fontsLinks && $(sheets.fontsLinks)) ?? [] },
    },
  })
})
