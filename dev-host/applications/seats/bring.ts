// A popup beside the button that has opened it: what to bring to a course.
import { h, language, show } from './frame'

const [title, text] = {
  en: ['What to bring', 'Short nails, and clothes that may turn grey. We have aprons, but they are greyer.'],
  pt: ['O que trazer', 'Unhas curtas, e roupa que possa ficar cinzenta. Temos aventais, mas são mais cinzentos.'],
}[language]

show(h('main', {}, h('h1', {}, title), h('p', {}, text)))
