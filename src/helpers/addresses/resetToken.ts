// The token with which a visitor sets a new password stands in the page's address. Site code and applications must not
// see it.
import type { NavigationInfo } from '../../page/records'
import { withoutParams } from './withoutParams'

const NAME = 'forgotPasswordToken'

export const withoutResetToken = (address: string): string => withoutParams(address, [NAME])

export function withoutResetParam(info: NavigationInfo | undefined): NavigationInfo | undefined {
  if (!info?.queryParams?.[NAME]) return info
  const { [NAME]: _, ...queryParams } = info.queryParams
  return { ...info, queryParams }
}
