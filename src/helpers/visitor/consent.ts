// What the visitor allows, as requests tell it. The page's own consent manager writes the same, and can't import this.
import type { ConsentHeader } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'

export function consentHeader({ functional, analytics, advertising, dataToThirdParty, essential }: ConsentCategories): ConsentHeader {
  const keys = { func: functional, anl: analytics, adv: advertising, dt3: dataToThirdParty, ess: essential }
  const flags = Object.entries(keys).map(([key, isGranted]) => [key, isGranted ? 1 : 0])
  return { 'consent-policy': encodeURIComponent(JSON.stringify(Object.fromEntries(flags))) }
}
