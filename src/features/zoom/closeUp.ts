// The close-up that a double tap shows. The place under the finger stays where it is, and the visitor can then move the
// picture as far as its edges.
import { defineMixin, keys } from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import { isAlike } from '../../model-runtime'
import { fit } from './sizes'
import type { ZoomProps } from './zoomProps'

export const CLOSE_UP = 2.5
const CLOSING_IN = 200

export interface Point {
  x: number
  y: number
}

/** The shift that shows the picture's middle in the middle of the screen. */
const centred = (screen: number): number => (screen * (1 - CLOSE_UP)) / 2

/** The shift along one side. If the whole picture is visible along that side, it stays in the middle. */
const within = (shift: number, picture: number, screen: number): number => {
  const free = (screen - picture) / 2
  if (picture * CLOSE_UP <= screen) return centred(screen)
  return Math.min(-free * CLOSE_UP, Math.max(screen - (screen - free) * CLOSE_UP, shift))
}
const held = ({ x, y }: Point, picture: Size, screen: Size): Point => ({
  x: within(x, picture.width, screen.width),
  y: within(y, picture.height, screen.height),
})
const closeUpAt = ({ x, y }: Point, picture: Size, screen: Size): Point =>
  held({ x: x * (1 - CLOSE_UP), y: y * (1 - CLOSE_UP) }, picture, screen)

/** The transform counts from the upper left corner. */
export const closeUpTransform = (shift: Point | undefined): string =>
  shift ? `translate(${shift.x}px, ${shift.y}px) scale(${CLOSE_UP})` : 'none'

/** For components whose skin part `centeredDiv` holds the picture. */
export const closeUpMixin = defineMixin({
  propTypes: { compData: keys.Component.compData },
  given: {} as { zoom: ZoomProps },
  members: {} as { closeUp?: Point | undefined },
  getInitialState: () => ({ isCloseUp: false }),

  /** Once the phone is turned, the same place of the picture is in the middle. */
  componentDidUpdate({ zoom: { screen: before } }) {
    const { closeUp, props } = this
    const { screen } = props.zoom
    if (!closeUp || isAlike(before, screen)) return
    const [from, to] = [fit(props.compData as object, before), fit(props.compData as object, screen)]
    const turned = (shift: number, side: 'width' | 'height'): number =>
      centred(screen[side]) + ((shift - centred(before[side])) * to[side]) / from[side]
    this.moveCloseUp({ x: turned(closeUp.x, 'width'), y: turned(closeUp.y, 'height') })
  },

  closeUpAt(point: Point): Point {
    const {
      compData,
      zoom: { screen },
    } = this.props
    return closeUpAt(point, fit(compData as object, screen), screen)
  },
  showCloseUp(shift: Point | undefined) {
    const transform = [closeUpTransform(this.closeUp), closeUpTransform(shift)]
    const duration = this.props.zoom.isCalm ? 0 : CLOSING_IN
    this.placeCloseUp(shift)
    this.refs['centeredDiv'].animate({ transform }, { duration, easing: 'ease-out' })
    this.setState({ isCloseUp: Boolean(shift) })
  },
  moveCloseUp(shift: Point) {
    const {
      compData,
      zoom: { screen },
    } = this.props
    this.placeCloseUp(held(shift, fit(compData as object, screen), screen))
  },
  placeCloseUp(shift: Point | undefined) {
    this.closeUp = shift
    this.refs['centeredDiv'].style.transform = closeUpTransform(shift)
  },
})
