// The links to all fonts that the editor may need.
import { part } from '../../view-model/joints'
import { fontsLinks } from '../../view-model/styles/fontSheets'

export default part({ shared: { fontsLinks } })
