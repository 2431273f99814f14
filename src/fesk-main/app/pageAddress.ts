// Reads the parameters in the page's address with which developers and the editor change the viewer.
import { toUrl } from '../../helpers/addresses/address'

export interface QueryReader {
  /** The first value of that name, or an empty text. */
  getParameterByName(name: string): string
  isParameterTrue(name: string): boolean
}

/** Each call reads the address anew: the visitor may be on another page by then. */
export function createQueryReader(location: Pick<Location, 'href'>): QueryReader {
  const getParameterByName = (name: string): string => new URLSearchParams(toUrl(location.href)?.search).get(name) ?? ''
  return { getParameterByName, isParameterTrue: name => getParameterByName(name) === 'true' }
}

/** Finds a value by name, in upper or lower case. The value stays encoded. */
export function getQueryParamValue(address: string, name: string): string | undefined {
  const [, query = ''] = /\?([^#]*)/.exec(address) ?? []
  const pairs = query.split('&').map(pair => pair.split('='))
  return pairs.find(([key]) => key!.toLowerCase() === name.toLowerCase())?.[1]
}

/**
 * Whether a developer wants to try his own scripts on this page, or to watch how it starts. The names of these
 * parameters contain "override" or "Override", "debug" or "Debug", and so on.
 */
export const isForDevelopers = ({ search }: Location): boolean =>
  /[?&]\w*(verride|ebug|ssr|Source|_ovr|experiments|viewerexp|Mechanism|forceFesk)/.test(search)

export const isLocal = (address: string): boolean => toUrl(address)?.hostname === 'localhost'

export function flagsOf({ getParameterByName: valueOf, isParameterTrue }: QueryReader) {
  const isqa = valueOf('isqa')
  /** Whether the viewer is loaded from a developer's computer. */
  const hasOwnViewer = isLocal(valueOf('FeskSource'))
  return {
    isLocal: hasOwnViewer,
    isDebug: hasOwnViewer || valueOf('debug') !== '' || ['ssrDebug', 'nebrinDebug'].some(isParameterTrue),
    isQA: isqa !== '' && isqa !== 'false',
    /** Whether the page is shown inside the editor. */
    isDS: isParameterTrue('isEdited') || isParameterTrue('ds'),
  }
}
