// Whom a component means.
import { type Read, value } from '../../model-runtime'
import { partsWith } from '../joints'

const nearestCopy = value($ => partsWith($, 'nearestCopy')[0])
/**
 * The component that `compId` means by an id in its records. What repeaters and references copy still names the originals,
 * which aren't on the page.
 */
export const neighbour = (id: string, compId: string, $: Read): string => $(nearestCopy)?.(id, compId, $) ?? id
