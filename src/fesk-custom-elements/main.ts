// The script that defines our custom elements on a page. It is small and loads on its own, so that the first pictures
// load early. The viewer also imports the picture functions from it.
import { startCustomElements } from './start'

export * from '../helpers/pictures'

// The viewer has a copy of this script, for pages that don't get the script itself.
if (!window.customElementsPackage) startCustomElements(window)
