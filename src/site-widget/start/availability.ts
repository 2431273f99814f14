// Whether somebody is there to answer.
import type { AvailabilityStatus } from '../store/state'
import type { Availability } from './page'

/** Whether now is in a period, and until when that can't change. Without periods it never does. */
export function calculateAvailability({ onlinePeriods = [] }: Availability, now = Date.now()) {
  const isInPeriod = onlinePeriods.some(({ start, end }) => start <= now && now < end)
  const isFuturePeriodAvailable = onlinePeriods.some(({ start }) => start > now)
  const isEndNear = onlinePeriods.some(({ start, end }) => start <= now && now < end && Number.isSafeInteger(end))
  return { isInPeriod, isFuturePeriodAvailable, canChange: isFuturePeriodAvailable || isEndNear }
}

const PAUSE = 60_000

export type AvailabilityWatch = ReturnType<typeof createAvailabilityWatch>

export function createAvailabilityWatch() {
  let timer: ReturnType<typeof setTimeout> | undefined
  return {
    /** Tells the status now and whenever it changes. A merge of visitors brings new hours, and the old ones end. */
    follow(availability: Availability | undefined, tell: (status: AvailabilityStatus) => void): void {
      clearTimeout(timer)
      if (!availability) return
      const look = (before?: boolean): void => {
        const { isInPeriod, canChange } = calculateAvailability(availability)
        if (isInPeriod !== before) tell(isInPeriod ? 'available' : 'away')
        if (canChange) timer = setTimeout(() => look(isInPeriod), PAUSE)
      }
      look()
    },
  }
}
