// Yandex Metrika. It counts the first page itself.
import { type Counter, type ServicePage, setSwitch } from './page'

const followed = { clickmap: true, trackLinks: true, accurateTrackBounce: true, webvisor: true, trackHash: true }

export const metrika = ({ window, after }: ServicePage) => {
  let counter: Counter | undefined
  return {
    start(id: string): void {
      if (!/^\d+$/.test(id)) return
      const create = (): void => {
        try {
          counter = new window.Ya!.Metrika({ id: Number(id), ...followed })
          Object.assign(window, { [`yaCounter${id}`]: counter })
        } catch {
          // Without the counter, nothing is counted.
        }
      }
      ;(window.yandex_metrika_callbacks ??= []).push(create)
      after('yandexMetrika', () => {})
    },
    hit: (address: string): void => counter?.hit?.(address),
    setAllowed: (id: string, isAllowed: boolean): void => setSwitch(window, `disableYaCounter${id}`, !isAllowed),
  }
}
