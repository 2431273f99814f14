// The component for open pictures. Its skin decides the look of the dialog and of the picture in it.
import type { VNode } from 'preact'
import { defineComponent, getDorvoTypesByDefinition } from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import type { DataItem } from '../../page/records'
import type { Way } from './dialog'
import { ImageZoomDisplayer } from './ImageZoomDisplayer'
import { MediaZoom } from './MediaZoom'
import { type ZoomSizes, zoomSizes } from './sizes'
import { mediaZoomWrapperMixin } from './wrapper'
import type { ZoomProps } from './zoomProps'

interface Handlers {
  toggleButtons(event: Event): void
  goToNextItem(event: Event): void
  goToPrevItem(event: Event): void
}
/** The part of the window, on either side, in which the button for the next or previous picture takes clicks. */
const SIDE = 0.33

export const ImageZoom = defineComponent({
  displayName: 'ImageZoom',
  statics: { compType: 'wysiwyg.components.imageZoom' },
  mixins: [mediaZoomWrapperMixin],
  propTypes: { ...getDorvoTypesByDefinition(ImageZoomDisplayer), ...getDorvoTypesByDefinition(MediaZoom) },
  given: {} as { zoom: ZoomProps; galleryCompId?: string },
  getInitialState: () => ({ textHeight: 0 }),

  componentWillMount() {
    // Long texts must scroll. The page behind the dialog doesn't.
    this.enableInnerScrolling = true
  },
  componentDidMount() {
    this.props.zoom.report('opened')
  },

  index(): number {
    return this.props.zoom.items.findIndex(({ id }) => id === this.props.compData?.id)
  },
  getPrevAndNextState(): Way {
    const { items } = this.props.zoom
    if (items.length < 2) return {}
    const at = this.index()
    return { prev: items.at(at - 1)!.id, next: items[(at + 1) % items.length]!.id }
  },
  actualNavigateToItem(id: string) {
    const { items, showItem } = this.props.zoom
    const next = items.find(item => item.id === id)
    if (next) showItem(next)
  },
  isDataChanged: (before: any, now: any): boolean => before.compData?.id !== now.compData?.id,

  getChildZoomComponentType: (): string => 'wysiwyg.viewer.components.MediaZoom',
  getChildZoomExtraProps(): object {
    return { galleryCompId: this.props.galleryCompId, imageIndex: this.index() }
  },

  sizes(free: Size): ZoomSizes {
    return zoomSizes(this.props.compData as object, this.props.zoom.screen, free, this.state.textHeight)
  },
  getBoxDimensions(free: Size): object {
    // On desktops the buttons reach far over the picture, and would keep people from saving it.
    return { ...this.sizes(free).box, padding: 0, zIndex: 1 }
  },
  getChildComp({ toggleButtons, goToNextItem, goToPrevItem }: Handlers, free: Size): VNode | null {
    const { id, compData, zoom, isTouchDevice } = this.props
    const { prev, next } = this.getPrevAndNextState()
    const step = (event: MouseEvent): void =>
      event.clientX < SIDE * zoom.screen.width ? goToPrevItem(event) : goToNextItem(event)
    return this.createChildComponent(compData, 'wysiwyg.components.ImageZoomDisplayer', 'imageItem', {
      // The dialog itself already has the id with one item id.
      id: `${id}${compData!.id}${compData!.id}`,
      ref: 'displayer',
      key: 'displayer',
      sizes: this.sizes(free),
      neighbours: zoom.items.filter(item => item.id === next || item.id === prev),
      sizesOf: (item: DataItem, textHeight: number) => zoomSizes(item as object, zoom.screen, free, textHeight),
      zoom,
      onPictureClick: isTouchDevice ? toggleButtons : step,
      onTextHeight: (textHeight: number) => textHeight !== this.state.textHeight && this.setState({ textHeight }),
    })
  },
})
