// Breaks the text of a block into lines, as browsers do, and adds up their heights.
import { NotMeasurable, type SiteFonts } from './fonts'
import { designedLine, type Look } from './look'

/** A piece of text with one style. */
export interface Run {
  /** The text with collapsed white space. A line feed ends the line. */
  text: string
  /** The run's own look, and those of the inline elements around it. */
  looks: readonly Look[]
}

const scripts = 'Latin Greek Cyrillic Arabic Hebrew Armenian Georgian Common Inherited'.split(' ')
/** Matches texts whose lines end between words. Other scripts need a dictionary, or end lines between all letters. */
const simpleScripts = new RegExp(`^[${scripts.map(name => `\\p{Script=${name}}`).join('')}]*$`, 'u')
/** Allows for rounding errors in the sum of widths. */
const TOLERANCE = 0.02

export function linesHeight(runs: readonly Run[], block: Look, width: number, fonts: SiteFonts): number {
  const text = runs.map(run => run.text).join('')
  if (!fonts.isNear && !simpleScripts.test(text)) throw new NotMeasurable('Its lines break by other rules.')
  const starts = runs.reduce<number[]>((all, run) => [...all, all.at(-1)! + run.text.length], [0])
  /** The width of the hyphen that a line gets which ends at a soft one. */
  const hyphenAt = (at: number): number => {
    const { looks } = runs[starts.findLastIndex(start => start <= at)]!
    return fonts.advances('‐', looks[0]!)?.[0] ?? fonts.advances('-', looks[0]!)?.[0] ?? 0
  }
  return linesOf(text, advancesOf(runs, fonts), width, hyphenAt).reduce((height, [from, to]) => {
    const inLine = runs.filter((_, index) => starts[index]! < Math.max(to, from + 1) && starts[index + 1]! > from)
    return height + toBrowserUnits(heightOfLine(new Set([block, ...inLine.flatMap(({ looks }) => looks)]), fonts))
  }, 0)
}

export const lineWidth = (runs: readonly Run[], fonts: SiteFonts): number =>
  advancesOf(runs, fonts).reduce((sum, advance) => sum + advance, 0)

/** Browsers round to 64ths of a pixel, which adds up over several lines. */
const toBrowserUnits = (pixels: number): number => Math.round(pixels * 64) / 64

/**
 * The widths of all characters. Runs in the same font are measured together, because a link can begin inside a word.
 */
function advancesOf(runs: readonly Run[], fonts: SiteFonts): number[] {
  const joined: { text: string; look: Look }[] = []
  for (const {
    text,
    looks: [look],
  } of runs) {
    const last = joined.at(-1)
    if (last && isSameFont(last.look, look!)) last.text += text
    else joined.push({ text, look: look! })
  }
  return joined.flatMap(({ text, look }) => {
    const advances = fonts.advances(text.replaceAll('\n', ' '), look)
    if (!advances) throw new NotMeasurable(`"${look.family}" is unknown.`)
    return advances.map((advance, at) => {
      if (text[at] === SOFT_HYPHEN) return 0
      const width = advance ?? widthElsewhere(text.codePointAt(at)!, look)
      return width ? width + look.letterSpacing : 0
    })
  })
}
/** Single signs, such as an anchor in a logo, are about as wide as high in all fonts that have them. */
function widthElsewhere(codePoint: number, { family, size }: Look): number {
  const sign = String.fromCodePoint(codePoint)
  if (letter.test(sign)) throw new NotMeasurable(`"${family}" lacks the letter ${sign}.`)
  return size
}
const isSameFont = (one: Look, other: Look): boolean =>
  (['family', 'weight', 'size', 'letterSpacing'] as const).every(name => one[name] === other[name])

const SOFT_HYPHEN = '\u00ad'
const letter = /[\p{L}\p{N}]/u
/** Whether a line can end before the character at this position. */
function canBreakAt(text: string, at: number): boolean {
  const [before, sign] = [text[at - 1]!, text[at]!]
  if (/[ \u2002-\u200b]/.test(before)) return sign !== ' '
  if (!letter.test(sign) && sign !== '—') return false
  if (before === '-' && /\d/.test(sign)) return letter.test(text[at - 2] ?? ' ')
  return /[-?‐–—…\u00ad]/.test(before) || (sign === '—' && before !== '\u00a0')
}

/** The start and end of each line in the text. */
function linesOf(
  text: string,
  advances: readonly number[],
  width: number,
  hyphenAt: (at: number) => number,
): [from: number, to: number][] {
  const fits = (size: number): boolean => size <= width + TOLERANCE
  const lines: [number, number][] = []
  let [start, reached, chance] = [0, 0, 0]
  const endAt = (end: number, next = end): number => {
    lines.push([start, end])
    start = chance = next
    reached = 0
    return next
  }
  for (let at = 0; at < text.length; ) {
    if (text[at] === '\n') {
      at = endAt(at, at + 1)
      continue
    }
    const isChance = at > start && canBreakAt(text, at)
    if (isChance && (text[at - 1] !== SOFT_HYPHEN || fits(reached + hyphenAt(at - 1)))) chance = at
    reached += advances[at]!
    // Spaces at the end of a line can exceed the width. A word that is too long for a line is broken.
    const isTooLong = text[at] !== ' ' && !fits(reached) && at > start
    at = isTooLong ? endAt(chance > start ? chance : at) : at + 1
  }
  if (start < text.length) endAt(text.length)
  return lines
}

/** The height of a line, from the largest extents above and below the baseline. */
function heightOfLine(looks: ReadonlySet<Look>, fonts: SiteFonts): number {
  let [above, below] = [-Infinity, -Infinity]
  for (const look of looks) {
    const extents = fonts.extents(look)
    if (!extents) throw new NotMeasurable(`"${look.family}" is unknown.`)
    const [ascent, descent] = [Math.round(extents.ascent), Math.round(extents.descent)]
    const height = designedLine(look) ?? ascent + descent + Math.round(extents.gap)
    const top = ascent + Math.floor((height - ascent - descent) / 2)
    above = Math.max(above, top + look.raised)
    below = Math.max(below, height - top - look.raised)
  }
  return above + below
}
