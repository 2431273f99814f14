// Contents for the parts of a sample: texts, pictures and fields, by the part's name and tag.
import { createElement, type VNode } from 'preact'

const pictures = ['jug', 'bowls', 'cups', 'plates', 'vases', 'kiln']
/**
 * The index wraps around, so a whole number from zero up finds a picture: with six names, 7 gives
 * 7 % 6 = 1, which is "bowls".
 */
const addressOf = (at: number): string => `/media/${pictures[at % pictures.length]}.jpg`
export const picture = (at = 0): VNode<any> =>
  createElement('img', { src: addressOf(at), alt: '', style: 'display:block;width:100%;height:100%;object-fit:cover' })

const about = 'Plates, cups and bowls from a small studio by the bay.'
const hint = 'Please fill this in.'
const texts: Record<string, string> = {
  label: 'Studio',
  caption: 'Studio',
  title: 'Stoneware jug',
  description: 'Thrown by hand, with a glaze of ash.',
  text: about,
  counter: '2/8',
  showMore: 'Show more',
  message: hint,
  errorMessage: hint,
  on: 'Shown',
  off: 'Hidden',
  loadingText: 'Loading …',
}
/**
 * Puts a space before each capital and then lowers the whole: "passwordRetype" becomes "password
 * retype". Underscores stay, so "re_password" is unchanged.
 */
const inWords = (name: string): string => name.replace(/([A-Z])/g, ' $1').toLowerCase()
export const story = createElement('p', { class: 'sample-text' }, about)
const options = ['Bowls', 'Cups', 'Jugs'].map(text => createElement('option', {}, text))

type Content = Record<string, unknown>
const byTag: Record<string, Content> = {
  select: { children: options },
  fieldset: { children: 'Bowls, cups, jugs' },
  input: { placeholder: 'Your name' },
  textarea: { placeholder: 'Your name' },
  img: { src: addressOf(0), style: { maxWidth: '100%', maxHeight: '100%' } },
  // Stands for the content of an installed application.
  iframe: { srcDoc: `<body style="font:14px/1.5 system-ui;padding:6px;background:#e1eaec">${about}` },
}
const holdsPicture = /^(image|img|preview|imagesContainer|imageContainer|swipeStage)$/
const holdsOthers =
  /^(iFrameHolder|inlineContent|form|richTextContainer|content|contentInner|innerComponent|tableBody)$/
const holdsLinks = /^(itemsContainer|menuContainer)$/
const links = ['Bowls', 'Cups', 'Jugs'].map(text => createElement('li', {}, createElement('a', { href: '#' }, text)))
/** Parts that contain a field. */
const holdsField = /^(email|password|re_password|passwordRetype|name)$/
const holdsText = /^(p|h\d|label|strong|legend)$/

/**
 * The first match wins, and the tag is asked before the name: a `select` named "content" gets
 * options, not the story. Moving a test up can change what existing parts show.
 */
export function contentOf(name: string, tag: string): Content {
  const known = byTag[tag]
  if (known) return known
  if (holdsPicture.test(name)) return { children: picture() }
  if (holdsOthers.test(name)) return { children: story }
  // List items belong directly in a list, so a part that is not itself a `ul` gets one around the
  // links.
  if (holdsLinks.test(name)) return { children: tag === 'ul' ? links : createElement('ul', {}, links) }
  if (holdsField.test(name)) return { children: createElement('input', { placeholder: inWords(name) }) }
  if (name === 'list') return { children: createElement('select', {}, options) }
  // The part's name serves as its text only for tags that hold text: an `h2` named "subTitle"
  // shows "sub title". A `div` with an unknown name gives false here, and so an empty object
  // below.
  const text = texts[name] ?? (holdsText.test(tag) && inWords(name))
  return text ? { children: text } : {}
}
