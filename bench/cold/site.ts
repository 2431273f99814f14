/*
 * Adopts the server's markup where there is some, and otherwise draws the site from its records.
 */
import { adoptSite, showSite } from '../site'
import { isWritten, page } from './page'

if (isWritten) adoptSite(documents, page)
else showSite(documents, page)
