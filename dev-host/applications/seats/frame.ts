// What all frames of the application with the seats share: the way to the page, the look of the site, and their height.
import { createElement, render, type VNode } from 'preact'
import { connect } from '../../../src/frames/application'
import type { SiteLook } from '../../../src/frames/protocol'
import { address, type Query } from '../../../src/helpers/addresses/address'
import styles from './page.css?inline'

/** What frames tell each other on the topic "seat". */
export interface Seat {
  day: string
  wheel: number
}

export const h = createElement as (type: any, props?: object | null, ...children: unknown[]) => VNode
export const page = connect(window)
export const language = new URLSearchParams(location.search).get('lang') === 'pt' ? 'pt' : 'en'

/** Closes the window in which this page is. The message is for the frame that has opened it. */
export const close = (message?: object): void => page.tell('closeWindow', message && { message })
/** The address of another page of this application. */
export const addressOf = (name: string, query: Query = {}): string =>
  address(new URL(`/applications/seats/${name}`, location.href).href, [], query)

/** Shows the content in the site's colours and letters, and makes the frame as high as that. */
export async function show(content: VNode): Promise<void> {
  document.documentElement.lang = language
  document.head.append(Object.assign(document.createElement('style'), { textContent: styles }))
  render(content, document.body)
  new ResizeObserver(() => page.tell('heightChanged', { height: document.body.offsetHeight })).observe(document.body)
  // The page around a window doesn't hear the keys in it. Elsewhere nothing closes.
  addEventListener('keydown', ({ key }) => key === 'Escape' && close())
  const look = await page.ask('appIsAlive')
  if (look) wear(look)
  page.tell('applicationLoaded')
}

function wear({ siteTextPresets, style }: SiteLook): void {
  const presets = siteTextPresets as Record<string, { fontFamily: string }>
  const colors = style.colors as Record<string, { value?: string }>
  const fonts = style.fonts as Record<string, { family?: string }>
  loadFonts(style.googleFontsCssUrl)
  const values = {
    '--text': presets['Body-M']?.fontFamily.replaceAll('+', ' '),
    '--heading': (fonts['heading']?.family ?? presets['Heading-M']?.fontFamily)?.replaceAll('+', ' '),
    '--button': colors['button']?.value,
    '--card': colors['card']?.value,
  }
  for (const [name, value] of Object.entries(values)) if (value) document.documentElement.style.setProperty(name, value)
}

/** Families of the web-font service, with the files that this application has of them. */
const copies: Readonly<Record<string, string>> = { 'Klee+One': 'klee-one' }
/** The page says where its fonts are. Their service needn't hear of visitors, so this application has copies. */
function loadFonts(address: string): void {
  for (const [family, file] of Object.entries(copies)) {
    if (!address.includes(family)) continue
    document.fonts.add(new FontFace(family.replace('+', ' '), `url("/applications/fonts/${file}.woff2")`))
  }
}
