// Rare props: everyday components don't ask for them. They are loaded with the first other component.
import type { ComponentProps, SiteProps } from '../rows'
import { componentRecords } from './component'
import { contactFormProps } from './contactForm'
import { designProps } from './design'
import { deviceProps } from './device'
import { mediaCompProps, mediaProps } from './media'
import { outsideProps } from './outside'
import { pageCompProps, pageProps } from './pages'
import { siteRecords } from './site'
import { windowCompProps, windowProps } from './window'

export const siteProps: SiteProps = {
  ...siteRecords,
  ...deviceProps,
  ...windowProps,
  ...pageProps,
  ...mediaProps,
  ...outsideProps,
}
export const componentProps: ComponentProps = {
  ...componentRecords, ...designProps, ...windowCompProps, ...pageCompProps, ...mediaCompProps,
  ...contactFormProps,
}
