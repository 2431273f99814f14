// A line with the seat that the visitor has chosen in the other widget.
import type { VNode } from 'preact'
import { useEffect, useState } from 'preact/hooks'
import { h, language, page, type Seat, show } from './frame'

const texts = {
  en: ['You have no seat yet.', ({ day, wheel }: Seat) => `Your seat: wheel ${wheel}, ${day}`],
  pt: ['Ainda não tem lugar.', ({ day, wheel }: Seat) => `O seu lugar: roda ${wheel}, ${day}`],
} as const
const [none, say] = texts[language]

function YourSeat(): VNode {
  const [seat, setSeat] = useState<Seat>()
  useEffect(() => page.subscribe('seat', ({ data }) => setSeat(data as Seat)), [])
  return h('main', {}, h('p', { role: 'status' }, seat ? say(seat) : none))
}

show(h(YourSeat))
