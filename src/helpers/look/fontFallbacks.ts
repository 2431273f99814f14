// The fonts that stand in for a family until it has loaded, or on devices that don't have it.
import { own } from '../records'

/** Families that some devices have, with what the others show. */
export const deviceFonts: Readonly<Record<string, string>> = {
  arial: 'helvetica,sans-serif',
  'arial black': 'gadget,sans-serif',
  'comic sans ms': 'cursive',
  'courier new': 'monospace',
  georgia: 'palatino,serif',
  'helvetica neue': 'helvetica,arial,sans-serif',
  helvetica: 'arial,sans-serif',
  impact: 'charcoal,sans-serif',
  'lucida console': 'monaco,monospace',
  'palatino linotype': 'palatino,serif',
  tahoma: 'geneva,sans-serif',
  'times new roman': 'times,serif',
  verdana: 'geneva,sans-serif',
  avenir: 'arial,sans-serif',
}
/** Families of the web-font service, by what they look like. All others are sans-serif. */
export const webFonts = {
  serif:
    'Alegreya,Arvo,Bitter,Cinzel,Cormorant Garamond,Crimson Text,EB Garamond,Libre Baskerville,Lora,Merriweather,' +
    'Noto Serif,Playfair Display,PT Serif,Roboto Slab,Zilla Slab',
  cursive: 'Amatic SC,Caveat,Dancing Script,Great Vibes,Kaushan Script,Lobster,Pacifico,Permanent Marker,Sacramento',
  monospace: 'IBM Plex Mono,Roboto Mono,Source Code Pro,Space Mono',
}

const fallbacks: Readonly<Record<string, string>> = {
  ...deviceFonts,
  ...Object.fromEntries(
    Object.entries(webFonts).flatMap(([kind, names]) => names.split(',').map(name => [name.toLowerCase(), kind])),
  ),
}
/** Texts write a family in several ways: "Open+Sans", "'open sans'". */
export const plainFamily = (family: string): string => family.toLowerCase().replaceAll('+', ' ').replace(/["']/g, '')
export const fallbackOf = (family: string): string => own(fallbacks, plainFamily(family)) ?? 'sans-serif'
