// Colours from the owner's settings. They go into drawings and styles, so only what is a colour gets through.
import { type Color, parseColor, toHex } from '../../helpers/look/colors'

/** The colour with this opacity, or "" if the text is none. */
export function getRgbA(color: string | undefined, alpha = 1): string {
  const known = parseColor(color ?? '')
  return known ? `rgba(${[known.red, known.green, known.blue].map(Math.round).join(',')},${alpha})` : ''
}

/** What one sees where so much of a colour lies on another. */
export function mixed(color: string, share: number, ground = '#ffffff'): string {
  const [over, under] = [parseColor(color), parseColor(ground)]
  if (!over || !under) return ground
  const mix = (channel: 'red' | 'green' | 'blue'): number => over[channel] * share + under[channel] * (1 - share)
  return toHex({ red: mix('red'), green: mix('green'), blue: mix('blue'), alpha: 1 })
}

/** From 0, black, to 1, white: as bright as it looks. */
function brightness({ red, green, blue }: Color): number {
  const [r, g, b] = [red, green, blue].map(channel => {
    const part = channel / 255
    return part > 0.04045 ? ((part + 0.055) / 1.055) ** 2.4 : part / 12.92
  }) as [number, number, number]
  return 0.2126 * r + 0.7152 * g + 0.0722 * b
}

/** The least contrast between letters and their ground. */
const CONTRAST = 4.5

/**
 * The colour, made darker or brighter until it can be read on this ground. One whose contrast is `enough` stays as it is.
 */
export function readable(color: string, ground = '#ffffff', enough = CONTRAST): string {
  const under = parseColor(ground)
  if (!under || !parseColor(color)) return color
  const light = brightness(under) + 0.05
  // From here on, black is easier to see than white.
  const end = light > 0.23 ? '#000000' : '#ffffff'
  for (let share = 0; share < 1; share += 0.1) {
    const found = share ? mixed(end, share, color) : color
    const own = brightness(parseColor(found)!) + 0.05
    if (Math.max(light, own) / Math.min(light, own) >= (share ? CONTRAST : enough)) return found
  }
  return end
}

/** Whether it is written as white. "#fff" doesn't count: designers choose it on purpose. */
function isWhite(color: string): boolean {
  const known = /^rgb/i.test(color) ? parseColor(color) : undefined
  return (known ? toHex(known) : color).toUpperCase() === '#FFFFFF'
}

interface Choices {
  userChoice?: string | undefined
  addPanelColor?: string | undefined
  defaultColor?: string | undefined
  color1?: string | undefined
}

/** What the owner has chosen. Else a colour of the site, but none that can't be seen on white. */
export function colorationDecision({ userChoice, addPanelColor, defaultColor, color1 }: Choices): string {
  const other = addPanelColor || defaultColor || ''
  return userChoice || (isWhite(other) ? color1 : other) || ''
}
