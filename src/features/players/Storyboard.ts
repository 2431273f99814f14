// A small copy of a video that shows one moment of it: where the visitor would go.
import { createElement, type VNode } from 'preact'
import { defineComponent } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'

export const Storyboard = defineComponent({
  displayName: 'Storyboard',
  given: {} as { src: string; time: number; aspectRatio: number | undefined },

  componentDidUpdate() {
    this.seek()
  },
  /** Before it knows its length it can go nowhere. */
  seek() {
    const film: HTMLVideoElement = this.refs['film']
    if (film.readyState) film.currentTime = this.props.time
  },
  render(): VNode {
    const { src, aspectRatio } = this.props
    const style = { display: 'block', width: '100%', aspectRatio }
    return createElement('video', {
      src, style, ref: refTo(this, 'film'), muted: true, preload: 'auto', 'aria-hidden': true,
      onLoadedMetadata: this.seek,
    } as object) as VNode
  },
})
