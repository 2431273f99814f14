// The example site: a small pottery of our own invention.
import type { Site } from '../siteFolder'
import { ask, askPage } from './ask'
import { type Part, page } from './document'
import { evenings, eveningsPage } from './evenings'
import { films, filmsPage } from './films'
import { ana, anaPage, guards, memberPages, recipes, recipesPage, seconds, secondsPage } from './friends'
import { glazes, glazesPage } from './glazes'
import { home, homePage } from './home'
import { masterPage } from './master'
import { inPortuguese } from './portuguese'
import { pots, potsPage } from './pots'
import { firings, firingsPage, order, orderPage, place, placePage } from './scripted'
import { shelf, shelfPage } from './shelf'
import { workshop, workshopPage } from './workshop'

const folder = import.meta.dirname

export const exampleSite = (): Site => ({
  pages: inPortuguese({
    masterPage: masterPage('Salvenna Pottery', [
      home,
      pots,
      workshop,
      glazes,
      shelf,
      films,
      evenings,
      ask,
      recipes,
      seconds,
      ana,
      order,
      firings,
      place,
    ]),
    home: homePage,
    pots: potsPage,
    workshop: workshopPage,
    glazes: glazesPage,
    shelf: shelfPage,
    films: filmsPage,
    evenings: eveningsPage,
    ask: askPage,
    recipes: recipesPage,
    seconds: secondsPage,
    ana: anaPage,
    order: orderPage,
    firings: firingsPage,
    place: placePage,
  }),
  guards,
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

/** For tests: a site with a single page, which has only these components. */
export const siteOf = (parts: Part[], title = 'Test'): Site => ({
  pages: { masterPage: masterPage(title, [home], { header: [], footer: [], offer: [] }), home: page(home, parts) },
  folder,
})
