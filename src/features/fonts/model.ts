// Where the links to the site's fonts stand.
import { record } from '../../model-runtime'
import { partOf } from '../../view-model/joints'
import { ownedBy } from '../../view-model/structure/addedComponents'

/** Published pages bring their families with the theme's own sheet. Only the editor's preview links all of them. */
export const addedComponents = record($ => {
  const sheets = partOf<typeof import('./sheets')>($, 'FontsAspect')
  return ownedBy('FontsAspect', {
    FONTS_CONTAINER: {
      structure: { componentType: 'FONTS_CONTAINER', parent: 'FESK_SITE' },
      props: { fontsLinks: (sheets?.fontsLinks && $(sheets.fontsLinks)) ?? [] },
    },
  })
})
