import { showSite } from '../site'
import { how, page } from './page'

showSite(documents, page, how)
