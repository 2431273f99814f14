// Two guarded pages: one has a password, the other is for members.
import { type Part, page } from './document'
import type { ExamplePage } from './master'
import { line, pageLink, photo, pictureStrip, strip, text, words } from './parts'
import { pageSize } from './theme'

export const recipes: ExamplePage = {
  id: 'recipes',
  title: 'Glaze recipes',
  address: 'recipes',
  description: 'For those who came to the course.',
  ...pageSize,
  color: 'paper',
}
export const seconds: ExamplePage = {
  id: 'seconds',
  title: 'Seconds',
  address: 'seconds',
  description: 'Pots with a flaw, for members, at half the price.',
  isForMembers: true,
  ...pageSize,
  color: 'paper',
}
/** Which pages are guarded, and how. */
export const guards = { recipes: { password: 'celadon' }, seconds: 'members' } as const

interface Story {
  over: string
  title: string
  lead: string
  uri: string
  listTitle: string
  list: readonly (readonly [name: string, about: string])[]
  last: string
  /** Further parts of the first strip. */
  more?: Part[]
}
const story = (info: ExamplePage, { over, title, lead, uri, listTitle, list, last, more = [] }: Story) =>
  page(info, [
    strip(
      'paperStrip',
      [0, 660],
      [0, 740],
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
      [740, 1060],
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
      ],
    ),
    pictureStrip('kiln.jpg', 'The kiln, still warm', [1420, 800], [1800, 900]),
    strip(
      'paperStrip',
      [2220, 780],
      [2700, 880],
      [text(words('headingXL', last, { align: 'center' }), [140, 300, 700, 120], [20, 300, 280, 160])],
    ),
  ])

export const recipesPage = story(recipes, {
  over: 'FOR THOSE WHO CAME TO THE COURSE',
  title: 'What is in the buckets',
  uri: 'bowls.jpg',
  lead: 'Weigh everything twice. Sieve it twice, too. Then let it stand for a night before the first pot goes in.',
  listTitle: 'Six glazes for 1,260 degrees',
  list: [
    ['Harbour', 'Feldspar 40, silica 25, chalk 20, clay 15, and a spoon of cobalt for each bucket.'],
    ['Dry grass', 'Wood ash 50, feldspar 30, clay 20. Every tree gives another green.'],
    ['Toast', 'Red clay 60, feldspar 40. Thick where it should run, thin where it should not.'],
    ['Milk', 'Feldspar 45, silica 20, chalk 15, clay 10, and tin 10 to make it white.'],
    ['Slate', 'Harbour with manganese in place of half the cobalt.'],
    ['Celadon', 'Feldspar 42, silica 28, chalk 18, clay 11, iron 1. You know where you read that word.'],
  ],
  last: 'Write down what you did. You will not remember.',
  more: [
    {
      style: 'table',
      id: 'parts-of-100',
      box: [0, 456, 440, 128],
      mobile: undefined,
      data: {
        type: 'Table',
        columns: ['Of a hundred', 'Feldspar', 'Silica', 'Chalk', 'Clay'],
        items: [
          ['Harbour', '40', '25', '20', '15'],
          ['Milk', '45', '20', '15', '10'],
          ['Celadon', '42', '28', '18', '11'],
        ],
      },
    },
  ],
})

export const secondsPage = story(seconds, {
  over: 'FOR MEMBERS',
  title: 'Good pots with a small flaw',
  uri: 'cups.jpg',
  lead: 'A drip of glaze, a foot that leans. They hold soup as well as the others, and cost half.',
  listTitle: 'On the shelf this week',
  list: [
    ['Eleven cups', 'Slate. The handles are a little proud of themselves. € 11 each.'],
    ['Two salad bowls', 'Dry grass, with a thumb print that stayed. € 32 each.'],
    ['Jug', 'Milk. It pours to the left. € 24.'],
    ['Nine plates', 'Harbour. No two are round in the same way. € 14 each.'],
    ['Tall vase', 'Toast. It stands best against a wall. € 38.'],
    ['Salt dish', 'Celadon. Nobody has found the flaw yet. € 6.'],
  ],
  last: 'They wait for you until Sunday.',
  more: [
    {
      style: 'loginBar',
      id: 'login-bar',
      box: [580, 40, 400, 40],
      mobile: [20, 20, 280, 40],
      data: {
        type: 'LoginSocialBar',
        language: 'en',
        showLoggedInText: true,
        loggedInText: 'Hello',
        loggedInMember: 'picture',
        menuItemsRef: {
          type: 'CustomMenuDataRef',
          menuRef: {
            type: 'CustomMenu',
            name: 'My pages',
            items: [
              ['Seconds', 'seconds'],
              ['Glaze recipes', 'recipes'],
            ].map(([label, pageId]) => ({
              type: 'BasicMenuItem',
              label,
              isVisible: true,
              isVisibleMobile: true,
              link: pageLink(pageId!),
              items: [],
            })),
          },
        },
      },
    },
  ],
})
