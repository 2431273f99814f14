// The widget of the application with the seats: it lists the next evenings, and grows to show the wheels of one.
import type { VNode } from 'preact'
import { useState } from 'preact/hooks'
import { dates } from '../../site/dates'
import { addressOf, h, language, page, type Seat, show } from './frame'
import { isFree, WHEELS } from './wheelsOfEvening'

const texts = {
  en: {
    choose: 'Choose an evening',
    wheel: 'Wheel',
    taken: 'taken',
    // Takes the number of free wheels on a day, the third item of its entry in `dates`.
    free: (count: number) => `${count} free`,
    yours: (wheel: number, day: string) => `Wheel ${wheel} on ${day} is yours.`,
    book: 'Book it',
    booked: (name: string) => `Booked for ${name}.`,
  },
  pt: {
    choose: 'Escolha um serão',
    wheel: 'Roda',
    taken: 'ocupada',
    free: (count: number) => `${count} livres`,
    yours: (wheel: number, day: string) => `A roda ${wheel} em ${day} é sua.`,
    book: 'Reservar',
    booked: (name: string) => `Reservada para ${name}.`,
  },
}
const say = texts[language]

function Days(): VNode {
  // An index into `dates`, where 0 is the first day. That is why the check for a date compares
  // with `undefined` and doesn't test for truth.
  const [chosen, choose] = useState<number>()
  // Wheels count from 1, so a chosen one is truthy, and the view can test `wheel &&` without
  // printing a stray 0.
  const [wheel, setWheel] = useState<number>()
  const [booked, setBooked] = useState('')
  const date = chosen === undefined ? undefined : dates[chosen]
  const pick = (index: number): void => {
    // Picking the open day again closes it. The wheel is cleared either way, because its number
    // meant a wheel of the former day.
    choose(index === chosen ? undefined : index)
    setWheel(undefined)
  }
  // Runs only from a button that is drawn when a day and a wheel are chosen, which is what `date!`
  // relies on.
  const book = async (): Promise<void> => {
    const url = addressOf('book', { seat: `${say.wheel} ${wheel}, ${date![0]}`, lang: language })
    const answer = await page.ask('openModal', { url, width: 420, height: 380, title: say.book })
    // The message is what `book.ts` hands to `close`. Closing with Escape sends no name, and then
    // the booking button stays.
    if (answer && 'message' in answer) setBooked((answer.message as { name: string }).name)
  }
  const take = (next: number): void => {
    setWheel(next)
    // A name belongs to the wheel it was given for. Clearing it brings the booking button back for
    // the new one.
    setBooked('')
    // `seat.ts` shows this seat and `memory.ts` stores it, so a change to its shape concerns both.
    // The day travels as the text shown here, not as an index.
    page.publish('seat', { day: date![0], wheel: next } satisfies Seat, true)
  }
  return h(
    'main',
    {},
    h('h1', {}, say.choose),
    h(
      'div',
      { class: 'days' },
      dates.map(([day, , free], index) =>
        h(
          'button',
          { type: 'button', 'aria-expanded': index === chosen, onClick: () => pick(index) },
          h('b', {}, day),
          h('span', {}, say.free(free)),
        ),
      ),
    ),
    date &&
      h(
        'div',
        { class: 'wheels' },
        h('p', {}, date[1]),
        Array.from({ length: WHEELS }, (_, index) => index + 1).map(number =>
          h(
            'button',
            {
              type: 'button',
              disabled: !isFree(number, date[2]),
              'aria-pressed': number === wheel,
              'aria-label': `${say.wheel} ${number}${isFree(number, date[2]) ? '' : `, ${say.taken}`}`,
              onClick: () => take(number),
            },
            number,
          ),
        ),
        h('p', { role: 'status' }, wheel && say.yours(wheel, date[0]), ' ', booked && say.booked(booked)),
        wheel && !booked && h('button', { type: 'button', class: 'main', onClick: book }, say.book),
      ),
  )
}

show(h(Days))
