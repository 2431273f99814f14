// The page in the window with a text to copy: see `copyWindow.ts`. It is a program of its own, and one file.
import { connect } from '../../frames/application'
import { listen } from '../../frames/door'
import { queryOf } from '../../helpers/addresses/address'
import { isRecord, own, parseJson } from '../../helpers/records'

/** "Copy", by language. */
const words: Readonly<Record<string, string>> = {
  cs: 'Kopírovat',
  da: 'Kopiér',
  de: 'Kopieren',
  en: 'Copy',
  es: 'Copiar',
  fr: 'Copier',
  hi: 'कॉपी करें',
  it: 'Copia',
  ja: 'コピー',
  ko: '복사',
  nl: 'Kopiëren',
  no: 'Kopier',
  pl: 'Kopiuj',
  pt: 'Copiar',
  ru: 'Копировать',
  sv: 'Kopiera',
  th: 'คัดลอก',
  tr: 'Kopyala',
  uk: 'Копіювати',
  vi: 'Sao chép',
  zh: '复制',
}

const styles = `
* { box-sizing: border-box }
html, body { height: 100%; margin: 0 }
body { display: flex; flex-direction: column; gap: 16px; padding: 44px 24px 24px; font: 16px/1.5 system-ui, sans-serif }
textarea { flex: 1; padding: 12px; border: 1px solid #8a8a8a; border-radius: 4px; font: inherit; resize: none }
button { align-self: end; padding: 10px 24px; border: 0; border-radius: 4px; background: #222; color: #fff; font: inherit }
kbd { margin-left: 12px; font: inherit; opacity: .7 }
:focus-visible { outline: 2px solid #06c; outline-offset: 2px }`

const page = connect(window)
const { language = '', isMobileView, isMac } = queryOf(location.search)
/**
 * The first two letters decide, so "pt-BR" gives "Copiar". A language that isn't in the list gets
 * the English word.
 */
const word = own(words, language.slice(0, 2)) ?? words['en']!

const field = Object.assign(document.createElement('textarea'), { readOnly: true, ariaLabel: word })
const button = Object.assign(document.createElement('button'), { textContent: word })
// Values from the query are strings, and "false" would count as true, hence the comparison with
// "true".
if (isMobileView !== 'true') {
  // These keys copy what is selected, also where the button may not.
  const keys = isMac === 'true' ? '⌘ C' : 'Ctrl C'
  button.append(Object.assign(document.createElement('kbd'), { textContent: keys, ariaHidden: 'true' }))
}
// The command copies the current selection, so the field must be selected first, in case the
// visitor has clicked elsewhere. It also sets off the `copy` event, which closes the window below.
button.onclick = () => {
  field.select()
  document.execCommand('copy')
}
document.documentElement.lang = language || 'en'
document.head.append(Object.assign(document.createElement('style'), { textContent: styles }))
document.body.append(field, button)

// Only the page that holds this window may set the text. Other senders, and messages without a
// text, are turned down with false.
listen(window, ({ source, data }) => {
  const message = source === window.parent ? parseJson(data) : undefined
  if (!isRecord(message) || typeof message['textToCopy'] !== 'string') return false
  field.value = message['textToCopy']
  // With the text selected on arrival, the visitor can use the keys without selecting anything.
  field.select()
  return true
})
// The browser copies after this event.
addEventListener('copy', () => setTimeout(() => page.tell('closeWindow')))
// Leaves without copying.
addEventListener('keydown', ({ key }) => key === 'Escape' && page.tell('closeWindow'))
