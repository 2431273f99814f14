// Yandex Metrika. It counts the first page itself.
import { type Counter, type ServicePage, setSwitch } from './page'

const followed = { clickmap: true, trackLinks: true, accurateTrackBounce: true, webvisor: true, trackHash: true }

export const metrika = ({ window, after }: ServicePage) => {
  let name = ''
  return {
    start(id: string): void {
      if (!/^\d+$/.test(id)) return
      name = `yaCounter${id}`
      const create = (): void => {
        try {
          Object.assign(window, { [name]: new window.Ya!.Metrika({ id: Number(id), ...followed }) })
        } catch {
          // Without the counter, nothing is counted.
        }
      }
      ;(window.yandex_metrika_callbacks ??= []).push(create)
      after('yandexMetrika', () => {})
    },
    hit: (address: string): void => (window as unknown as Record<string, Counter | undefined>)[name]?.hit?.(address),
    setAllowed: (id: string, isAllowed: boolean): void => setSwitch(window, `disableYaCounter${id}`, !isAllowed),
  }
}
