// What only phones need before they show a page. It comes with the drop-down list, which is their menu.
import { addPhoneTexts } from '../../components/text/adjustments'
import { phoneRows } from '../../layout/anchors/createAnchors'
import * as rows from '../../layout/anchors/rows'

export function addPhoneCode(): void {
  addPhoneTexts()
  phoneRows.code = rows
}
