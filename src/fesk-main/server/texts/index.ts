// Computes the height that a text will have in the browser, and a blog's post with its pictures. Translations can be
// longer than the designed text, and would push everything below them when the viewer starts. If a text has styles that
// aren't supported here, its designed height stays.
import type { TextHeight } from '../../../layout/layouter'
import { heightOfBoxes, heightOfPicture, isBox } from './boxes'
import { NotMeasurable, type SiteFonts } from './fonts'
import { linesHeight, lineWidth, type Run } from './lines'
import { designedLine, edgesOf, type Look, lookOf, pageLook } from './look'
import { nearly } from './near'
import { type Declarations, pathOf, sheetsOf } from './sheets'

export { pageLookIn } from './look'
export type { SiteFonts }

const blocks = 'p h1 h2 h3 h4 h5 h6 ul ol li div article button blockquote center hr'.split(' ')
const inlines = 'span a b strong i em u s strike font time plain-text sup sub small big'.split(' ')
/** Only their approximate height is known. */
const nearBlocks = 'pre table thead tbody tfoot tr td th dl dt dd figure figcaption section'.split(' ')
const fields = ['label', 'input', 'textarea']
const bold = /^(?:b|strong|h[1-6])$/

export function textHeightsFor(
  document: Document,
  fonts: SiteFonts,
  look = pageLook,
  read = sheetsOf(document),
): TextHeight {
  const declared = declarationsBy(read)
  return (element, width) => {
    const flow = new Flow()
    const around = { look, path: '', width, flow, declared, fonts }
    try {
      // A field's height is that of its label and its input, whatever was designed.
      if (fields.includes(element.localName)) return heightOf(element, around)
      addBlock(element, around)
      return flow.end()
    } catch (error) {
      if (error instanceof NotMeasurable) return undefined
      throw error
    }
  }
}

export type LabelSize = (label: Element, room: number) => { width: number; height: number } | undefined

/** The sizes of labels, which have no line breaks where they have room. Those of texts with several lines are unknown. */
export const labelSizesFor =
  (fonts: SiteFonts, first: Look, declared: (element: Element) => Declarations): LabelSize =>
  (label, whole) => {
    const { 'white-space': breaks, 'max-width': room, ...own } = withoutPlace(declared(label))
    if (breaks !== 'nowrap' && !room) return undefined
    try {
      const look = lookOf(own, first, false)
      const runs: Run[] = []
      addText(label.textContent ?? '', [look], runs)
      const { sides, paddingTop, paddingBottom } = edgesOf(own, look, 0)
      // Most labels have one line, so it doesn't matter by which rules their script would break it.
      const inAnyScript: SiteFonts = {
        isNear: true,
        advances: (text, font) => fonts.advances(text, font),
        extents: font => fonts.extents(font),
      }
      return {
        width: Math.min(whole, lineWidth(runs, fonts) + sides),
        height: paddingTop + linesHeight(runs, look, whole - sides, inAnyScript) + paddingBottom,
      }
    } catch (error) {
      if (error instanceof NotMeasurable) return undefined
      throw error
    }
  }

export interface Surroundings {
  look: Look
  /** Identifies the text's ancestors, for rules that depend on them. */
  path: string
  width: number
  flow: Flow
  declared(element: Element, path?: string): Declarations
  fonts: SiteFonts
}

/**
 * Keeps the styles by path, because most texts of a page have the same format. The path doesn't say what is around the
 * text itself, such as one form or another, so its own styles have none.
 */
function declarationsBy(read: (element: Element) => Declarations): Surroundings['declared'] {
  const known = new Map<string, Declarations>()
  return (element, path) => {
    if (!path) return read(element)
    const found = known.get(path) ?? read(element)
    known.set(path, found)
    return found
  }
}
/** Adds up the heights of blocks. Margins that touch each other are collapsed. */
class Flow {
  private height = 0
  private margins: number[] = []

  addMargin(margin: number): void {
    this.margins.push(margin)
  }
  add(height: number): void {
    if (!height) return
    this.height += height + this.margin()
    this.margins = []
  }
  end(): number {
    return this.height + this.margin()
  }
  private margin(): number {
    return Math.max(0, ...this.margins) + Math.min(0, ...this.margins)
  }
}

