// The addresses of the style sheets with the site's fonts.
import { getBrowserFontSupport, languageSheets } from '../../helpers/look/fontFormats'
import {
  getGoogleFontsUrl,
  selectableFonts,
  selectableFontsByLanguage,
  storedFontSheets,
} from '../../helpers/look/fontSheets'
import { getMediaUrl } from '../../helpers/look/fonts'
import { own } from '../../helpers/records'
import { value } from '../../model-runtime'
import { detectedBrowser } from '../input/browser'
import { rendererModel, serviceTopology } from '../input/inputModel'
import { characterSets, isPreview } from '../site/site'

/**
 * Builds the addresses of font style sheets from the document type, the scripts domain, the
 * browser and the character sets. `sheets` is the shared base: `fontsLinks` adds a Google Fonts
 * address for the selectable families to it, while `fontsRecord` passes the same stored addresses
 * on with the fonts by language, leaving out those marked `legacy`.
 */
const documentType = value($ => $(rendererModel).siteInfo?.documentType)
const scriptsDomainUrl = value($ => $(serviceTopology)?.scriptsDomainUrl)
const sheets = value($ => {
  const { browser, os } = $(detectedBrowser)
  // Without an entry in `languageSheets` for this browser and system, `small` is falsy and the key
  // `languages` is left out. Otherwise the address would end in `undefined.css`.
  const small = own(languageSheets, getBrowserFontSupport(browser, os))
  return {
    ...storedFontSheets($(scriptsDomainUrl), $(isPreview) ? $(documentType) : undefined),
    ...(small && { languages: getMediaUrl($(scriptsDomainUrl), `user-site-fonts/v8/${small}.css`) }),
  }
})

/** All style sheets that the editor may need. */
export const fontsLinks = value($ => {
  const all = selectableFonts($(documentType))
  return [...Object.values($(sheets)), getGoogleFontsUrl(all, $(characterSets))].filter(link => link !== undefined)
})

/** The fonts for font pickers of applications. */
export const fontsRecord = value($ => ({
  imageSpriteUrl: getMediaUrl($(scriptsDomainUrl), 'editorUI/fonts.v11.png'),
  cssUrls: Object.values($(sheets)),
  fontsMeta: selectableFontsByLanguage($(documentType)).map(({ lang, fonts }) => ({
    lang,
    fonts: fonts.filter(font => font.permissions !== 'legacy'),
  })),
}))
