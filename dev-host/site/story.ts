// A page that tells one thing: a picture with a lead, a list, and a last word.
import { type Part, page } from './document'
import type { ExamplePage } from './master'
import { line, photo, pictureStrip, strip, text, words } from './parts'

interface Story {
  over: string
  title: string
  lead: string
  uri: string
  listTitle: string
  list: readonly (readonly [name: string, about: string])[]
  /** Further parts of the first strip. */
  more?: Part[]
  /** Below the list. */
  afterList?: Part[]
  last: string
  /** More room for the first part on phones, in pixels. The picture gives it. */
  room?: number
}
export const story = (
  info: ExamplePage,
  { over, title, lead, uri, listTitle, list, afterList = [], last, room = 0, more = [] }: Story,
) =>
  page(info, [
    strip(
      'paperStrip',
      [0, 660],
      [0, 740 + room],
      [
        text(words('headingS', over, { color: 'clay' }), [0, 130, 400, 22], [20, 76, 280, 22]),
        text(words('page', title), [0, 162, 440, 130], [20, 106, 280, 82]),
        text(words('bodyL', lead), [0, 312, 400, 130], [20, 208, 280, 190]),
        photo(uri, title, [500, 116, 480, 440], [20, 420, 280, 260]),
        ...more,
      ],
    ),
    strip(
      'linenStrip',
      [660, 760],
      [740 + room, 1060],
      [
        text(words('headingXL', listTitle), [0, 90, 800, 56], [20, 56, 280, 80]),
        ...list.flatMap(([name, about], row): Part[] => [
          line([0, 190 + row * 84, 980, 5], [20, 160 + row * 140, 280, 5]),
          text(words('headingM', name), [0, 214 + row * 84, 400, 34], [20, 176 + row * 140, 280, 32]),
          text(
            words('bodyM', about, { color: 'stone' }),
            [440, 218 + row * 84, 540, 54],
            [20, 212 + row * 140, 280, 80],
          ),
        ]),
        ...afterList,
      ],
    ),
    pictureStrip('kiln.jpg', 'The kiln, still warm', [1420, 800], [1800 + room, 900 - room]),
    strip(
      'paperStrip',
      [2220, 780],
      [2700, 880],
      [text(words('headingXL', last, { align: 'center' }), [140, 300, 700, 120], [20, 300, 280, 160])],
    ),
  ])
