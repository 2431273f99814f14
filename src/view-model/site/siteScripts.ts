// The addresses of scripts that site code adds to the page.
import { address } from '../../helpers/addresses/address'
import { applicationOfType } from '../../helpers/addresses/platformApps'
import { value } from '../../model-runtime'
import type { ApplicationEntry } from '../../page/records'
import { input, rendererModel, serviceTopology } from '../input/inputModel'

/** A function that returns the address of a file of site code. */
const siteCodeAddress = value($ => {
  const { quvCodeModel, previewMode } = $(rendererModel)
  // Without a "siteextension" application both fields become empty strings, and an address is
  // still built from them.
  const { instance = '', instanceId = '' } = (applicationOfType($(rendererModel).clientSpecMap, 'siteextension') ??
    {}) as Partial<ApplicationEntry>
  const codeAppId = (quvCodeModel as { appData?: { codeAppId?: string } } | undefined)?.appData?.codeAppId ?? ''
  const domain = $(serviceTopology).quvCloudBaseDomain
  return (file: string): string => {
    // Only a leading "public/" is dropped: "public/a/b.js" gives the segments "a" and "b.js", and
    // "a/public/b.js" keeps all three.
    const path = file.replace(/^public\//, '').split('/')
    const noUmd = { 'no-umd': true }
    if (previewMode)
      return address(`https://${instanceId}.dev.${domain}`, path, {
        viewMode: 'preview',
        instance,
        gridAppId: codeAppId,
        ...noUmd,
      })
    // Here the ids are part of the path, so "public/a/b.js" ends up below static/v2, `codeAppId`
    // and `instanceId` as a/b.js. The preview address above carries `codeAppId` in its query
    // instead.
    return address(
      `https://${instanceId}.static.pub.${domain}`,
      ['static', 'v2', codeAppId, instanceId, ...path],
      noUmd,
    )
  }
})
/** All added scripts, by address. */
export const externalScripts = value(($): Record<string, true> => {
  const { externalQuvCodeScripts, externalScripts: others } = $(input('ExternalAspect'))
  // The first list is keyed by file and must be turned into addresses; the second is merged with
  // its keys as they are. A script in both lists appears once, as the keys are equal.
  return {
    ...Object.fromEntries(Object.keys(externalQuvCodeScripts).map(file => [$(siteCodeAddress)(file), true as const])),
    ...others,
  }
})
