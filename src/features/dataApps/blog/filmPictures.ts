// The pictures that stand for films of outside services.
import { address } from '../../../helpers/addresses/address'
import { getMediaUrl } from '../../../helpers/look/fonts'
import { value } from '../../../model-runtime'
import { serviceTopology } from '../../../view-model/input/inputModel'

/** For films without a picture, or whose picture could not be found. */
export const notFoundPicture = value($ => getMediaUrl($(serviceTopology).scriptsDomainUrl, 'video/not-found.png'))

/** This service has a picture for every film, at an address that follows from the film's id. */
export const youTubePicture = (videoId: string): string => address('//img.youtube.com', ['vi', videoId, '0.jpg'])
