// Checks which sites can load external scripts.
import { expect, test } from 'vitest'
import { settings } from '../../../helpers/settings'
import { testSite } from '../../testSite'
import { outsideProps } from './outside'

/**
 * Checks in which cases a call to loadExternalScript reaches the library. Each case combines a
 * domain, and possibly a refusal in the address, a document type or an experiment, and then
 * compares the addresses that a fake library has recorded.
 */
const ofService = { viewerModel: { domain: settings.freeSiteDomain } }
const ofOwner = { viewerModel: { domain: 'bakery.example' } }
/**
 * The refusal is the text 'true', as query parameters are strings, and the code compares with
 * exactly that.
 */
const refused = { navigationInfos: { primaryPage: { pageId: 'home', queryParams: { disableHtmlEmbeds: 'true' } } } }
const site = (runningExperiments: object, documentType = 'UGC') => ({
  rendererModel: { siteInfo: { documentType }, runningExperiments },
})

test.each([
  ['a site on its own domain can load external scripts', ofOwner, ['https://a.example/b.js']],
  ['the address can forbid external scripts', { ...ofOwner, ...refused }, []],
  ["a site on the hosting service's domain can not load external scripts", ofService, []],
  [
    "the hosting service's own sites can load external scripts",
    { ...ofService, ...site({}, 'VidEziz') },
    ['https://a.example/b.js'],
  ],
  [
    'an experiment allows external scripts on all sites',
    { ...ofService, ...refused, ...site({ bv_allow_loading_external_scripts: 'new' }) },
    ['https://a.example/b.js'],
  ],
])('%s', (_, more, expected) => {
  const loaded: string[] = []
  const library = { loadExternalScript: (address: string) => void loaded.push(address) }
  const { $read } = testSite({ library, ...more })
  // A site that may not load scripts still has this function, but it does nothing, so the call
  // succeeds and the list stays empty.
  $read(outsideProps['SiteAspects.externalScriptLoader']!).loadExternalScript('https://a.example/b.js')
  expect(loaded).toEqual(expected)
})
