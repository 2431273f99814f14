// Rare props: everyday components don't ask for them. They are loaded with the first other component.
import { componentRecords } from './component'
import { designProps } from './design'
import { deviceProps } from './device'
import { mediaCompProps, mediaProps } from './media'
import { outsideProps } from './outside'
import { pageCompProps, pageProps } from './pages'
import { siteRecords } from './site'
import { widgetProps } from './widgets'
import { windowCompProps, windowProps } from './window'

export const siteProps = {
  ...siteRecords,
  ...deviceProps,
  ...windowProps,
  ...pageProps,
  ...mediaProps,
  ...outsideProps,
}
export const componentProps = {
  ...componentRecords,
  ...designProps,
  ...windowCompProps,
  ...pageCompProps,
  ...mediaCompProps,
  ...widgetProps,
}
