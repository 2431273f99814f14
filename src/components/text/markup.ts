// Turns a stored text into markup for the page: filtered, with links, and adapted to the device.
import type { RenderedLink } from '../../helpers/addresses/links'
import { safeAddress } from '../../helpers/addresses/safeAddress'
import { type FilterStep, filterHtml, type TagChange } from '../../helpers/markup/html'
import { generateAnchorsInHtml, getIncludedPatterns } from '../../helpers/markup/impliedLinks'
import { own } from '../../helpers/records'

export interface MobileLook {
  /** The theme, which the classes in the text refer to. */
  colors?: readonly string[] | undefined
  fonts?: readonly string[] | undefined
  /** A colour that replaces all others. */
  overrideColor?: string | undefined
  /** A factor for the lightness of all colours. */
  brightness?: number | string | undefined
  scale?: number | undefined
}

/** Adapts texts to phones. Only phones load the code for it. */
export const phoneTexts: { changeFor?: (look: MobileLook) => TagChange } = {}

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
  const shown = text && filterHtml(text, { allowIframes }, steps, mobileLook && phoneTexts.changeFor?.(mobileLook))
  return addsImpliedLinks ? generateAnchorsInHtml(shown, getIncludedPatterns(Boolean(mobileLook))) : shown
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

/** Makes a text vertical or horizontal, if it isn't already. */
export function turnText(content: DocumentFragment, isVertical: boolean): void {
  const first = content.firstElementChild as HTMLElement | null
  if (Boolean(first?.style.textOrientation) === isVertical) return
  if (!isVertical) return first!.replaceWith(...first!.childNodes)
  const wrapper = content.ownerDocument.createElement('div')
  wrapper.dataset['verticalText'] = 'true'
  Object.assign(wrapper.style, { writingMode: 'vertical-rl', textOrientation: 'mixed', width: '100%', height: '100%' })
  wrapper.append(...content.childNodes)
  content.append(wrapper)
}
