// Mixins for the frames that external packages draw. They are our own ones, with more functions that packages know by
// name. The component says where its program is, with `getBaseUrl`.
import { defineMixin, keys } from '../../componentsCore'
import { appFrame } from '../../features/applicationFrames/AppFrame'
import { frameAddress } from '../../features/applicationFrames/address'
import { frameApi } from '../../features/applicationFrames/frameApi'
import { tellFrame } from '../../frames/door'
import { parseUrl, setUrlParams } from '../../helpers/addresses/address'
import { editMode } from '../../view-model/site/renderFlags'
import { viewer } from '../viewer'
import { type AddressRecord, TPAUrlBuilder } from './urlBuilder'

type Query = Record<string, string | number | boolean>

/** What a component can leave out of its frame's address, besides the address's own query. The rest is always there. */
const optional = 'compId viewerCompId deviceType instance locale viewMode cacheKiller externalId pageId height'

const tpaUrlBuilder = defineMixin({
  members: {} as {
    getBaseUrl?(): string
    mutateIframeUrlQueryParam?(query: Query): Query
    mutateIframeSrc?(address: AddressRecord): AddressRecord
  },
  getViewMode: () => viewer()?.$read(editMode),
  buildUrl(base: string, kept: readonly string[] = []): string {
    const site = viewer()
    const whole = site && frameAddress(site.$read, this.props.id, { address: base })
    if (!whole) return ''
    const names = kept.length ? [...Object.keys(parseUrl(base).query), ...optional.split(' ')] : []
    const left = names.filter(name => !kept.includes(name)).map(name => [name, undefined])
    return new TPAUrlBuilder(setUrlParams(whole, Object.fromEntries(left)))
      .addMultipleQueryParams(this.mutateIframeUrlQueryParam?.({}))
      .mutateIframeSrc(this.mutateIframeSrc)
      .build()
  },
  findAddress(): string | undefined {
    return this.buildUrl(this.getBaseUrl?.() ?? '') || undefined
  },
})

interface Message {
  waitForIFrameToLoad?: boolean
}
const tpaCompApi = defineMixin({
  mixins: [frameApi],
  propTypes: { getApplication: keys.getClientSpecMapEntry, aspectData: keys.TPA.data },
  members: {} as { hasLoaded?: boolean; heldBack: Message[] },
  componentWillMount() {
    this.heldBack = []
  },
  componentDidMount() {
    const frame = this.getIframe()
    frame?.addEventListener('load', () => {
      // A frame without an address has loaded, too.
      if (!frame.src) return
      this.hasLoaded = true
      this.heldBack.splice(0).forEach(message => this.sendPostMessage(message))
    })
  },
  /** Some messages are only understood when the program in the frame is there. */
  sendPostMessage(message: Message) {
    if (message.waitForIFrameToLoad && !this.hasLoaded) return void this.heldBack.push(message)
    const frame = this.getIframe()
    if (frame) tellFrame(frame, JSON.stringify(message))
  },
  getAppData() {
    return this.props.getApplication(String(this.props.compData?.['applicationId'])) ?? {}
  },
  getDeviceType(): 'mobile' | 'desktop' {
    const { looks, aspectData } = this.props
    return looks.isOnPhone || aspectData.queryParams['deviceTypeForTPA'] === 'mobile' ? 'mobile' : 'desktop'
  },
})

type Parts = Record<string, Record<string, unknown>>
const tpaCompBase = defineMixin({
  mixins: [appFrame],
  members: {} as { mutateSkinProperties?(parts: Parts): Parts },
  transformRefData(parts: Parts) {
    Object.assign(parts, this.mutateSkinProperties?.(parts))
  },
})

export const tpaMixins = { tpaUrlBuilder, tpaCompApi, tpaCompBase }
