// The application's own page on the site: the courses, and a page for each. The inner route of the site's page says which
// one is shown, so that each has an address to share.
import type { VNode } from 'preact'
import { useEffect, useState } from 'preact/hooks'
import { decoded, encodedRoute, queryOf } from '../../../src/helpers/addresses/address'
import { addressOf, h, language, page, show } from './frame'

interface Course {
  /**
   * Kept in its readable form, with "ü" and not its escapes, since `Courses` compares it with a
   * decoded route. It is also the key in the list, so no two courses may share one.
   */
  route: string
  picture: string
  price: string
  /**
   * Both languages are required, because the components read `texts[language]` with no fallback.
   */
  texts: Record<'en' | 'pt', { name: string; when: string; about: string }>
}
const courses: readonly Course[] = [
  {
    route: 'first-evening',
    picture: 'wheel.jpg',
    price: '€ 45',
    texts: {
      en: {
        name: 'Your first evening',
        when: 'Thursdays, 18 to 21',
        about: 'An apron, a pound of clay, and three hours in which nobody finds the middle. Soup is included.',
      },
      pt: {
        name: 'O seu primeiro serão',
        when: 'Quintas, das 18 às 21',
        about: 'Um avental, meio quilo de barro, e três horas em que ninguém encontra o centro. Com sopa.',
      },
    },
  },
  {
    route: 'four-cups',
    picture: 'cups.jpg',
    price: '€ 160',
    texts: {
      en: {
        name: 'A set of four cups',
        when: 'Two Saturdays, 10 to 16',
        about: 'The first cup takes an hour, the last one ten minutes. They won’t match, and nobody will mind.',
      },
      pt: {
        name: 'Quatro chávenas',
        when: 'Dois sábados, das 10 às 16',
        about: 'A primeira leva uma hora, a última dez minutos. Não ficam iguais, e ninguém se importa.',
      },
    },
  },
  {
    route: 'günters-glazes-2027',
    picture: 'jug.jpg',
    price: '€ 55',
    texts: {
      en: {
        name: 'Günter’s glazes 2027',
        when: 'The last Wednesday',
        about: 'Choose a pot from the shelf and three colours from the wall. The kiln does the rest, its own way.',
      },
      pt: {
        name: 'Vidrados Günter 2027',
        when: 'A última quarta-feira',
        about: 'Escolha uma peça da prateleira e três cores da parede. O forno faz o resto, à maneira dele.',
      },
    },
  },
]
const texts = {
  en: { title: 'Courses at the wheel', all: 'All courses', choose: 'Choose an evening', bring: 'What to bring' },
  pt: { title: 'Cursos à roda', all: 'Todos os cursos', choose: 'Escolher um serão', bring: 'O que trazer' },
}
const say = texts[language]

/**
 * What follows "/courses/" in the path: "/applications/courses/four-cups" would give "four-cups",
 * and a path without that part gives an empty route, which shows the list. The browser keeps "ü"
 * in a path as "%C3%BC", so without decoding, the third course would not be found.
 */
const start = decoded(location.pathname.split('/courses/')[1] ?? '')
/**
 * Links are this text and the route joined as they are, with no slash put between them. Without
 * the parameter they are relative to the frame's own address.
 */
const home = queryOf(location.search)['section-url'] ?? ''

function Courses(): VNode {
  const [route, setRoute] = useState(start)
  // The route is the only state, and the course follows from it. An empty or unknown route finds
  // none, and the list appears instead of an error.
  const course = courses.find(course => course.route === route)
  const { name, about } = course?.texts[language] ?? { name: say.title, about: '' }
  // Runs after the first render and again when another course or the list is shown. The name is
  // enough to watch, as the description changes only along with it.
  useEffect(() => page.tell('setPageMetadata', { title: name, description: about }), [name])
  /** The link has the page's real address, for those who open it in another window. */
  const link = (to: string, content: unknown): VNode =>
    h(
      'a',
      {
        href: home + to,
        target: '_top',
        // With one of these keys the visitor wants another tab or window, so the browser follows
        // `href`. A plain click is handled here, because `_top` would load the whole site again.
        onClick(event: MouseEvent) {
          if (event.ctrlKey || event.metaKey || event.shiftKey) return
          event.preventDefault()
          setRoute(to)
          // Most applications tell their route as it stands in an address.
          page.tell('appStateChanged', { state: encodedRoute(to) })
          // The page stays where it is, which may be far below the heading.
          page.tell('scrollTo', { x: 0, y: 0 })
        },
      },
      content,
    )
  // Both views get `link` from here, since following one has to set the route of this component.
  return h('main', { class: 'courses' }, course ? h(Details, { course, link }) : h(List, { link }))
}

type Link = (to: string, content: unknown) => VNode
/**
 * Asks for 720 by 480 pixels and shows them at 360 by 240, so the picture stays sharp on screens
 * with two pixels to a point.
 */
const photo = ({ picture }: Course): VNode =>
  h('img', { src: `/media/${picture}/v1/fill/w_720,h_480,q_85/${picture}`, alt: '', width: 360, height: 240 })

const List = ({ link }: { link: Link }): VNode =>
  h(
    'div',
    {},
    h('h1', {}, say.title),
    h(
      'ul',
      {},
      courses.map(course => {
        const { name, when } = course.texts[language]
        return h('li', { key: course.route }, photo(course), h('h2', {}, link(course.route, name)), h('p', {}, when))
      }),
    ),
  )

/** Opens a popup above the button. */
function showWhatToBring({ currentTarget }: MouseEvent): void {
  // `currentTarget` is the button even if the click landed on something inside it. The rectangle
  // is measured from the frame's own top left corner, and 8 pixels are taken off below: a button
  // at 200 gives a `y` of 192.
  const { left: x, top: y } = (currentTarget as Element).getBoundingClientRect()
  const position = { origin: 'ABSOLUTE', placement: 'TOP_RIGHT', x, y: y - 8 }
  const url = addressOf('bring', { lang: language })
  page.tell('openPopup', { url, width: 300, height: 190, title: say.bring, position })
}

/**
 * The link back uses the empty route, which no course has, and so leads to the list.
 */
function Details({ course, link }: { course: Course; link: Link }): VNode {
  const { name, when, about } = course.texts[language]
  return h(
    'article',
    {},
    h('p', {}, link('', `← ${say.all}`)),
    h('h1', {}, name),
    photo(course),
    h('p', {}, `${when}, ${course.price}`),
    h('p', {}, about),
    h(
      'div',
      {},
      h(
        'button',
        { type: 'button', class: 'main', onClick: () => page.tell('navigateToPage', { pageId: 'wheel' }) },
        say.choose,
      ),
      h('button', { type: 'button', onClick: showWhatToBring }, say.bring),
    ),
  )
}

// Stays last: `show` renders before it first waits, and `List` and `photo` are constants that
// can't be used above their definitions.
show(h(Courses))
