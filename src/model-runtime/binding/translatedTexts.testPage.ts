// A label that changes after the browser has translated it.
import { createElement, render } from 'preact'
import { followTranslations } from './translatedTexts'

const soon = () => new Promise(resolve => setTimeout(resolve))

type Way = 'at once' | 'in two steps' | 'as Safari does'

/** Translates as browsers do: they replace each text with an element, some in two steps, or each line with a text. */
function translate(root: Element, way: Way): void {
  const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
  const all: Text[] = []
  while (texts.nextNode()) all.push(texts.currentNode as Text)
  for (const text of all) {
    const translation = document.createElement('font')
    translation.append(Object.assign(document.createElement('font'), { textContent: `[${text.data}]` }))
    if (way === 'at once') text.replaceWith(translation)
    else if (way === 'in two steps') {
      text.before(translation)
      text.remove()
    } else {
      const { parentNode, nextSibling } = text
      text.remove()
      for (const line of translation.textContent.match(/.+\n?/g)!)
        parentNode!.insertBefore(document.createTextNode(line), nextSibling)
    }
  }
}

export async function changeLabels(way: Way): Promise<string[]> {
  const show = (...labels: (string | undefined)[]) => {
    const buttons = labels.map(label => createElement('button', null, label, createElement('i', null, '!')))
    render(createElement('div', null, buttons), document.body)
  }
  const seen: string[] = []
  const look = async () => {
    await soon()
    seen.push([...document.querySelectorAll('button')].map(button => button.textContent).join(' '))
  }
  followTranslations(document.body)
  show('Play\nit', 'Buy', 'Close')
  translate(document.body, way)
  await look()
  show('Pause', 'Buy', undefined)
  await look()
  translate(document.querySelector('button')!, way)
  await soon()
  show('Play', 'Buy', 'Open')
  await look()
  return seen
}

/** An extension marks a word of a text, at once or piece by piece. Then the text changes. */
export async function changeMarkedText(way: 'at once' | 'piece by piece'): Promise<string> {
  const show = (text: string) => render(createElement('p', null, text, createElement('i', null, '!')), document.body)
  followTranslations(document.body)
  show('Costs 12 now')
  const text = document.querySelector('p')!.firstChild as Text
  const pieces = ['Costs ', Object.assign(document.createElement('mark'), { textContent: '12' }), ' now']
  if (way === 'at once') text.replaceWith(...pieces)
  else {
    for (const piece of pieces) text.before(piece)
    text.remove()
  }
  await soon()
  show('Costs 15 now')
  await soon()
  return document.body.innerHTML
}

/** A menu that closes at a click on its entry. Tells whether others who hear of that click still find the link. */
export async function closeMenu(): Promise<boolean> {
  const show = (...entries: string[]) => {
    const links = entries.map(entry => createElement('a', null, createElement('p', null, entry)))
    render(createElement('nav', null, links), document.body)
  }
  followTranslations(document.body)
  show('Bowls')
  translate(document.body, 'at once')
  await soon()
  const pressed = document.querySelector('font font')!
  show()
  return Boolean(pressed.closest('a'))
}

/** A form whose field another script wraps. Then a fault comes beside it, and the fields change places. */
export function wrapField(): string[] {
  const show = (...names: string[]) => {
    const parts = names.map(name => createElement('i', { key: name, id: name }))
    render(createElement('form', null, parts), document.body)
    return [...document.querySelectorAll('form i')].map(({ id }) => id).join(' ')
  }
  followTranslations(document.body)
  show('name', 'mail', 'send')
  const wrapper = document.createElement('div')
  const field = document.getElementById('mail')!
  field.before(wrapper)
  wrapper.append(field, document.createElement('b'))
  return [show('name', 'fault', 'mail', 'send'), show('name', 'mail', 'other', 'send'), show('send', 'name', 'mail')]
}
