// The font families that a site can use, and where they come from. Pages get their fonts with the server's style sheet,
// so only font pickers, applications and the editor's preview need this list.
import { own } from '../records'
import { deviceFonts, fallbackOf, plainFamily, webFonts } from './fontFallbacks'

export interface FontMetadata {
  /**
   * The family's name at the web-font service. Families without it are installed on devices, or come with the site's
   * own files.
   */
  cdnName?: string
  permissions: 'all' | 'legacy' | 'studio'
  fallback: string
}

const sansSerif =
  'Anton,Archivo,Arimo,Asap,Assistant,Barlow,Bebas Neue,Cabin,Catamaran,Comfortaa,DM Sans,Dosis,Exo 2,Fira Sans,Heebo,' +
  'Hind,IBM Plex Sans,Inter,Josefin Sans,Jost,Kanit,Karla,Lato,Libre Franklin,Manrope,Maven Pro,Montserrat,Mukta,' +
  'Mulish,Noto Sans,Nunito,Nunito Sans,Open Sans,Oswald,Outfit,Oxygen,Poppins,PT Sans,Public Sans,Questrial,Quicksand,' +
  'Raleway,Roboto,Roboto Condensed,Rubik,Space Grotesk,Teko,Titillium Web,Ubuntu,Urbanist,Varela Round,Work Sans'
const namesAtService = [...Object.values(webFonts), sansSerif].flatMap(names => names.split(',')).sort()

/** Families that not every site may choose. */
const permissions: Readonly<Record<string, FontMetadata['permissions']>> = { helvetica: 'legacy', avenir: 'studio' }
const metadata = (family: string, cdnName?: string): [string, FontMetadata] => [
  family,
  { ...(cdnName && { cdnName }), permissions: own(permissions, family) ?? 'all', fallback: fallbackOf(family) },
]

export const fontsMetaData: Readonly<Record<string, FontMetadata>> = Object.fromEntries([
  ...Object.keys(deviceFonts).map(family => metadata(family)),
  ...namesAtService.map(name => metadata(name.toLowerCase(), name.replaceAll(' ', '+'))),
])
export const metadataOf = (family: string): FontMetadata | undefined => own(fontsMetaData, plainFamily(family))
