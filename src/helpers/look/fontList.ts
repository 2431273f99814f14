// The font families that a site can use, with their sources and fallbacks.
export interface FontMetadata {
  /**
   * The family's name at the web-font service. Families without it are installed on devices, or come with the site's
   * own files.
   */
  cdnName?: string
  permissions: 'all' | 'legacy' | 'studio'
  fallback: string
}

const sans = 'sans-serif'
const system = (fallback: string, permissions: FontMetadata['permissions'] = 'all'): FontMetadata => ({
  permissions,
  fallback,
})
const web = (cdnName: string, fallback: string): FontMetadata => ({ cdnName, permissions: 'all', fallback })

export const fontsMetaData: Readonly<Record<string, FontMetadata>> = {
  arial: system(`helvetica,${sans}`),
  'arial black': system(`gadget,${sans}`),
  'comic sans ms': system('cursive'),
  'courier new': system('monospace'),
  georgia: system('palatino,serif'),
  'helvetica neue': system(`helvetica,arial,${sans}`),
  helvetica: system(`arial,${sans}`, 'legacy'),
  impact: system(`charcoal,${sans}`),
  'lucida console': system('monaco,monospace'),
  'palatino linotype': system('palatino,serif'),
  tahoma: system(`geneva,${sans}`),
  'times new roman': system('times,serif'),
  verdana: system(`geneva,${sans}`),
  avenir: system(`arial,${sans}`, 'studio'),
  'cormorant garamond': web('Cormorant+Garamond', 'serif'),
  'josefin sans': web('Josefin+Sans', sans),
  lato: web('Lato', sans),
  lora: web('Lora', 'serif'),
  montserrat: web('Montserrat', sans),
  'open sans': web('Open+Sans', sans),
  oswald: web('Oswald', sans),
  'playfair display': web('Playfair+Display', 'serif'),
  poppins: web('Poppins', sans),
  raleway: web('Raleway', sans),
  roboto: web('Roboto', sans),
  'work sans': web('Work+Sans', sans),
}
