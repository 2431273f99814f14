// Counts how often posts are liked and shared, and has the icons of the buttons for that.
import { groupBy } from 'es-toolkit'
import { type Answer, json, type Question, Refusal } from '../answers'

interface Change {
  storeId?: string
  postId?: string
  counterType?: string
  counterName?: string
  counterValue?: number
}
/** The sums of all changes that the viewer has sent for a post. */
export function postCounters({ query, received }: Question): Answer {
  // The sums are worked out anew from the host's record of requests, so they fall back to nothing
  // when the host's `restore` empties that record.
  const sent = received().filter(({ path }) => path.endsWith('/blog-social-counters/collector/'))
  const changes = sent.map(({ body }): Change => JSON.parse(body)).filter(({ postId }) => postId === query['postId'])
  // A change without a name gets an empty one, so likes of type "like" share the key "like ".
  // Values 1, 1 and -1 in one group give 1. A group whose sum is 0 is still listed, and its other
  // fields come from its first change.
  const groups = groupBy(changes, ({ counterType, counterName = '' }) => `${counterType} ${counterName}`)
  return json(
    Object.values(groups).map(group => ({
      ...group[0],
      counterValue: group.reduce((sum, { counterValue = 0 }) => sum + counterValue, 0),
    })),
  )
}

const heart = 'M16 25 8 17a5 5 0 0 1 8-6 5 5 0 0 1 8 6z'
const letter = (text: string): string =>
  '<text x="16" y="22" font-family="sans-serif" font-size="17" font-weight="bold" text-anchor="middle" fill="#fff">' +
  `${text}</text>`
const icons: Record<string, string> = {
  facebook: letter('f'),
  twitter: letter('t'),
  pinterest: letter('p'),
  linkedin: letter('in'),
  whatsapp: letter('w'),
  like: `<path d="${heart}" fill="none" stroke="#000" stroke-width="1.6"/>`,
  liked: `<path d="${heart}" fill="#d0312d"/>`,
}
export function shareIcon(_: Question, name: string): Answer {
  // Checks own keys only, because a name such as "toString" would otherwise find an inherited
  // member.
  if (!Object.hasOwn(icons, name)) throw new Refusal(404, `There is no icon ${name}.`)
  const body = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${icons[name]}</svg>`
  return { type: 'image/svg+xml', body, isLasting: true }
}
