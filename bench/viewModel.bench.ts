// Measures the view model's first pass. Its time may grow only as much as the number of components.
import { documentsOf } from './documents'
import { type Row, race, ratio } from './measure'
import { startSite } from './site'

export function measure(): Row[] {
  const pages = (number: number, count: number) => () => {
    const documents = Array.from({ length: number }, () => documentsOf(count))
    return () => documents.forEach(page => void startSite(page).render)
  }
  const small = race(9, { ten: pages(10, 100), one: pages(1, 1000) })
  const large = race(5, { ten: pages(10, 1000), one: pages(1, 10_000) })
  return [
    { what: 'view model, first pass of 1000 components', value: small.one, unit: 'ms' },
    ratio('view model, 1000 components against 10 times 100', small.one, small.ten, 1),
    ratio('view model, 10000 components against 10 times 1000', large.one, large.ten, 1),
  ]
}
