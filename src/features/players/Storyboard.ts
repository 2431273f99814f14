// The preview video for the time bar. It shows the frame at the given time.
import { createElement, type VNode } from 'preact'
import { defineComponent } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'

export const Storyboard = defineComponent({
  displayName: 'Storyboard',
  given: {} as { src: string; time: number; aspectRatio: number | undefined },

  componentDidUpdate() {
    this.seek()
  },
  /** Jumps to the time, once the video's data has loaded. By then the preview may be gone. */
  seek() {
    const film: HTMLVideoElement | undefined = this.refs['film']
    if (film?.readyState) film.currentTime = this.props.time
  },
  render(): VNode {
    const { src, aspectRatio } = this.props
    const style = { display: 'block', width: '100%', aspectRatio }
    return createElement('video', {
      src,
      style,
      ref: refTo(this, 'film'),
      muted: true,
      preload: 'auto',
      'aria-hidden': true,
      onLoadedMetadata: this.seek,
    } as object) as VNode
  },
})
