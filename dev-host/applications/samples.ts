// What "/applications" sends with a call, unless somebody writes something else.
import { fromApplications, type Row } from '../../src/frames/protocol'

const samples: Readonly<Record<string, unknown>> = {
  eventKey: 'PAGE_NAVIGATION',
  eventData: { cup: 'blue' },
  height: 400,
  width: '50%',
  pageId: 'pots',
  link: { type: 'PageLink', pageId: '#pots' },
  url: 'https://salvenna.example/',
  state: 'courses/1',
  compId: 'seats-days',
  stage: 'drawn',
  eventName: 'CustomEvent',
}
const ofKind = { text: '', number: 0, flag: true, record: {}, list: [], any: null }

export const sampleFor = ({ data = {} }: Row): object =>
  Object.fromEntries(Object.entries(data).map(([name, kind]) => [name, samples[name] ?? ofKind[kind]]))

export const calls: readonly (readonly [type: string, row: Row])[] = Object.entries<Row>(fromApplications.calls)

/** Older libraries send these, but know the answers themselves, so nobody answers. */
export const unanswered =
  'toQuvDate getCompId getOrigCompId getWidth isInModal getLocale getCacheKiller getTarget getInstanceId getSignDate ' +
  'getUid getPermissions getIpAndPort getDemoMode getDeviceType getInstanceValue getSiteOwnerId getImageUrl ' +
  'getResizedImageUrl getAudioUrl getDocumentUrl getSwfUrl getPreviewSecureMusicUrl getStyleParams getStyleColorByKey ' +
  'getColorByreference getEditorFonts getSiteTextPresets getFontsSpriteUrl getStyleFontByKey getStyleFontByReference ' +
  'getSiteColors setUILIBParamValue removeAppMetadata setAppMetadata'
