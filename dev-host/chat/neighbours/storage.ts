// The chat's visit count lives in the page's storage. Lines of text go over a port that the frame hands to the page.

/** Posted to the page's window together with the port. */
export const connect = 'req_con|storage-bridge'
/** The page's first message on the port. */
export const connected = 'connection_success'

/** From the page. Any word but "reject" is a success; a command without a result leaves an empty record. */
export const result = (id: string, data?: unknown) => `${id}|success|${JSON.stringify({ data })}`
export const rejection = (id: string, message = 'Key was not found in storage') => `${id}|reject|${message}`

const visits = (visitCount: number, lastUpdate: string) => ({ visitCount, lastUpdate })

export const today = '2026-03-05'
/** The page's lines after the frame has asked for the visits, and the count that the frame then stores. */
export const cases: { claim: string; sends: string[]; expects?: number }[] = [
  { claim: 'a first visit has no record', sends: [rejection('1')], expects: 1 },
  { claim: 'a new day counts', sends: [result('1', visits(3, '2026-03-04'))], expects: 4 },
  { claim: 'the same day counts once', sends: [result('1', visits(3, today))] },
  { claim: 'a record may be null', sends: [result('1', null)], expects: 1 },
  {
    claim: 'where storage is switched off, nothing is counted',
    sends: [rejection('1', 'LocalStorage is not supported')],
  },
  {
    claim: 'lines for nobody are passed over',
    sends: ['hello', result('99', visits(8, '2026-03-04')), result('1', visits(3, '2026-03-04'))],
    expects: 4,
  },
  { claim: 'the first answer holds', sends: [result('1', visits(3, '2026-03-04')), rejection('1')], expects: 4 },
]

/** A new storage, which answers the lines of one frame. */
export function openStorage(): (line: string) => string {
  const kept = new Map<string, unknown>()
  return line => {
    const [, id = '', name, rest = ''] = /^([^|]*)\|[^|]*\|([^|]*)\|(.*)$/s.exec(line) ?? []
    const [key, value] = (JSON.parse(rest) as { data: [string, unknown] }).data
    if (name === 'getAllItems') return result(id, Object.fromEntries(kept))
    if (name === 'getItem') return kept.has(key) ? result(id, kept.get(key)) : rejection(id)
    if (name === 'setItem') kept.set(key, value)
    else kept.delete(key)
    return result(id)
  }
}

const options = { namespace: 'quv' }
/** What the page answers to the lines of a frame, one after the other. */
export const answers: { claim: string; sends: [command: string, ...data: unknown[]]; expects: string }[] = [
  { claim: "a key that doesn't exist is a refusal", sends: ['getItem', 'new', options], expects: rejection('1') },
  { claim: 'a value may hold the separator', sends: ['setItem', 'new', 'a|b', options], expects: result('1') },
  {
    claim: 'each application has one store, whatever namespace it names',
    sends: ['getItem', 'new', { namespace: 'other' }],
    expects: result('1', 'a|b'),
  },
  { claim: 'a removed key', sends: ['removeItem', 'new', options], expects: result('1') },
  { claim: 'is gone', sends: ['getItem', 'new', options], expects: rejection('1') },
]
