// Loads scripts of other services for components, and scripts that site code adds. Each loads once.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { latelyFrom } from '../../view-model/lately'
import type { Caller, ScriptEntry } from './descriptions'

/** Called when the script has loaded. `fromCache` tells whether it was there before. */
export type Callback = (news: { fromCache: boolean }) => void
interface Waiting {
  scriptName: string
  callbackData: { callback: Callback; context?: unknown }
}
const lately = latelyFrom(() => import('./descriptions'), false)
const scripts = input('ExternalAspect')

export const outsideScripts = feature({
  state: {
    scriptsMap: {} as Record<string, ScriptEntry | undefined>,
    callbacksMap: {} as Record<string, Waiting>,
    externalScripts: {} as Record<string, true>,
    externalQuvCodeScripts: {} as Record<string, true>,
    externalScriptsRenderedInSsr: {} as Record<string, unknown>,
  },
  setters: {
    setScriptData: 'scriptsMap/*',
    saveCallback: 'callbacksMap/*',
    setExternalScript: 'externalScripts/*',
    setExternalQuvCodeScript: 'externalQuvCodeScripts/*',
    setScriptsRenderedInSsr: 'externalScriptsRenderedInSsr',
  },
  functions: {
    /** Loads one of the known scripts: "FACEBOOK", "GOOGLE" or "LINE". */
    loadScript: lately((late, site, name: string, callback?: Callback, context?: Caller) =>
      late.askFor(site, name, callback, context),
    ),
    unsubscribe(scriptName: string): void {
      this.setScriptData(scriptName, undefined)
    },
    /** Loads a script by its address, or by its path if it belongs to site code. */
    loadExternalScript(address: string, isSiteCode = false): void {
      if (!address) return
      if (isSiteCode) this.setExternalQuvCodeScript(address, true)
      else this.setExternalScript(address, true)
    },
  },
  wanted: ($): boolean => {
    const { scriptsMap, externalScripts, externalQuvCodeScripts } = $(scripts)
    return [scriptsMap, externalScripts, externalQuvCodeScripts].some(isFilled)
  },
  late: () => import('./late'),
  packages: ['wysiwyg.viewer.components.ScriptClassForFesk'],
})
