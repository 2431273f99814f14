// Hears of errors in the chat, and notes what happened before. The error service's client comes with the first one.
import type { ChatPage } from '../start/page'
import type { ErrorContext } from './errors'

interface Note {
  category: string
  message: string
  timestamp: number
}
const MOST_NOTES = 50

/** The version stands at the end of the address of our files. */
export function versionOf(staticsBase = ''): string | undefined {
  const pieces = staticsBase.split('/').filter(Boolean)
  return pieces.length > 1 ? pieces.at(-1) : undefined
}

/** Code of others, whose errors nobody here can mend: browser extensions, and the client of the real-time database. */
const isForeign = (error: unknown): boolean => {
  const place = error instanceof Error ? /(?:https?|[a-z-]*extension):\/\/\S+/.exec(error.stack ?? '')?.[0] : undefined
  return place !== undefined && /^[a-z-]*extension:|\/chat-database-/.test(place)
}

export function watchErrors(window: Window & ChatPage, context: ErrorContext) {
  const notes: Note[] = []
  const { __ERROR_REPORTS_URL__: serviceAddress, __STATICS_BASE_URL__, __IS_SUPPORTED_BROWSER__ } = window
  const version = versionOf(__STATICS_BASE_URL__)
  if (!version) console.warn("The chat's errors aren't reported: the address of its files names no version.")
  let service: Promise<ReturnType<typeof import('./errors')['openErrorService']>> | undefined

  function capture(error: unknown): void {
    if (!serviceAddress || !version || !__IS_SUPPORTED_BROWSER__ || isForeign(error)) return
    service ??= import('./errors').then(({ openErrorService }) =>
      openErrorService({ serviceAddress, version, context, breadcrumbs: notes }),
    )
    service.then(
      ({ capture }) => capture(error),
      () => {
        service = undefined
      },
    )
  }
  function breadcrumb(category: string, message: string): void {
    const note = { category, message, timestamp: Date.now() / 1000 }
    notes.push(note)
    if (notes.length > MOST_NOTES) notes.shift()
    service?.then(
      ({ addBreadcrumb }) => addBreadcrumb(note),
      () => {},
    )
  }
  window.addEventListener('error', ({ error }) => error && capture(error))
  window.addEventListener('unhandledrejection', ({ reason }) => capture(reason))
  window.document.addEventListener(
    'click',
    ({ target }) => {
      const element = target instanceof Element ? target.closest('[data-hook],[aria-label]') : null
      const name = element?.getAttribute('data-hook') ?? element?.getAttribute('aria-label')
      if (name) breadcrumb('ui.click', name)
    },
    true,
  )
  return breadcrumb
}
