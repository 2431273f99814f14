// What the visitor's consent means for things that the page loads by itself.
import { value } from '../../model-runtime'
import { input } from '../input/inputModel'

/**
 * Whether the page may load a film's picture, a network's script or another part of an outside service. What the visitor
 * asks for with a click is loaded all the same.
 */
export const mayLoadOutside = value(($): boolean => {
  const policy = $(input('commonConfig'))?.consentPolicy
  return !policy || policy.dataToThirdParty === true
})
