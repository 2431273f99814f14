// Props that no component of an everyday page asks for. They come with the first component that is none of those.
import type { ComponentProps, SiteProps } from '../rows'
import { anchorsMenuCompProps, anchorsMenuProps } from './anchorsMenu'
import { applicationCompProps, applicationProps } from './applications'
import { componentRecords } from './component'
import { designProps } from './design'
import { deviceProps } from './device'
import { mediaCompProps, mediaProps } from './media'
import { memberCompProps, memberProps } from './members'
import { outsideProps } from './outside'
import { pageCompProps, pageProps } from './pages'
import { siteRecords } from './site'
import { slideShowProps } from './slideShow'
import { windowCompProps, windowProps } from './window'

export const siteProps: SiteProps = {
  ...siteRecords, ...deviceProps, ...windowProps, ...pageProps, ...memberProps, ...mediaProps, ...applicationProps, ...outsideProps,
  ...anchorsMenuProps,
}
export const componentProps: ComponentProps = {
  ...componentRecords, ...designProps, ...windowCompProps, ...pageCompProps, ...memberCompProps, ...mediaCompProps, ...slideShowProps,
  ...applicationCompProps, ...anchorsMenuCompProps,
}
