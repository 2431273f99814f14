// Pages for friends: one has a password, one is for members, and one shows a member.
import type { ExamplePage } from './master'
import { pageLink } from './parts'
import { story } from './story'
import { pageSize } from './theme'

/**
 * Nothing in this record says that the page has a password: that comes from guards below, by the
 * same key, recipes. The id has to stay as it is for the footer's link and the login bar's menu,
 * which both name it as text.
 */
export const recipes: ExamplePage = {
  id: 'recipes',
  title: 'Glaze recipes',
  address: 'recipes',
  description: 'For those who came to the course.',
  ...pageSize,
  color: 'paper',
}
/**
 * The rule for members stands in two places. isForMembers becomes requireLogin in the page's
 * record, through pageItem in master.ts, and guards has the entry "members" for the same page.
 * Change both together, or the two will disagree.
 */
export const seconds: ExamplePage = {
  id: 'seconds',
  title: 'Seconds',
  address: 'seconds',
  description: 'Pots with a flaw, for members, at half the price.',
  isForMembers: true,
  ...pageSize,
  color: 'paper',
}
/** The page of a member, at "/members/ana". Only the router opens it. */
export const ana: ExamplePage = {
  id: 'ana',
  title: 'Ana',
  address: 'ana',
  description: 'She came for one evening.',
  ...pageSize,
  color: 'paper',
}
/** The pages that the router of the members' pages shows, by the last part of the address. */
export const memberPages = { ana: ana.id }
/** Which pages are guarded, and how. */
export const guards = { recipes: { password: 'celadon' }, seconds: 'members' } as const

/**
 * The table repeats figures from the list above it, so a changed recipe has to be changed twice.
 * Its rows need not add up to 100, because it has no column for the small additions: Milk gives 45
 * + 20 + 15 + 10 = 90, and the missing 10 is the tin in the list. The table has no mobile box. The
 * remark at Celadon alludes to the password in guards, and would lose its point if that changed.
 */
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

/**
 * Here the login bar carries its whole menu inside its data, while the site's menu in master.ts is
 * stored once and named by a reference. The pairs of label and page id are plain arrays of
 * strings, so the compiler can't know that the second one exists, hence the mark after pageId. The
 * bar ends at 580 + 400 = 980, the right edge of the page.
 */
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

/**
 * Without "more", the page consists of what story makes of these texts. The router finds it
 * through memberPages, where the key is the last part of the address and the value is the page's
 * id.
 */
export const anaPage = story(ana, {
  over: 'FRIENDS OF THE POTTERY',
  title: 'Ana came for one evening',
  uri: 'wheel.jpg',
  lead: 'That was four years ago. She has a key to the side door now, and opinions about handles.',
  listTitle: 'Her shelf, from the left',
  list: [
    ['A first bowl', 'Heavy as a brick. It holds the keys.'],
    ['Three cups', 'Harbour inside, bare clay outside. The third one got the handle right.'],
    ['A plate', 'For the cat. The cat has not been asked.'],
    ['Salt pig', 'Toast, with a thumb print on the left ear.'],
    ['A vase', 'It leans towards the window, like everybody here.'],
    ['A lid', 'Its pot is still in the kiln.'],
  ],
  last: 'Ask her about the lid.',
})
