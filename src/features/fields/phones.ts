// What only phones need before they show a page. It comes with the drop-down list, which is their menu.
import { addPhoneTexts } from '../../components/text/adjustments'
import { addPhoneLinks } from '../../helpers/markup/phoneNumbers'
import { phoneRows } from '../../layout/anchors/createAnchors'
import * as rows from '../../layout/anchors/rows'

export function addPhoneCode(): void {
  addPhoneTexts()
  addPhoneLinks()
  phoneRows.code = rows
}
