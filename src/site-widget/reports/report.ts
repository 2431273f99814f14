// What the visitor does with the chat, for its makers. The code that sends it comes with the first report.
import type { BiEvent } from './events'

export type Fields = Readonly<Record<string, string | number | boolean | undefined>>
export type Report = (event: BiEvent, fields?: Fields) => void

/** Without its code, reports are lost, and nobody minds. */
export const createReport =
  (load: () => Promise<{ log(event: BiEvent, fields: Fields): void }>): Report =>
  (event, fields = {}) =>
    void load()
      .then(({ log }) => log(event, fields))
      .catch(() => {})
