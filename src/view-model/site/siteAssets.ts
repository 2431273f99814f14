// The query parameters that every request to the site-assets service has.
import { dataFixerVersion, siteAssetsQuery } from '../../helpers/addresses/siteAssets'
import { value } from '../../model-runtime'
import { isOpen } from '../input/experiments'
import { currentUrl, rendererModel, serviceTopology, viewerModel } from '../input/inputModel'

export const siteAssetsFacts = value($ => {
  // Binds the reader, so that both helpers below can ask for an experiment by its name alone and
  // get a plain boolean.
  const isOpenHere = (name: string): boolean => Boolean($(isOpen, name))
  const isHttps = $(currentUrl).full.startsWith('https:')
  // `dfVersion` stands after the spread, so it wins over a field of that name in the query.
  return {
    ...siteAssetsQuery({ rendererModel: $(rendererModel), publicModel: $(viewerModel), isHttps, isOpen: isOpenHere }),
    dfVersion: dataFixerVersion($(serviceTopology), isOpenHere),
  }
})
