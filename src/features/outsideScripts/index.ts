// Scripts of other services that components ask for.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import * as model from './model'
import type { ScriptCallbacks, ScriptEntry } from './model'

export const outsideScripts = feature({
  state: {
    scriptsMap: {} as Record<string, ScriptEntry>, callbacksMap: {} as ScriptCallbacks,
    externalScriptsRenderedInSsr: {} as Record<string, unknown>,
    externalScripts: {} as Record<string, unknown>, externalQuvCodeScripts: {} as Record<string, unknown>,
  },
  setters: { setScriptsRenderedInSsr: 'externalScriptsRenderedInSsr' },
  model,
  wanted: ($): boolean => isFilled($(input('ExternalAspect/scriptsMap'))),
  late: () => import('./late'),
  packages: ['wysiwyg.viewer.components.ScriptClassForFesk'],
})
