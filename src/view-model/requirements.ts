// Before a page may update and lay out, the data that its components need must have arrived.
import { value } from '../model-runtime'

export const dataRequirementsState = value(() => true)
