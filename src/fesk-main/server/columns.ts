// Keeps the room of columns that haven't arrived yet. On a slow line the browser shows a strip as soon as its first
// column is there, and would give that one the whole width until the next.
import { cssName } from '../../helpers/look/css'

const pixels = (length: string): number => Number.parseFloat(length) || 0
const sum = (numbers: readonly number[]): number => numbers.reduce((all, number) => all + number, 0)

/** `:last-child` wouldn't do: it applies only once all children have arrived. */
export const columnStyles = (page: HTMLElement): string =>
  [...page.querySelectorAll('section[data-responsive]>div:last-child')]
    .flatMap(({ children }) => {
      const columns = ([...children] as HTMLElement[]).map(({ id, style }) => ({
        id,
        share: pixels(style.flex),
        space: pixels(style.marginLeft),
      }))
      const shares = sum(columns.map(({ share }) => share))
      if (!shares) return []
      const spaces = sum(columns.map(({ space }) => space))
      return columns.slice(0, -1).map(({ id }, index) => {
        const missing = columns.slice(index + 1)
        const share = sum(missing.map(({ share }) => share)) / shares
        const space = sum(missing.map(({ space }) => space))
        return `#${cssName(id)}:not(:has(+*)){margin-right:calc((100% - ${spaces}px)*${share} + ${space}px)}`
      })
    })
    .join('')
