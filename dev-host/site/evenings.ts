// A popup of the workshop page: the dates of the next courses.
import { dates } from './dates'
import { type Part, page } from './document'
import type { ExamplePage } from './master'
import { button, closeButton, line, pageLink, photo, popupBox, text, words } from './parts'

/**
 * With `isPopup`, `page` adds to both layouts the property that lets a click on the overlay close
 * it.
 */
export const evenings: ExamplePage = {
  id: 'evenings',
  title: 'The next evenings at the wheel',
  address: 'evenings',
  description: 'Dates and free places.',
  height: 480,
  mobileHeight: 616,
  color: 'night',
  opacity: 0.72,
  isPopup: true,
}

/**
 * One date as a line and three texts. On desktops they share a row; on phones the description
 * moves below the day and the places.
 */
const row = ([day, what, free]: (typeof dates)[number], index: number): Part[] => {
  // Rows are 52 apart on desktops and 78 on phones, so the fourth starts at 314 and 350. A fifth
  // would start at 366 and 428, and its texts would run into the buttons at 392 and 456.
  const [y, mobileY] = [158 + index * 52, 116 + index * 78]
  return [
    line([376, y, 444, 5], [24, mobileY, 232, 5]),
    text(words('bodyM', day), [376, y + 14, 110, 27], [24, mobileY + 12, 140, 27]),
    text(words('bodyM', what, { color: 'stone' }), [496, y + 14, 220, 27], [24, mobileY + 36, 232, 27]),
    text(words('bodyM', `${free} places`, { align: 'right' }), [720, y + 14, 100, 27], [166, mobileY + 12, 90, 27]),
  ]
}

/**
 * The positions inside count from the popup box's corner. `flatMap` hands each date's index to
 * `row` and puts the parts of all rows into one list.
 */
export const eveningsPage = page(evenings, [
  popupBox(
    [860, 480],
    [280, 624],
    [
      { ...photo('wheel.jpg', 'A wet bowl on the potter’s wheel', [0, 0, 336, 480]), style: 'photo' },
      text(words('headingS', 'EIGHT WHEELS, ONE TEACHER', { color: 'clay' }), [376, 46, 320, 22], [24, 28, 232, 22]),
      text(words('headingXL', 'The next evenings'), [376, 74, 444, 56], [24, 54, 232, 44]),
      ...dates.flatMap(row),
      button('Choose a seat', pageLink('wheel'), [376, 392, 150, 48], [24, 456, 232, 48]),
      button('Ask for a place', pageLink('ask'), [538, 392, 170, 48], [24, 512, 232, 48], 'lightButton'),
      closeButton('Close', [752, 20, 88, 40], [24, 568, 232, 40]),
    ],
  ),
])
