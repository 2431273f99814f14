// A zoomed photo: the picture in its original size inside the photo's box. It moves with the pointer.
import { defineComponent, skinBasedComp } from '../../componentsCore'
import { cssUrl } from '../../helpers/look/css'
import { shownSize } from '../../helpers/pictures'
import { type ImageComponentProps, imagePropTypes, layoutProps } from './Image'
import { getImageComponents } from './imageElements'

export interface PointerPosition {
  clientX: number
  clientY: number
}

export const ZoomedImage = defineComponent({
  displayName: 'ZoomedImage',
  statics: { compType: 'core.components.ZoomedImage' },
  mixins: [skinBasedComp],
  propTypes: imagePropTypes,
  given: {} as ImageComponentProps & { initialClickPosition?: PointerPosition; placeholder?: string },
  getDefaultSkinName: () => 'skins.core.ImageNewSkinZoomable',
  members: {} as { pointer?: PointerPosition },
  getInitialState: () => ({ hasLoaded: false }),

  /** Called when the picture has loaded. It shows its middle first, and then moves to where the visitor clicked. */
  zoomIn() {
    if (this.state.hasLoaded) return
    this.setState({ hasLoaded: true })
    const { left, top, width, height } = this.refs[''].getBoundingClientRect()
    this.moveTo({ clientX: left + width / 2, clientY: top + height / 2 }, 0)
    const { initialClickPosition: clicked } = this.props
    // The pointer may have moved on meanwhile.
    if (clicked) requestAnimationFrame(() => this.moveTo(this.pointer ?? clicked, 0.2))
  },
  drag(event: PointerPosition) {
    this.pointer = event
    if (this.state.hasLoaded) this.moveTo(event, 0.5)
  },

  /** Moves the picture so that its edge is visible when the pointer is at the same edge of the box. */
  moveTo({ clientX, clientY }: PointerPosition, seconds: number) {
    const root: HTMLElement | undefined = this.refs['']
    const picture = root?.querySelector<HTMLElement>(':scope > img, :scope > [role=img]')
    if (!root || !picture) return
    const { left, top, width, height } = root.getBoundingClientRect()
    const whole = picture.getBoundingClientRect()
    const x = (Math.min(0, width - whole.width) * (clientX - left)) / width
    const y = (Math.min(0, height - whole.height) * (clientY - top)) / height
    Object.assign(picture.style, {
      transition: `transform ${seconds}s ease-out`,
      transform: `translate(${x}px,${y}px)`,
    })
  },

  getSkinProperties() {
    const { props } = this
    const { imageData, containerWidth, containerHeight, placeholder } = props
    const { width, height } = shownSize(imageData)
    return {
      '': {
        ...layoutProps(props),
        'data-image-zoomed': true,
        'data-style': props['data-style'],
        style: {
          display: 'block',
          position: 'relative',
          overflow: 'hidden',
          // A finger moves the picture, and not the page below it.
          touchAction: 'none',
          width: containerWidth,
          height: containerHeight ?? '100%',
          background: placeholder && !this.state.hasLoaded ? `${cssUrl(placeholder)} 0 0 / 100% 100%` : undefined,
        },
        onMouseMove: this.drag,
        onTouchMove: ({ touches: [finger] }: { touches: Iterable<PointerPosition> }) => finger && this.drag(finger),
        onLoadCapture: this.zoomIn,
        addChildren: getImageComponents({ ...props, containerWidth: width, containerHeight: height }),
      },
    }
  },
})
