import { expect, test } from 'vitest'
import { settings } from '../../../helpers/settings'
import { testSite } from '../../testSite'
import { outsideProps } from './outside'

const ofService = { viewerModel: { domain: settings.freeSiteDomain } }
const ofOwner = { viewerModel: { domain: 'bakery.example' } }
const refused = { navigationInfos: { primaryPage: { pageId: 'home', queryParams: { disableHtmlEmbeds: 'true' } } } }
const site = (runningExperiments: object, documentType = 'UGC') => ({
  rendererModel: { siteInfo: { documentType }, runningExperiments },
})

test.each([
  ['a site on its own domain loads scripts from outside', ofOwner, ['https://a.example/b.js']],
  ['unless the address forbids it', { ...ofOwner, ...refused }, []],
  ['one on the domain of the service does not', ofService, []],
  ['but for documents of one kind', { ...ofService, ...site({}, 'VidEziz') }, ['https://a.example/b.js']],
  [
    'and where an experiment allows it to all',
    { ...ofService, ...refused, ...site({ bv_allow_loading_external_scripts: 'new' }) }, ['https://a.example/b.js'],
  ],
])('%s', (_, more, expected) => {
  const loaded: string[] = []
  const library = { loadExternalScript: (address: string) => void loaded.push(address) }
  const { $read } = testSite({ library, ...more })
  $read(outsideProps['SiteAspects.externalScriptLoader']!).loadExternalScript('https://a.example/b.js')
  expect(loaded).toEqual(expected)
})
