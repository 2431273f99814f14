// The answers to applications, by message type. What a handler returns is the reply: see `frames/calls.ts`. Each topic
// has a file. A type whose handler is missing is named here by the compiler.
import type { Handlers } from '../../../frames/calls'
import type { fromApplications } from '../../../frames/protocol'
import type { Sender } from '../accept'
import { actionBar } from './actionBar'
import { applicationData } from './applicationData'
import { events } from './events'
import { life } from './life'
import { members } from './members'
import { sections } from './sections'
import { siteFacts } from './siteFacts'
import { siteMap } from './siteMap'
import { sizes } from './sizes'
import { visits } from './visits'
import { ways } from './ways'
import { windows } from './windows'

export type AppHandlers = Handlers<typeof fromApplications, Sender>

export const handlers: AppHandlers = {
  ...life,
  ...events,
  ...sizes,
  ...siteFacts,
  ...siteMap,
  ...applicationData,
  ...members,
  ...visits,
  ...actionBar,
  ...ways,
  ...sections,
  ...windows,
}
