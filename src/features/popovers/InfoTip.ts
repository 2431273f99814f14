// A tip: a short text that other components show above an element for a moment.
import { defineComponent, keys, required, skinBasedComp, timeoutsMixin } from '../../componentsCore'
import type { DataItem } from '../../page/records'
import { tipPlace } from './tipPlace'

const [OPEN_DELAY, CLOSE_DELAY, SHOWN_FOR] = [500, 150, 3000]

interface Source {
  props: { compData?: DataItem | null }
  refs: Record<string, any>
}

export const InfoTip = defineComponent({
  displayName: 'InfoTip',
  statics: { compType: 'wysiwyg.common.components.InfoTip' },
  mixins: [skinBasedComp, timeoutsMixin],
  propTypes: { compData: required(keys.Component.compData) },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.option.InfoTipSkin',
  members: {} as { isMouseInside?: boolean },
  getInitialState: () => ({ $hidden: 'hidden', caller: null as HTMLElement | null }),

  showToolTip(_: unknown, { source }: { source: Source }) {
    const { compData } = source.props
    if (compData && !compData['description']) return
    this.clearTimeoutNamed('hideTipByClose')
    this.setTimeoutNamed('openTip', () => this.open(source.refs['']), OPEN_DELAY)
  },
  closeToolTip() {
    this.setTimeoutNamed('hideTipByClose', () => this.isMouseInside || this.hide(), CLOSE_DELAY)
  },
  open(caller: HTMLElement) {
    this.setState({ $hidden: '', caller })
    this.setTimeoutNamed('closeTipByTimeout', this.hide, SHOWN_FOR)
  },
  hide() {
    this.clearTimeoutNamed('openTip')
    this.setState({ $hidden: 'hidden' })
  },
  onMouseEnter() {
    this.isMouseInside = true
  },
  onMouseLeave() {
    this.isMouseInside = false
    this.hide()
  },

  componentDidUpdate() {
    const tip: HTMLElement | undefined = this.refs['']
    const { caller } = this.state
    if (!tip || !caller) return
    const { top, left } = tipPlace(
      caller.getBoundingClientRect(),
      // At the window's side, a tip that lacks a part of a pixel would break its text, and cover its caller.
      { width: Math.ceil(tip.getBoundingClientRect().width), height: tip.offsetHeight },
      {
        top: window.scrollY,
        left: window.scrollX,
        height: window.innerHeight,
        width: document.documentElement.clientWidth,
      },
    )
    const around = tip.offsetParent?.getBoundingClientRect() ?? { top: 0, left: 0 }
    Object.assign(tip.style, {
      top: `${top - around.top - window.scrollY}px`,
      left: `${left - around.left - window.scrollX}px`,
      right: 'auto',
    })
  },

  getSkinProperties() {
    const { onMouseEnter, onMouseLeave } = this
    return {
      '': { role: 'tooltip', onMouseEnter, onMouseLeave },
      content: { children: this.props.compData['content'] },
    }
  },
})
