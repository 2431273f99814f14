// Decides whether the page's address turns on the debugging aids.
import { parseUrl } from '../../helpers/addresses/address'

const debugNames = (
  'debug ssrIndicator dorvoSource ssrWarmupOnly ssrDebug murtal_ovr experiments experimentsoff viewerexp ' +
  'layoutMechanism QuvCodeRuntimeSource viewerPlatformAppSources ssrPrewarmupOnly forceFesk'
)
  .split(' ')
  .flatMap(name => [name, name.toLowerCase()])

export function shouldShowDebugInformation(address: string): boolean {
  const { query } = parseUrl(address)
  const indicator = query['ssrIndicator'] ?? query['ssrindicator']
  if (indicator === 'true' || indicator === 'false') return indicator === 'true'
  if (query['isEdited'] === 'true' || query['isqa'] === 'true') return false
  return Object.keys(query).some(name => name.includes('override') || debugNames.includes(name))
}
