export { type Host, type HostOptions, type Received, startHost } from './host'
export { type Mail, tryOut } from './members/accounts'
export { type Part, page } from './site/document'
export { exampleSite, linksTo, siteOf } from './site/example'
export {
  anchor,
  anchorLink,
  background,
  button,
  container,
  field,
  image,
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
export { readSite, type Site, writeSite } from './siteFolder'
