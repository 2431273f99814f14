// Makes posts as the editor of older blogs stored them: texts are markup, with descriptions of the photos, galleries
// and films in them.
import { kebabCase } from 'es-toolkit'
import { escapeText } from '../../../src/helpers/markup/escape'
import { dateOf, paragraph, placed } from '../../lists/posts'
import type { ListItem } from '../../siteFolder'

type Picture = readonly [src: string, alt: string]
interface Embedded {
  kind: 'WPhoto' | 'MatrixGallery' | 'Video'
  pictures?: readonly Picture[]
  film?: { videoType: string; videoId: string }
}
export interface Story {
  title: string
  /** For example "2019-05-03". */
  day: string
  category: string
  tags: readonly string[]
  /** A picture, or "film" for the one in the post. */
  cover: string
  featured?: boolean
  body: readonly (string | Embedded)[]
}

export const shown = (...picture: Picture): Embedded => ({ kind: 'WPhoto', pictures: [picture] })
/** A gallery. */
export const wall = (...pictures: Picture[]): Embedded => ({ kind: 'MatrixGallery', pictures })
export const film = (videoType: string, videoId: string): Embedded => ({ kind: 'Video', film: { videoType, videoId } })

const pictureOf = ([src, alt]: Picture) => ({ _type: 'quv:Image', src, title: alt, width: 1500, height: 1000 })

/** What stands in the text for a photo, gallery or film. It names the items of the post's lists in their order. */
function placeholder({ kind, pictures = [], film }: Embedded, number: number): string {
  const imageList = pictures.map((_, index) => ({ dataQuery: `#image-${number}-${index}` }))
  const source = pictures[0] ? ` src="/media/${pictures[0][0]}" alt="${escapeText(pictures[0][1])}"` : ''
  if (kind === 'MatrixGallery') return placed(kind, `#gallery-${number}`, { imageList }, source)
  return film
    ? placed(kind, `#film-${number}`, { videoId: film.videoId })
    : placed(kind, imageList[0]!.dataQuery, {}, source)
}

export function postOf(story: Story, number: number): ListItem {
  const { title, day, category, tags, cover, featured = false, body } = story
  const embedded = body.filter(part => typeof part !== 'string')
  const markup = body.map((part, at) => (typeof part === 'string' ? paragraph(part) : paragraph(placeholder(part, at))))
  const films = embedded.flatMap(({ film }) => (film ? [{ _type: 'quv:Video', ...film }] : []))
  const iso = `${day}T09:00:00.000Z`
  return {
    _iid: `post-${number}`,
    _type: 'MediaPost',
    _createdAt: iso,
    _updatedAt: `${day}T17:30:00.000Z`,
    title,
    author: 'Salvenna Pottery',
    date: dateOf(iso),
    permalink: `${day.replaceAll('-', '/')}/${kebabCase(title.replaceAll('’', ''))}`,
    tags: [...tags],
    categoryIds: [category],
    featured,
    draft: false,
    text: { _type: 'quv:RichText', text: paragraph(body.find(part => typeof part === 'string') ?? ''), links: [] },
    mediaText: {
      _type: 'quv:MediaRichText',
      text: markup.join(''),
      links: [],
      imageList: embedded.flatMap(({ pictures = [] }) => pictures.map(pictureOf)),
      videoList: films,
    },
    coverImageData:
      cover === 'film'
        ? { coverImageType: 'video', video: films[0] }
        : { coverImageType: 'photo', photo: pictureOf([cover, title]) },
  }
}
