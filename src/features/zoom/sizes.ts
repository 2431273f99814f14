// Computes the size of open pictures: as large as the window allows with the texts below, but never enlarged.
import { type Size, shownSize } from '../../helpers/pictures'

export interface ZoomSizes {
  picture: Size
  /** The width of the texts, which stay readable below narrow pictures. */
  textWidth: number
  box: Size & { marginTop: number; marginLeft: number }
}
const TEXT_WIDTH = 500
const LEAST_HEIGHT = 240
const UNKNOWN: Size = { width: 320, height: 400 }

type Picture = Parameters<typeof shownSize>[0]

export function fit(picture: Picture, room: Size): Size {
  const { width, height } = shownSize(picture)
  const known = width && height ? { width, height } : UNKNOWN
  const scale = Math.max(0, Math.min(1, room.width / known.width, room.height / known.height))
  return { width: Math.round(known.width * scale), height: Math.round(known.height * scale) }
}

/**
 * `free` is the space around the box for the buttons. The picture gets at least half of the height, even with long
 * texts. In low windows, such as those of visitors who enlarge pages fourfold, it gets up to `LEAST_HEIGHT`, and the
 * texts are reached by scrolling.
 */
export function zoomSizes(picture: Picture, screen: Size, free: Size, textHeight: number): ZoomSizes {
  const room = { width: screen.width - free.width, height: screen.height - free.height }
  const least = Math.min(room.height, LEAST_HEIGHT)
  const fitted = fit(picture, { ...room, height: Math.max(room.height - textHeight, room.height / 2, least) })
  const textWidth = Math.min(TEXT_WIDTH, room.width)
  const width = textHeight ? Math.max(fitted.width, textWidth) : fitted.width
  const height = fitted.height + textHeight
  const marginTop = Math.max(free.height / 2, Math.round((screen.height - height) / 2))
  return {
    picture: fitted,
    textWidth,
    box: { width, height, marginTop, marginLeft: Math.round((screen.width - width) / 2) },
  }
}
