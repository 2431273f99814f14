// A label that changes after the browser has translated it.
import { createElement, render } from 'preact'
import { followTranslations } from './translatedTexts'

const soon = () => new Promise(resolve => setTimeout(resolve))

/** Translates as browsers do: they replace each text with an element, some of them in two steps. */
function translate(root: Element, inSteps: boolean): void {
  const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
  const all: Text[] = []
  while (texts.nextNode()) all.push(texts.currentNode as Text)
  for (const text of all) {
    const translation = document.createElement('font')
    translation.append(Object.assign(document.createElement('font'), { textContent: `[${text.data}]` }))
    if (!inSteps) text.replaceWith(translation)
    else {
      text.before(translation)
      text.remove()
    }
  }
}

export async function changeLabels(inSteps: boolean): Promise<string[]> {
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
  show('Play', 'Buy', 'Close')
  translate(document.body, inSteps)
  await look()
  show('Pause', 'Buy', undefined)
  await look()
  translate(document.querySelector('button')!, inSteps)
  await soon()
  show('Play', 'Buy', 'Open')
  await look()
  return seen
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
