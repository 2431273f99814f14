// The style sheets that load fonts, and the families that a site can choose.
import { encoded } from '../addresses/address'
import { rareSettings } from '../rareSettings'
import { fontsMetaData, metadataOf } from './fontList'
import { getMediaUrl } from './fonts'

/**
 * The style sheet of the web-font service, or `undefined` if the service has none of these families. Without another
 * `nameOf`, it has those that font pickers offer.
 */
export function getGoogleFontsUrl(
  families: readonly string[],
  subsets: readonly string[] = [],
  nameOf = (family: string): string | undefined => metadataOf(family)?.cdnName,
): string | undefined {
  const pieces = families.flatMap(family => {
    const name = nameOf(family)
    return name ? [`${name}:n,b,i,bi`] : []
  })
  if (!pieces.length) return undefined
  const subset = subsets.length ? `&subset=${subsets.map(encoded).join(',')}` : ''
  return `${rareSettings.fontService}?family=${pieces.join('|')}${subset}`
}

export const languageSubsets = ['latin-ext', 'cyrillic', 'japanese', 'korean', 'arabic', 'hebrew', 'latin'] as const

/** All families that a site of this kind may use. */
export function selectableFonts(documentType: string | undefined): string[] {
  const allowed = ['all', 'legacy', ...(documentType === 'VidEziz' ? ['studio'] : [])]
  return Object.keys(fontsMetaData).filter(family => allowed.includes(fontsMetaData[family]!.permissions))
}

/** The same families with their metadata, in the form that font pickers expect. */
export const selectableFontsByLanguage = (documentType: string | undefined) => [
  {
    lang: 'all',
    fonts: selectableFonts(documentType).map(fontFamily => ({ fontFamily, ...fontsMetaData[fontFamily]! })),
  },
]

interface Sheets {
  languages: string
  helveticas?: string
  quvcrevin?: string
}
/** The style sheets for fonts that the hosting service stores itself. */
export const storedFontSheets = (scriptsDomainUrl: string | undefined, documentType: string | undefined): Sheets => ({
  languages: getMediaUrl(scriptsDomainUrl, 'user-site-fonts/v8/languages.css'),
  ...(documentType === 'VidEziz' && {
    helveticas: getMediaUrl(scriptsDomainUrl, 'user-site-fonts/v7/helvetica.css'),
    quvcrevin: getMediaUrl(scriptsDomainUrl, 'user-site-fonts/v7/quvCrevin.css'),
  }),
})
