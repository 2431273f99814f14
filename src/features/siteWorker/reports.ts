// Tells the owner's statistics how far site code has come.
import type { QuvBiSession } from '../../page/globals'

const [EVENT, SOURCE, ONE_OF] = [432, 42, 10]

/** Only one visit of ten is reported. A report that fails doesn't keep the code waiting. */
export function reportStage(session: QuvBiSession | undefined, stage: 'bootstrap' | 'init', facts: object): void {
  try {
    session?.sendBI?.('ugc-viewer', EVENT, SOURCE, { ...facts, stage, pn: session.pn }, ONE_OF)
  } catch {}
}
