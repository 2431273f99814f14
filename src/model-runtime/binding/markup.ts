// What the binding asks about the server's markup. The code with the answers is there once markup is being adopted.
import type * as allOfPairing from './pairing'

type Pairing = Pick<typeof allOfPairing, 'enter' | 'leave' | 'servedProps' | 'removeLeftover' | 'takeMissing'>

/** It stays after the adoption, because components whose code comes late adopt theirs then. */
export const pairing: Partial<Pairing> = {}
