// The applications installed on the site, by their keys in its table.
import { record } from '../../model-runtime'
import type { ApplicationEntry } from '../../page/records'
import { rendererModel } from '../input/inputModel'

export const applications = record($ => ($(rendererModel).clientSpecMap ?? {}) as Record<string, ApplicationEntry>)
