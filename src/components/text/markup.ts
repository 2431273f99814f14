// Turns a stored text into markup for the page: filtered, with links, and adapted to the device.
import type { RenderedLink } from '../../helpers/addresses/links'
import { safeAddress } from '../../helpers/addresses/safeAddress'
import { type FilterStep, filterHtml, type TagChange } from '../../helpers/markup/html'
import { generateAnchorsInHtml, getIncludedPatterns } from '../../helpers/markup/impliedLinks'
import { own } from '../../helpers/records'
import { type MobileLook, mobileAdjustment, turnText } from './adjustments'

interface TextSource {
  text?: string | undefined
  /** The links, by the names that the text uses for them. */
  links?: Readonly<Record<string, RenderedLink>> | null | undefined
  allowIframes?: boolean
  isVertical?: boolean
  /** Only set on phones. */
  mobileLook?: MobileLook | undefined
  /** Whether mail addresses in the text become links, and on phones also phone numbers. */
  addsImpliedLinks?: boolean
}

export function markupOf(source: TextSource): string {
  const { links, allowIframes = false, isVertical = false, mobileLook, addsImpliedLinks } = source
  // Site code can set any value here, such as a number.
  const text = String(source.text ?? '')
  const steps: FilterStep[] = []
  if (links && text.includes('dataquery=')) steps.push(content => addLinks(content, links))
  if (isVertical || text.includes('text-orientation')) steps.push(content => turnText(content, isVertical))
  const shown = text && filterHtml(text, { allowIframes }, steps, mobileLook && changeFor(mobileLook))
  return addsImpliedLinks ? generateAnchorsInHtml(shown, getIncludedPatterns(Boolean(mobileLook))) : shown
}

/** The changes for the looks of the current theme. A page has few looks, and thousands of tags. */
const changes = new Map<string, TagChange>()
let theme: Pick<MobileLook, 'colors' | 'fonts'> = {}
function changeFor(look: MobileLook): TagChange {
  const { colors, fonts, ...own } = look
  if (theme.colors !== colors || theme.fonts !== fonts) changes.clear()
  theme = { colors, fonts }
  const name = JSON.stringify(own)
  const change = changes.get(name) ?? { apply: mobileAdjustment(look), known: new Map() }
  changes.set(name, change)
  return change
}

/** Fills in the links of a text, which only names them: `<a dataquery="#visit">`. Unknown names become plain text. */
function addLinks(content: DocumentFragment, links: Readonly<Record<string, RenderedLink>>): void {
  for (const anchor of content.querySelectorAll('a[dataquery]')) {
    const link = own(links, anchor.getAttribute('dataquery')) ?? {}
    anchor.removeAttribute('dataquery')
    for (const [name, value] of Object.entries(link)) {
      if (value !== undefined && value !== null && isHarmless(name, value)) anchor.setAttribute(name, String(value))
    }
  }
}

const isHarmless = (name: string, value: unknown): boolean =>
  name === 'href' ? safeAddress(String(value)) !== undefined : /^(?:target|rel|data-[\w-]+)$/.test(name)
