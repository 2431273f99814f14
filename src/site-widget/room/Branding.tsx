// Says whose chat it is, on sites without a plan of their own.

import { settings } from '../../helpers/settings'
import { classes } from '../look/sheets'

const style = classes(
  'branding',
  ['strip'],
  '.strip{flex:none;padding:5px;border-top:1px solid $D10-10;background:$D80;text-align:center;font-size:11px;color:$D30}',
)

export const Branding = () => (
  <a class={style.strip} href={`https://${settings.mainSiteDomain}`} target="_blank" rel="noopener noreferrer">
    Quv Chat
  </a>
)
