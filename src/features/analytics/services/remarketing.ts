// Google remarketing. It is called once when it has loaded, and again whenever a feature or site code fires it.
import type { ServicePage } from './page'

const parameters = { google_custom_params: {}, google_remarketing_only: true }

export const remarketing = ({ window, after }: ServicePage) => {
  const fire = (): void => window.google_trackConversion?.(parameters)
  return {
    fire,
    start(id: string): void {
      if (!Number(id)) return
      window.google_conversion_id = id
      after('googleRemarketing', fire)
    },
  }
}
