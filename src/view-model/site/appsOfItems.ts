// Applications by the id that data items name them with. It is the same on all sites.
import { appsByDefinitionIdOf } from '../../helpers/addresses/platformApps'
import { record } from '../../model-runtime'
import { rendererModel } from '../input/inputModel'

export const appsByDefinitionId = record($ => appsByDefinitionIdOf($(rendererModel).clientSpecMap))
