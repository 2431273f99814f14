// Prints to the console what was measured so far.
import type { Measurement } from './records'

export async function showMeasurements(results: readonly Promise<Measurement>[]): Promise<void> {
  // Resolves with nothing on a coming timer turn, so a record that is still pending can't hold up
  // the printing.
  const soFar = new Promise<undefined>(resolve => setTimeout(resolve))
  for (const result of results) {
    // A failed record counts as missing too, and is passed over.
    const record = await Promise.race([result.catch(() => undefined), soFar])
    if (!record) continue
    const { entryType, ...fields } = record
    console.log(`%c⏱ ${entryType}`, 'color:blue; font-weight:bold')
    console.table(fields)
  }
}
