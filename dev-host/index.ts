export { startHost, type Host, type HostOptions, type Received } from './host'
export { readSite, writeSite, type Site } from './siteFolder'
export { exampleSite, siteOf } from './site/example'
export { page, type Part } from './site/document'
export {
  anchor,
  anchorLink,
  background,
  button,
  container,
  line,
  mailLink,
  pageLink,
  phoneLink,
  photo,
  pictureStrip,
  strip,
  text,
  words,
} from './site/parts'
export { tryOut, type Mail } from './members/accounts'
