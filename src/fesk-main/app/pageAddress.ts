// What the page's address asks of the viewer: switches for developers and for the editor.
import { toUrl } from '../../helpers/addresses/address'

export interface QueryReader {
  /** The first one of that name, or an empty text. */
  getParameterByName(name: string): string
  isParameterTrue(name: string): boolean
}

export function createQueryReader(address: string): QueryReader {
  const query = new URLSearchParams(toUrl(address)?.search)
  const getParameterByName = (name: string): string => query.get(name) ?? ''
  return { getParameterByName, isParameterTrue: name => getParameterByName(name) === 'true' }
}

/** The same in any case, and still encoded. */
export function getQueryParamValue(address: string, name: string): string | undefined {
  const [, query = ''] = /\?([^#]*)/.exec(address) ?? []
  const pairs = query.split('&').map(pair => pair.split('='))
  return pairs.find(([key]) => key!.toLowerCase() === name.toLowerCase())?.[1]
}

/** A developer wants to see scripts of his own on this page. */
export const namesScripts = ({ getParameterByName }: QueryReader): boolean =>
  ['viewerPlatformOverrides', 'controllersUrlOverride', 'widgetsUrlOverride', 'overridePlatformBaseUrls'].some(getParameterByName)

const isLocal = (address: string): boolean => toUrl(address)?.hostname === 'localhost'

export function flagsOf({ getParameterByName: valueOf, isParameterTrue }: QueryReader) {
  const isqa = valueOf('isqa')
  return {
    /** The viewer comes from a developer's own machine. */
    isLocal: isLocal(valueOf('FeskSource')),
    isDebug:
      Boolean(valueOf('debug')) ||
      isParameterTrue('ssrDebug') ||
      isParameterTrue('nebrinDebug') ||
      isLocal(valueOf('FeskSource')),
    isQA: isqa !== '' && isqa !== 'false',
    /** The page stands inside the editor. */
    isDS: isParameterTrue('isEdited') || isParameterTrue('ds'),
  }
}
