// Checks which menu buttons fit into the row, how wide they become, and where their list opens.
import { expect, test } from 'vitest'
import type { RowOptions } from '../helpers/look/menuRow'
import { fitRow, placeList } from './menuFit'

const row: RowOptions = { menuWidth: 300, sameWidth: false, stretch: false, margin: 0, marginForAll: true, extra: 0 }

test.each<[claim: string, natural: number[], options: Partial<RowOptions>, widths: number[]]>([
  ['all buttons fit', [100, 120, 80, 60], {}, [100, 120, 80, 0]],
  ['the last buttons are hidden to make room for "more"', [100, 120, 80, 60], { menuWidth: 250 }, [100, 0, 0, 60]],
  ['only "more" has room', [100, 120, 80, 60], { menuWidth: 100 }, [0, 0, 0, 60]],
  ['the buttons share the remaining width', [100, 120, 60], { menuWidth: 301, stretch: true }, [141, 160, 0]],
  [
    'the buttons share the whole width evenly',
    [90, 100, 80, 60],
    { menuWidth: 301, stretch: true, sameWidth: true },
    [101, 100, 100, 0],
  ],
  ['all buttons are as wide as the widest', [90, 100, 80, 60], { sameWidth: true }, [100, 100, 100, 0]],
  ['margins need room too', [100, 100, 60], { menuWidth: 215, margin: 10 }, [100, 0, 60]],
  [
    'the outer margins can be left out',
    [100, 100, 60],
    { menuWidth: 215, margin: 10, marginForAll: false },
    [100, 100, 0],
  ],
  ['a button without a width hides all behind it', [100, 0, 80, 60], {}, [100, 0, 0, 60]],
])('%s', (_, natural, options, widths) => expect(fitRow(natural, { ...row, ...options }).widths).toEqual(widths))

const list = {
  align: 'center',
  position: 'center',
  button: { left: 100, width: 80 },
  listWidth: 120,
  menu: { left: 10, width: 500 },
  bodyWidth: 600,
  extra: { left: 0, right: 0 },
}
test.each([
  ['centred under its button', {}, { left: '80px', right: 'auto' }],
  ['flush with its button', { align: 'left' }, { left: '100px', right: 'auto' }],
  ['at the edge of the menu', { align: 'right', position: 'right' }, { left: 'auto', right: '0px' }],
  ['never left of the page', { button: { left: 0, width: 80 } }, { left: '0px', right: 'auto' }],
])('the list opens %s', (_, request, place) => expect(placeList({ ...list, ...request })).toEqual(place))
