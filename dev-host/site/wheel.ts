// The page on which visitors choose a seat at the potter's wheel. An application does that.
import type { Box } from './document'
import type { ExamplePage } from './master'
import { story } from './story'
import { pageSize } from './theme'

/**
 * The key `wheel` is what other code goes by: the tests pick this page from the site with it, and
 * a script in the folder "code" belongs to this page if it is called wheel.js. `color` stands
 * after the spread, so it wins over a field of that name in `pageSize`.
 */
export const wheel: ExamplePage = {
  id: 'wheel',
  title: 'A seat at the wheel',
  address: 'wheel',
  description: 'Choose an evening and your wheel.',
  ...pageSize,
  color: 'paper',
}

/** A widget of the application with the seats. */
const seatsWidget = (widgetId: string, box: Box, mobile: Box) => ({
  id: `seats-${widgetId}`,
  style: 'application' as const,
  box,
  mobile,
  data: { type: 'TPAWidget', applicationId: '10', widgetId, referenceId: `seats-${widgetId}-1` },
})

/**
 * Boxes are x, y, width and height, first for the desktop, then for mobile. On mobile the days end
 * at 710 + 196 = 906, so the seats can begin at 918. A taller widget has to push down what
 * follows.
 */
export const wheelPage = story(wheel, {
  over: 'EVENINGS AT THE WORKSHOP',
  title: 'A seat at the wheel',
  lead: 'There are eight of them, and each has its ways. The third one pulls to the left.',
  uri: 'wheel.jpg',
  more: [
    seatsWidget('days', [0, 430, 440, 138], [20, 710, 280, 196]),
    seatsWidget('seat', [500, 576, 480, 62], [20, 918, 280, 62]),
  ],
  listTitle: 'What an evening is like',
  list: [
    ['18:00', 'You get an apron, a pound of clay, and a warning about your rings.'],
    ['18:20', 'Nobody finds the middle. That is normal.'],
    ['19:30', 'Soup, bread, and a look at what the others call a bowl.'],
    ['20:30', 'The best two pieces go on the shelf to dry. The rest goes back into the bucket.'],
  ],
  afterList: [seatsWidget('wheels', [0, 568, 980, 60], [20, 760, 280, 130])],
  last: 'Short nails help. So does patience.',
  room: 260,
})
