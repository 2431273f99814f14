// The late code: adds the scripts to the page.
import { addScript } from '../../helpers/markup/scripts'
import { own } from '../../helpers/records'
import { record, value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, input } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { mayLoadOutside } from '../../view-model/site/consent'
import { isInSSR } from '../../view-model/site/site'
import { externalScripts } from '../../view-model/site/siteScripts'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { OutsideScript } from './OutsideScript'

export const components = [{ type: OutsideScript.compType!, definition: OutsideScript }]

/** The components that load the scripts, with their callbacks. They wait for the visitor's consent. */
export const addedComponents = record($ => {
  // Requests made before consent stay in the two maps, so their components and callbacks appear
  // here as soon as loading is allowed.
  if (!$(mayLoadOutside)) return {}
  const { scriptsMap, callbacksMap } = $(input('ExternalAspect'))
  const scripts = Object.entries(scriptsMap).flatMap(([name, entry]) => {
    const callbacks = Object.values(callbacksMap)
      .filter(({ scriptName }) => scriptName === name)
      .map(({ callbackData }) => callbackData)
    // `unsubscribe` leaves the name in the map with the value undefined, and such a script gets no
    // component. Its callbacks remain in `callbacksMap` and are found again if the script is
    // requested anew.
    return entry
      ? [[name, { structure: entry.structure, props: { scriptData: { ...entry.props.scriptData, callbacks } } }]]
      : []
  })
  return ownedBy('ExternalAspect', Object.fromEntries(scripts))
})

/** The scripts that the server hasn't already written into the page. */
const missingScripts = value($ => {
  const written = $(input('ExternalAspect/externalScriptsRenderedInSsr'))
  // Only the addresses count here, as the keys of the map. The scripts' values aren't looked at.
  return Object.keys($(externalScripts)).filter(address => !own(written, address))
})
/**
 * Gets the whole list at each change, not just the new addresses, so it must find out by itself
 * which scripts the document already has.
 */
function addScripts({ document }: Window, addresses: readonly string[]): void {
  const known = new Set([...document.scripts].map(({ src }) => src))
  // The `src` of a script element reads as a full address, while the list may hold relative ones.
  // Each is resolved against the document's base before the comparison, as "/a.js" would otherwise
  // never match.
  const missing = addresses.filter(address => !known.has(new URL(address, document.baseURI).href))
  // The scripts are requested without waiting for each other. One that fails leaves a warning and
  // doesn't keep the others from loading.
  for (const address of missing) addScript(document, address).catch((error: Error) => console.warn(error.message))
}
const outsideScriptsOfSite = effect(addScripts, $ => {
  const window = $(windowObject)
  // On the server, or without a window, this yields a falsy value instead of the arguments for
  // `addScripts`.
  return !$(isInSSR) && window && [window, $(missingScripts)]
})

export default part({ components, addedComponents, effects: [outsideScriptsOfSite] })
