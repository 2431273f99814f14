// The patterns behind a conversation. Each drawing is a file of its own, painted in the owner's colour.
import type { ChatState } from '../store/state'
import { getRgbA } from './colors'

const SIZE = '168px 168px'
const opacities: Readonly<Record<string, number>> = {
  holiday1: 0.25,
  holiday2: 0.15,
  holiday3: 0.15,
  holiday4: 0.1,
  holiday5: 0.15,
  holiday6: 0.15,
  squiggles: 0.1,
  circles: 0.1,
  diagonal: 0.1,
  hideout: 0.1,
  leopard: 0.08,
}
const drawings = import.meta.glob<string>('./patterns/*.svg', { query: '?raw', import: 'default' })

/** `undefined` if there is no such pattern. */
export async function drawPattern(name: string, color: string): Promise<ChatState['backgroundPattern'] | undefined> {
  const drawing = Object.hasOwn(opacities, name) && (await drawings[`./patterns/${name}.svg`]?.())
  if (!drawing) return undefined
  return { asset: getSvgWithColor(drawing, getRgbA(color, opacities[name])), backgroundSize: SIZE }
}

/** The drawing as the value of a style, with all its areas in one colour. */
export function getSvgWithColor(svg: string, color = 'rgba(0,0,0,0.1)'): string {
  // Only what is surely a colour goes into the markup.
  const safe = getRgbA(color, Number(/,\s*([\d.]+)\)$/.exec(color)?.[1] ?? 1))
  const painted = svg.replace(/fill=(?:"[^"]+"|'[^']+')/g, `fill="${safe}"`)
  const bytes = new TextEncoder().encode(painted)
  return `url("data:image/svg+xml;base64,${btoa(Array.from(bytes, byte => String.fromCharCode(byte)).join(''))}")`
}
