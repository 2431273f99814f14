// The late code of applications in frames.
import { part } from '../../view-model/joints'
import { addedComponents } from './windows'

export default part({ addedComponents })
