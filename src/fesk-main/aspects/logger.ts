// Values that compute cannot act, but they may warn: they find the log in the model.
import type { Aspect } from '../../model-runtime'

export const loggerAspect: Aspect = {
  name: 'LoggerAspect',
  defaultModel: {
    logger: {
      error: (...messages: unknown[]) => console.error(...messages),
      warn: (...messages: unknown[]) => console.warn(...messages),
      info: (...messages: unknown[]) => console.info(...messages),
      verbose: (...messages: unknown[]) => console.debug(...messages),
    },
  },
}
