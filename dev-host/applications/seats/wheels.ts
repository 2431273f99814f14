// The widget of the application with the seats that is drawn in the page, not in a frame: the wheels of the next
// evening, and which of them are free. It is written as widgets of other makers are: as a module that names its library.
import type { createElement } from 'preact'
import { dates } from '../../site/dates'
import { isFree, WHEELS } from './wheelsOfEvening'

declare function define(
  names: readonly string[],
  make: (
    components: { createElement: typeof createElement },
    utilities: { times<T>(count: number, make: (index: number) => T): T[] },
  ) => object,
): void

interface Host {
  host: {
    Effect: Parameters<typeof createElement>[0]
    style: {
      siteColors: readonly { name: string; value: string }[]
      siteTextPresets: Readonly<Record<string, { size: string; fontFamily: string }>>
    }
  }
}

const texts = {
  en: (day: string, free: number) => `Next evening: ${day}. ${free} of ${WHEELS} wheels are free.`,
  pt: (day: string, free: number) => `Próximo serão: ${day}. ${free} das ${WHEELS} rodas estão livres.`,
}
const [[day, , free]] = dates as [(typeof dates)[number]]

define(['react', 'lodash'], ({ createElement: h }, { times }) => {
  const wheel = (number: number, color: string) =>
    h('span', {
      key: number,
      style: {
        width: 26,
        height: 26,
        boxSizing: 'border-box',
        borderRadius: '50%',
        border: `2px solid ${color}`,
        background: isFree(number, free) ? 'none' : color,
      },
    })
  const Wheels = ({ host: { Effect, style } }: Host) => {
    const say = texts[document.documentElement.lang === 'pt' ? 'pt' : 'en']
    const color = style.siteColors.find(({ name }) => name === 'color_18')?.value ?? 'currentColor'
    const { size, fontFamily } = style.siteTextPresets['Body-M'] ?? { size: '16px', fontFamily: 'inherit' }
    const row = times(WHEELS, index => wheel(index + 1, color))
    return h(
      Effect as 'div',
      { in: 'Fade', params: { duration: 800 } } as {},
      h(
        'div',
        { style: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: '14px 24px' } },
        h('div', { 'aria-hidden': true, style: { display: 'flex', gap: 8 } }, row),
        h('p', { style: { margin: 0, fontSize: size, fontFamily: fontFamily.replaceAll('+', ' ') } }, say(day, free)),
      ),
    )
  }
  return { default: { component: Wheels } }
})
