// Shows on "/reports" what the outside services were told.
import type { Channel } from '../reports/channels'
import { asTexts } from '../reports/events'

export const outsideServices: Channel = {
  name: 'outside service',
  address: /^\/analytics\/\w+\/told$/,
  entries({ path, body, query }) {
    // Applications that count visits are asked for a picture.
    const [command, ...more] = body ? (JSON.parse(body) as unknown[]) : ['picture', query]
    const fields = more.map((value, index) => (isRecord(value) ? value : { [index + 1]: value }))
    return [{ title: `${path.split('/')[2]}: ${command}`, fields: asTexts(Object.assign({}, ...fields)) }]
  },
}
const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
