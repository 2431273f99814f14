// The script before all code of the site's owner in the page's head, which may ask for the visitor's consent.
import { takeChoices } from './consentChoice'

takeChoices(window)
