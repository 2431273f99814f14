// The style sheets that bring a site's fonts.
import { value } from '../model-runtime'
import { getGoogleFontsUrl, selectableFonts, storedFontSheets } from '../coreUtils/fonts'
import { rendererModel, serviceTopology } from './inputModel'
import { isPreview, masterPageData } from './site'

const documentType = value($ => $(rendererModel).siteInfo?.documentType)
const characterSets = value($ => ($(masterPageData)?.['characterSets'] ?? []) as string[])
const sheets = value($ => storedFontSheets($(serviceTopology)?.scriptsDomainUrl, $(isPreview) ? $(documentType) : undefined))

/** Published pages bring their families with the theme's own sheet. Only the editor's preview links all of them. */
export const fontsLinks = value($ => {
  if (!$(isPreview)) return []
  const all = selectableFonts($(documentType))
  return [...Object.values($(sheets)), getGoogleFontsUrl(all, $(characterSets))].filter(link => link !== undefined)
})

/** For font pickers of applications. */
export const fontsRecord = value($ => ({ cssUrls: Object.values($(sheets)), fontsMeta: [{ lang: 'all', fonts: selectableFonts($(documentType)) }] }))