/**
 * The height of a block that stands apart from others, so that their margins don't meet. Only posts and lists have such
 * blocks. Their designed height says nothing about them, so one that is nearly right is better.
 */
function heightOf(element: Element, around: Surroundings): number {
  const flow = new Flow()
  try {
    addBlock(element, { ...around, flow })
    return flow.end()
  } catch (error) {
    if (!(error instanceof NotMeasurable) || around.fonts.isNear) throw error
    return heightOf(element, nearly(around))
  }
}

function addBlock(element: Element, around: Surroundings): void {
  const { declared, fonts } = around
  const path = pathOf(element, around.path)
  const isRoot = !around.path
  // The text's own position and size are left out: the layout sets them.
  const own = isRoot ? withoutPlace(declared(element)) : declared(element, path)
  if (own['display'] === 'none' || own['position'] === 'absolute') return
  if (element.localName === 'img') {
    if (!fonts.isNear && isAmongWords(element)) throw new NotMeasurable('A picture among words')
    return around.flow.add(heightOfPicture(element, own, around.width))
  }
  const look = lookOf(own, around.look, bold.test(element.localName))
  const edges = edgesOf(own, look, around.width)
  if (edges.indent) throw new NotMeasurable('Its first line is indented.')
  const mostLines = Number(own['max-lines'])
  const flow = mostLines ? new Flow() : around.flow
  const inside = { ...around, flow, look, path, width: around.width - edges.sides }
  let runs: Run[] = []
  const endLines = (): void => {
    if (runs.some(({ text }) => /[^ ]/.test(text))) {
      flow.add(linesHeight(runs, look, inside.width, fonts))
    }
    runs = []
  }
  flow.addMargin(edges.marginTop)
  flow.add(edges.paddingTop)
  const boxes = heightOfBoxes(element, own, inside, heightOf)
  if (boxes !== undefined) flow.add(boxes)
  for (const node of boxes === undefined ? element.childNodes : []) {
    if (isBlock(node as Element, inside)) {
      endLines()
      addBlock(node as Element, inside)
    } else addInline(node, inside, [look], runs)
  }
  endLines()
  flow.add(edges.paddingBottom)
  flow.addMargin(edges.marginBottom)
  if (mostLines) around.flow.add(Math.min(flow.end(), mostLines * (designedLine(look) ?? Infinity)))
}

const isAmongWords = ({ previousSibling, nextSibling }: Element): boolean =>
  [previousSibling, nextSibling].some(node => node?.nodeValue?.trim())

const isBlock = (node: Element, around: Surroundings): boolean =>
  blocks.includes(node.localName) || (around.fonts.isNear && nearBlocks.includes(node.localName)) || isBox(node, around)

const place = /^(?:display|position|float|margin-.*|(?:min-)?width|(?:min-|max-)?height)$/
const withoutPlace = (own: Declarations): Declarations =>
  Object.fromEntries(Object.entries(own).filter(([name]) => !place.test(name)))

function addInline(node: Node, around: Surroundings, looks: readonly Look[], runs: Run[]): void {
  if (node.nodeType === 3) return addText(node.nodeValue ?? '', looks, runs)
  if (node.nodeType !== 1) return
  const element = node as Element
  if (element.localName === 'br') return void runs.push({ text: '\n', looks })
  const { isNear } = around.fonts
  if (!isNear && !inlines.includes(element.localName)) throw new NotMeasurable(`An element "${element.localName}"`)
  const path = pathOf(element, around.path)
  const own = around.declared(element, path)
  if (own['position'] === 'absolute') return
  const look = lookOf(own, around.look, bold.test(element.localName))
  if (!isNear && edgesOf(own, look, around.width).sides) throw new NotMeasurable('Words with room around them')
  for (const child of element.childNodes) addInline(child, { ...around, look, path }, [look, ...looks], runs)
}

/** Adds a text. Several spaces count as one, even across elements, and spaces at the start of a line are removed. */
function addText(written: string, looks: readonly Look[], runs: Run[]): void {
  const before = runs.findLast(({ text }) => text)?.text.at(-1) ?? '\n'
  const collapsed = written.replace(/[ \t\r\n\f]+/g, ' ')
  const text = /[ \n]/.test(before) ? collapsed.replace(/^ /, '') : collapsed
  runs.push({ text: looks[0]!.isUppercase ? text.toUpperCase() : text, looks })
}
