// What all components around an application's frame offer to the handlers of its messages.
import { defineMixin, keys, skinBasedComp } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'
import { tellFrame } from '../../frames/door'
import type { ApplicationEvent } from '../../frames/protocol'
import { elementWith } from '../../model-runtime/binding/elements'
import type { WantedSize } from './frame'

/** What frames may use. The visitor is still asked. */
export const PERMISSIONS = 'autoplay; camera; microphone; geolocation; xr-spatial-tracking'

export const frameApi = defineMixin({
  mixins: [skinBasedComp],
  propTypes: { looks: keys.TPA.frame, getFrameAddress: keys.TPA.getFrameAddress },
  members: {} as {
    /** What the application has asked for, with what ends it. */
    wishes: Map<string, () => void>
    /** What it waits for from the visitor. */
    questions: Set<Promise<unknown>>
    /** Whether its frame was asked for without network, and so may only have the browser's error page. */
    isLost: boolean
    // Frames of external packages load when those say so.
    followAddress?(): void
    loadAnew?(): void
  },
  getInitialState: (): WantedSize => ({}),
  componentWillMount() {
    this.wishes = new Map()
    this.questions = new Set()
  },
  componentWillReceiveProps({ looks }) {
    const { addressCauses, visitor } = this.props.looks
    // Who logs in from within an application would lose what he is sending there.
    const isForAnother = looks.visitor !== visitor && !this.questions.size
    if (isForAnother || looks.addressCauses !== addressCauses) this.followAddress?.()
  },
  componentDidMount() {
    window.addEventListener('online', this.loadLost)
  },
  componentWillUnmount() {
    window.removeEventListener('online', this.loadLost)
    this.endWishes()
  },
  endWishes() {
    for (const key of this.wishes.keys()) this.stopListen(key)
    this.questions.clear()
  },

  noteNetwork() {
    this.isLost = !navigator.onLine
  },
  loadLost() {
    if (this.isLost) this.loadAnew?.()
  },

  stayFor(answer: Promise<unknown>) {
    this.questions.add(answer)
    void answer.then(() => this.questions.delete(answer))
  },

  /** Where the application is now. */
  findAddress(): string | undefined {
    return this.props.getFrameAddress()
  },
  getIframe(): HTMLIFrameElement | undefined {
    return this.refs['iframe']
  },
  sendPostMessage(event: ApplicationEvent) {
    const frame = this.getIframe()
    if (frame) tellFrame(frame, JSON.stringify(event))
  },
  resizeWindow(size: WantedSize) {
    const now: WantedSize = this.state
    if (Object.entries(size).every(([side, length]) => now[side as keyof WantedSize] === length)) return
    this.setState(size)
    this.registerReLayout()
  },
  startListen(key: string, end: () => void) {
    this.stopListen(key)
    this.wishes.set(key, end)
  },
  stopListen(key: string) {
    const end = this.wishes.get(key)
    this.wishes.delete(key)
    end?.()
  },
  isCompListensTo(key: string): boolean {
    return this.wishes.has(key)
  },

  frameElement(address: string, more: object = {}, tries = 0) {
    const { id, styleId, looks } = this.props
    const props = {
      id: `${id}iframe`,
      class: `${styleId}iframe`,
      name: id,
      title: looks.name,
      'aria-label': looks.name,
      'data-src': address,
      frameBorder: 0,
      allow: PERMISSIONS,
      allowtransparency: 'true',
      allowFullScreen: true,
      ...more,
    }
    // A new address gets a new frame. In the old one, it would add an entry to the browser's history.
    return elementWith('iframe', props, refTo(this, 'iframe'), `${address} ${tries}`)
  },
})
