// The bar of quick actions on phones: call, write, find the way.
import { feature } from '../../view-model/feature'
import * as model from './model'

export const quickActions = feature({ model })
