// The example site: a small pottery of our own invention.
import type { PageDocument } from '../../src/page/records'
import type { Site } from '../siteFolder'
import { ask, askPage } from './ask'
import { courseList, courses, coursesPage } from './courses'
import { type Part, page } from './document'
import { evenings, eveningsPage } from './evenings'
import { films, filmsPage } from './films'
import { ana, anaPage, guards, memberPages, recipes, recipesPage, seconds, secondsPage } from './friends'
import { glazes, glazesPage } from './glazes'
import { home, homePage } from './home'
import { journal, journalLists, journalPage, post, postPage } from './journal'
import { learn, learnPage } from './learn'
import { type FrameParts, frameParts, masterPage } from './master'
import { button, pageLink } from './parts'
import { inPortuguese } from './portuguese'
import { pots, potsPage } from './pots'
import { firings, firingsPage, order, orderPage, place, placePage } from './scripted'
import { shelf, shelfPage } from './shelf'
import { stranger, strangerPage } from './stranger'
import { wheel, wheelPage } from './wheel'
import { workshop, workshopPage } from './workshop'

const folder = import.meta.dirname

const allPages = [
  home,
  pots,
  workshop,
  glazes,
  shelf,
  films,
  evenings,
  wheel,
  learn,
  stranger,
  ask,
  recipes,
  seconds,
  courses,
  journal,
  post,
  ana,
  order,
  firings,
  place,
]

/** The chat is there for those who have come by "/with-chat". Tests of other things go without it. */
export const exampleSite = ({ hasChat = false } = {}): Site => ({
  pages: inPortuguese({
    masterPage: masterPage('Salvenna Pottery', allPages, frameParts(hasChat)),
    home: homePage,
    pots: potsPage,
    workshop: workshopPage,
    glazes: glazesPage,
    shelf: shelfPage,
    films: filmsPage,
    evenings: eveningsPage,
    wheel: wheelPage,
    learn: learnPage,
    stranger: strangerPage,
    ask: askPage,
    recipes: recipesPage,
    seconds: secondsPage,
    courses: coursesPage,
    journal: journalPage,
    post: postPage,
    ana: anaPage,
    order: orderPage,
    firings: firingsPage,
    place: placePage,
  }),
  guards,
  lists: { ...journalLists, designed: courseList },
  folder,
  tags: { metaTags: [{ name: 'author', content: 'Salvenna Pottery' }], ogImageUrl: 'bay.jpg' },
  records: {
    // Its owner has connected all services that can be connected.
    googleAnalytics: 'UA-10000001-1',
    googleTagManager: 'GTM-EXAMPLE',
    googleRemarketing: '1000000001',
    facebookRemarketing: '100000000000001',
    yandexMetrika: '10000001',
    publicModel: {
      // A search engine reads this tag to verify the site's owner.
      htmlEmbeds: [
        {
          id: 'ownership',
          position: 'head',
          embedType: 'verificationCode',
          loadOnce: true,
          content: { html: '<meta name="site-ownership" content="salvenna-7d1f">' },
        },
      ],
    },
    rendererModel: {
      routers: { configMap: { members: { pages: memberPages } } },
      sitePropertiesInfo: {
        multilingualInfo: {
          originalLanguage: { languageCode: 'en', locale: 'en-gb' },
          translationLanguages: [
            { languageCode: 'pt', locale: 'pt-pt', resolutionMethod: 'QueryParam', status: 'Active' },
          ],
        },
      },
    },
  },
})

/** Buttons that lead to these pages, side by side in a header. */
export const linksTo = (...ids: string[]): Part[] =>
  allPages
    .filter(({ id }) => ids.includes(id))
    .map(({ id, title }, at) => button(title, pageLink(id), [at * 140, 20, 120, 40], [at * 100, 20, 90, 40]))

interface Frame extends Partial<FrameParts> {
  title?: string
}

/**
 * For tests: a site with the components of its home page, or with those of several of the example's pages, by their names.
 * Around them is nothing but what the frame has.
 */
export function siteOf(given: Part[] | Record<string, Part[] | PageDocument>, frame: Frame = {}): Site {
  const { title = 'Test', ...parts } = frame
  const contents = Array.isArray(given) ? { home: given } : given
  const pages = allPages.filter(({ id }) => id in contents)
  const documents = pages.map(info => {
    const content = contents[info.id]!
    return [info.id, Array.isArray(content) ? page(info, content) : content]
  })
  const masterDocument = masterPage(title, pages, { header: [], footer: [], offer: [], ...parts })
  return { pages: { masterPage: masterDocument, ...Object.fromEntries(documents) }, folder }
}
