// Font rulers tell when a web font has arrived, without polling: a sample text changes its size, and that moves the
// scroll position of one of two elements around it.
import { debounce } from 'es-toolkit'
import { Component, createElement, type VNode } from 'preact'
import { getFullFontFamily } from '../../helpers/look/fonts'
import { styleElement, value } from '../../model-runtime'
import { callback, items } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { usedFamilies } from '../../view-model/styles/fonts'

const SAMPLE = '@#$%%^&*~IAO'
const CHECK_DELAY = 32
/** The wrapper is outside the window, and its text is large, so that even similar fonts have different widths. */
const WRAPPER = { position: 'absolute', overflow: 'hidden', fontSize: 1200, left: -2000, visibility: 'hidden' }
const LINE = { position: 'relative', whiteSpace: 'nowrap', fontFamily: 'serif' }
const INNER = { position: 'absolute', width: '100%', height: '100%', overflow: 'hidden' }
const CONTAINER = { overflow: 'hidden', visibility: 'hidden', maxHeight: 0, maxWidth: 0, position: 'absolute' }

const loadedFonts = items('loadedFonts')
const updateFontLoaded = callback((site, family: string) => void site.$call('onFontLoad', family))

export const fontRulersContainer = value($ => {
  const fontsList = $(usedFamilies).filter(family => !$(loadedFonts, family))
  return createElement(FontRulersContainer, {
    key: 'fontRulersContainer',
    fontsList,
    updateFontLoaded: $(updateFontLoaded),
  }) as VNode
})

interface ContainerProps {
  fontsList: string[]
  updateFontLoaded: (family: string) => void
}

export function FontRulersContainer({ fontsList, updateFontLoaded }: ContainerProps): VNode<any> | null {
  if (!fontsList.length) return null
  return createElement(
    'div',
    { class: 'font-ruler-container', style: CONTAINER },
    styleElement(`.font-ruler-content::after {content:"${SAMPLE}"}`, { key: 'fontRulerContentAfter' }),
    fontsList.map(fontFamily =>
      createElement(FontRuler, { key: fontFamily, fontFamily, onLoadCallback: updateFontLoaded }),
    ),
  )
}

interface Size {
  width: number
  height: number
}

class FontRuler extends Component<{ fontFamily: string; onLoadCallback: (family: string) => void }> {
  private wrapper: HTMLElement | null = null
  private inner: HTMLElement | null = null
  private innerContent: HTMLElement | null = null
  private content: HTMLElement | null = null
  private firstSize: Size | undefined
  private hasChanged = false
  private isDone = false
  private frame = 0
  private readonly check = debounce(() => this.checkNow(), CHECK_DELAY)
  private readonly onScroll = (event: Event): void => {
    event.stopPropagation()
    event.preventDefault()
    this.check()
  }

  override componentDidMount(): void {
    for (const sensor of [this.wrapper, this.inner]) sensor?.addEventListener('scroll', this.onScroll, true)
    this.arm()
  }

  override componentWillUnmount(): void {
    this.isDone = true
    this.check.cancel()
    cancelAnimationFrame(this.frame)
    for (const sensor of [this.wrapper, this.inner]) sensor?.removeEventListener('scroll', this.onScroll, true)
  }

  override shouldComponentUpdate(): boolean {
    return false
  }

  render() {
    const at = (name: 'wrapper' | 'inner' | 'innerContent' | 'content') => (element: HTMLElement | null) => {
      this[name] = element
    }
    return createElement(
      'div',
      { ref: at('wrapper'), style: WRAPPER },
      createElement(
        'div',
        { style: LINE },
        createElement('div', { ref: at('inner'), style: INNER }, createElement('div', { ref: at('innerContent') })),
        createElement('span', { ref: at('content'), class: 'font-ruler-content' }),
      ),
    )
  }

  /** Sets both sensors: one scrolls when the text grows, the other when it shrinks. */
  private arm(): void {
    this.frame = 0
    const { wrapper, inner, innerContent, content } = this
    if (!wrapper || !inner || !innerContent || !content) return
    const { offsetWidth: width, offsetHeight: height } = wrapper
    resize(wrapper, width - 1, height - 1)
    scrollToEnd(wrapper)
    resize(innerContent, width + 1, height + 1)
    scrollToEnd(inner)
    const size = sizeOf(content)
    if (!size) return
    if (this.firstSize) this.hasChanged = !isSameSize(size, this.firstSize)
    else this.firstSize = size
    // The family's own fallback fonts are left out: they are there at once, and would count as the loaded font.
    content.style.fontFamily = `${getFullFontFamily(this.props.fontFamily).split(',')[0]}, serif`
  }

  private checkNow(): void {
    if (this.isDone || !this.content) return
    const size = sizeOf(this.content)
    if (this.hasChanged || (size && this.firstSize && !isSameSize(size, this.firstSize))) {
      this.isDone = true
      cancelAnimationFrame(this.frame)
      this.props.onLoadCallback(this.props.fontFamily)
    } else this.frame ||= requestAnimationFrame(() => this.arm())
  }
}

const sizeOf = ({ offsetWidth: width, offsetHeight: height }: HTMLElement): Size | undefined =>
  width && height ? { width, height } : undefined
const isSameSize = (a: Size, b: Size): boolean => a.width === b.width && a.height === b.height

function resize({ style }: HTMLElement, width: number, height: number): void {
  style.width = `${width}px`
  style.height = `${height}px`
}

function scrollToEnd(element: HTMLElement): void {
  element.scrollLeft = element.scrollWidth - element.clientWidth
  element.scrollTop = element.scrollHeight - element.clientHeight
}

export default part({ fontRulersContainer })
