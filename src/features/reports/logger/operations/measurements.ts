// Sends the measurements of the page, each when it is ready.
import type { Fields } from '../../biLogger'

const NAME = 'quvPerformanceMeasurements'
const eventIds: Record<string, number> = {
  environment: 500,
  'initial-paint': 501,
  loaded: 502,
  visibility: 503,
  'first-input': 504,
}

type Measurements = readonly Promise<{ entryType: string }>[]
const published = (): Measurements | undefined => (globalThis as { [NAME]?: Measurements })[NAME]

export function followMeasurements(tell: (evid: number, record: Fields) => void): void {
  const follow = (): void => {
    for (const measurement of published() ?? []) {
      void Promise.resolve(measurement).then(
        record => {
          const { [record.entryType]: evid } = eventIds
          if (evid) tell(evid, { ...record })
          // A measurement that the browser can't take is left out.
        },
        () => {},
      )
    }
  }
  if (published()) follow()
  else globalThis.addEventListener?.(NAME, follow, { once: true })
}
