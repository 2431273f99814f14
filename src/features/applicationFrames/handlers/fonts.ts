// A frame has none of the page's fonts. Its application loads them by an address that comes with its look.
import { metadataOf } from '../../../helpers/look/fontList'
import { getGoogleFontsUrl } from '../../../helpers/look/fontSheets'
import { isUploadedFontFamily } from '../../../helpers/look/fonts'
import { whileVisitorWaits } from '../../../helpers/visitor/patience'
import { kept, type ViewerSite } from '../../../view-model/input/inputModel'
import { codeFor } from '../../../view-model/lately'
import { characterSets } from '../../../view-model/site/site'
import { familiesFor, type styleParamsFor } from '../../../view-model/styles/styleParams'

type Style = ReturnType<typeof styleParamsFor>

const allFonts = kept(site => codeFor(site, () => import('../../../helpers/look/allFonts'), false))

/** The same look, with an address that also loads families which font pickers don't offer. */
export async function withAllFonts({ $read }: ViewerSite, style: Style): Promise<Style> {
  const families = familiesFor($read, style)
  if (families.every(family => metadataOf(family) || isUploadedFontFamily(family))) return style
  const { nameAtService } = (await whileVisitorWaits($read(allFonts))) ?? {}
  return { ...style, googleFontsCssUrl: getGoogleFontsUrl(families, $read(characterSets), nameAtService) ?? '' }
}
