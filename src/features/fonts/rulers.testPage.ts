import { createElement, render } from 'preact'
import { FontRulersContainer } from './rulers'

const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time))

/** Returns the fonts that are reported before the font has loaded, and those after. */
export async function watchArrival(family: string) {
  const arrived: string[] = []
  const props = { fontsList: [family, 'never there'], updateFontLoaded: (name: string) => void arrived.push(name) }
  render(createElement(FontRulersContainer, props), document.body)
  await pause(200)
  const early = arrived.splice(0)
  document.fonts.add(await new FontFace(family, 'url(/dev-host/site/fonts/work-sans.woff2)').load())
  for (let i = 0; i < 50 && !arrived.length; i++) await pause(20)
  return [early, arrived]
}
