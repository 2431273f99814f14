// The services that owners can connect, by the names of their account ids.
import { googleAnalytics } from './googleAnalytics'
import { googleTagManager } from './googleTagManager'
import { metrika } from './metrika'
import type { ServicePage } from './page'
import { pixel } from './pixel'
import { remarketing } from './remarketing'

export { type ServiceWindow, servicePage } from './page'
export const createServices = (page: ServicePage) => ({
  googleAnalytics: googleAnalytics(page),
  googleTagManager: googleTagManager(page),
  facebookRemarketing: pixel(page),
  googleRemarketing: remarketing(page),
  yandexMetrika: metrika(page),
})
export type Services = ReturnType<typeof createServices>
