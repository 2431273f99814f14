// The entry point, loaded by the page. No other file starts anything when it is imported.
import { start } from './start'

// Old scripts of owners add methods to every record. They stay, but loops over a record no longer find them.
for (const name in Object.prototype) Reflect.defineProperty(Object.prototype, name, { enumerable: false })

// A page that the visitor has saved as a file stays as the server drew it. Its address would mean the home page.
if (location.protocol === 'file:') window.startWatch?.giveUp()
else void start(window)
