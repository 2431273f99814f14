// The everyday components, which are part of the page's first code. Others are loaded when a page has one of them.
import { type ComponentRegistration, rowsOf } from '../componentsCore'
import { everydaySkins } from '../skins'
import { BgImageStrip, SiteBackground } from './background/SiteBackground'
import { Anchor, FiveGridLine, VerticalLine } from './basic/lines'
import { SiteButton } from './basic/SiteButton'
import { containers, FormContainer, LegacyContainer } from './containers/containers'
import { MasterPage } from './containers/MasterPage'
import { mediaContainers } from './containers/mediaContainers'
import { QuvPage } from './containers/Page'
import { StripColumnsContainer } from './containers/StripColumns'
import { screenWidthContainers } from './containers/screenWidth'
import { mediaComponents } from './media'
import { DropDownMenu } from './menu/DropDownMenu'
import { MenuButton } from './menu/MenuButton'
import { FeskSite } from './site/FeskSite'
import { pinnedRoots } from './site/pinnedRoots'
import * as roots from './site/roots'
import { textComponents } from './text'
import { ThemeRenderer } from './theme'

export const everydayComponents: readonly ComponentRegistration[] = [
  ...rowsOf([
    FeskSite,
    ...Object.values(roots),
    ...pinnedRoots,
    ThemeRenderer,
    MasterPage,
    ...screenWidthContainers,
    ...containers,
    ...mediaContainers,
    StripColumnsContainer,
    FormContainer,
    SiteButton,
    Anchor,
    FiveGridLine,
    VerticalLine,
    SiteBackground,
    BgImageStrip,
    MenuButton,
    DropDownMenu,
  ]),
  ...mediaComponents,
  ...textComponents,
  { type: 'mobile.core.components.Page', definition: QuvPage, skins: everydaySkins },
  { type: 'quvapps.integration.components.AppPage', definition: QuvPage },
  { type: 'wysiwyg.viewer.components.VerticalRepeater', definition: LegacyContainer },
  { type: 'wysiwyg.viewer.components.WSiteStructure', definition: LegacyContainer },
]
