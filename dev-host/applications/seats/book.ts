// A window over the page, in which the visitor books the seat that he has chosen. Its answer is his name.
import type { VNode } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { queryOf } from '../../../src/helpers/addresses/address'
import { close, h, language, show } from './frame'

const texts = {
  en: { title: 'Your seat', name: 'Your name', book: 'Book it', pay: 'You pay on the evening, after the soup.' },
  pt: { title: 'O seu lugar', name: 'O seu nome', book: 'Reservar', pay: 'Paga no próprio serão, depois da sopa.' },
}
const say = texts[language]
/**
 * The opener writes the whole text, such as "Wheel 3, " and the day, so it is shown as it comes.
 */
const { seat = '' } = queryOf(location.search)

function Book(): VNode {
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => field.current?.focus(), [])
  return h(
    'main',
    {},
    h('h1', {}, say.title),
    h('p', {}, seat),
    h(
      'form',
      {
        onSubmit(event: Event) {
          // Otherwise the browser would submit the form itself and load this frame anew.
          event.preventDefault()
          // `days.ts` reads this name from the answer to its `openModal`. The field is `required`,
          // so an empty one doesn't get this far.
          close({ name: field.current!.value })
        },
      },
      h('label', {}, say.name, h('input', { ref: field, required: true, autocomplete: 'name' })),
      h('button', {}, say.book),
    ),
    h('p', {}, say.pay),
  )
}

show(h(Book))
