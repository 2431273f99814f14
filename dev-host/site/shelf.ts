// Pots from the shelf, in galleries of each kind.
import { page, type Box, type Item, type Part } from './document'
import type { ExamplePage } from './master'
import { image, pageLink, text, words } from './parts'
import type { StyleId } from './theme'

export const shelf: ExamplePage = {
  id: 'shelf',
  title: 'From the shelf',
  address: 'shelf',
  description: 'What left the kiln this year, to look at from near.',
  height: 2400,
  mobileHeight: 1640,
  color: 'paper',
}

const pots: [file: string, title: string, about: string][] = [
  ['jug', 'Jug for a long table', 'Holds two litres.\nThe handle was pulled, not cut.'],
  ['bowls', 'Bowls in a stack', 'Six that fit into each other.'],
  ['cups', 'Cups without handles', 'For tea that is not too hot.'],
  ['plates', 'Plates with an iron rim', 'The rim comes from the clay itself.'],
  ['vases', 'Three vases', 'One for each branch.'],
  ['kiln', 'The kiln on a Sunday', 'Two days after the fire went out.'],
  ['wheel', 'At the wheel', 'The first minute decides.'],
  ['bay', 'The bay below the studio', 'Where the sand in the glaze comes from.'],
]
const pictures = (from = 0): Item[] => [...pots.slice(from), ...pots.slice(0, from)].map(([file, title, description]) => ({
  ...image(`${file}.jpg`, title), title, description, link: pageLink('pots'),
}))

const gallery = (id: string, style: StyleId, box: Box, mobile: Box, properties: Item, items = pictures()): Part => ({
  id, style, box, mobile, properties, data: { type: 'ImageList', items },
})
const heading = (title: string, about: string, y: number, mobileY: number): Part[] => [
  text(words('headingL', title, { tag: 'h2' }), [0, y, 460, 42], [20, mobileY, 280, 36]),
  text(words('bodyM', about, { color: 'stone' }), [500, y + 8, 480, 27], [20, mobileY + 40, 280, 54]),
]

export const shelfPage = page(shelf, [
  text(words('page', 'From the shelf'), [0, 80, 700, 70], [20, 40, 280, 50]),
  ...heading('This week’s firing', 'Rest at either end, and the row glides on.', 190, 120),
  gallery('shelf-row', 'sliderGallery', [0, 256, 980, 240], [20, 220, 280, 150], {
    type: 'SliderGalleryProperties', margin: 16, loop: true, maxSpeed: 4, imageMode: 'clipImage', aspectRatio: 1.3,
    galleryImageOnClickAction: 'zoomMode',
  }),
  ...heading('The whole year', 'Six at a time. They turn by themselves until you look closer.', 580, 430),
  gallery('shelf-pages', 'gridGallery', [0, 646, 980, 500], [20, 530, 280, 330], {
    type: 'PaginatedGridGalleryProperties', numCols: 3, maxRows: 2, margin: 14, transition: 'seq_crossFade_All', transDuration: 0.8,
    autoplay: true, autoplayInterval: 4, galleryImageOnClickAction: 'zoomMode', goToLinkText: 'See all pots',
  }, pictures(2)),
  ...heading('Side by side', 'Four now, and the rest when you ask for it.', 1230, 910),
  gallery('shelf-grid', 'matrixGallery', [0, 1296, 980, 240], [20, 1010, 280, 110], {
    type: 'MatrixGalleryProperties', numCols: 4, maxRows: 1, incRows: 1, margin: 14, galleryImageOnClickAction: 'goToLink',
    alignText: 'left', showMoreLabel: 'Show all eight',
  }, pictures(4)),
  ...heading('One at a time', 'As large as the page allows.', 1620, 1170),
  gallery('shelf-show', 'slideShow', [0, 1686, 980, 600], [20, 1260, 280, 250], {
    type: 'SlideShowGalleryProperties', galleryImageOnClickAction: 'zoomMode', autoplay: false, showAutoplay: false, transDuration: 0.8,
  }, pictures(7).map(picture => ({ ...picture, description: '' }))),
])
