import { byHand, put } from '../hand'
import { how, page } from './page'

put(byHand(places), page, how)
