// The component around a zoom dialog. It passes keys on to the dialog, and knows which item is open and which comes
// next. Installed applications build theirs on this mixin too.
import {
  createChildComponentMixin,
  defineMixin,
  keys,
  required,
  type SkinProperties,
  skinBasedComp,
} from '../../componentsCore'
import type { DialogProps, Way } from './dialog'

interface Dialog {
  closeMediaZoom(): void
  clickOnPreviousButton(): void
  clickOnNextButton(): void
}
export const PHONE_ZOOM = 'wysiwyg.viewer.components.MobileMediaZoom'

export const mediaZoomWrapperMixin = defineMixin({
  mixins: [skinBasedComp, createChildComponentMixin],
  propTypes: {
    compData: required(keys.Component.compData),
    windowKeyboardEvent: keys.SiteAspects.windowKeyboardEvent,
    windowTouchEvents: keys.SiteAspects.windowTouchEvents,
  },
  given: {} as { closeFunction(): void },
  members: {} as {
    enableInnerScrolling?: boolean
    getChildZoomComponentType(): string
    getChildZoomExtraProps?(): object
    getPrevAndNextState(): Way | undefined
    actualNavigateToItem: DialogProps['actualNavigateToItemFunc']
    getBoxDimensions(...sizes: any[]): object
    getChildComp: DialogProps['getChildCompFunc']
    isDataChanged: DialogProps['isDataChangedFunc']
  },
  componentDidMount() {
    const { windowKeyboardEvent, windowTouchEvents } = this.props
    const { prev, next } = this.getPrevAndNextState() ?? {}
    windowKeyboardEvent.registerToEscapeKey(this)
    windowTouchEvents.registerToWindowTouchEvent('touchMove', this)
    if (next) windowKeyboardEvent.registerToArrowRightKey(this)
    if (prev) windowKeyboardEvent.registerToArrowLeftKey(this)
  },
  componentWillUnmount() {
    this.props.windowKeyboardEvent.unRegisterKeys(this)
    this.props.windowTouchEvents.unregisterFromWindowTouchEvent('touchMove', this)
  },
  zoomChild(): Dialog | undefined {
    return this.refs[this.props.compData?.id ?? '']
  },
  closeMediaZoom() {
    this.zoomChild()?.closeMediaZoom()
  },
  onEscapeKey() {
    this.closeMediaZoom()
  },
  onArrowLeftKey() {
    this.zoomChild()?.clickOnPreviousButton()
  },
  onArrowRightKey() {
    this.zoomChild()?.clickOnNextButton()
  },
  onWindowTouchMove(event: Event) {
    if (this.enableInnerScrolling) return
    event.preventDefault()
    event.stopPropagation()
  },
  getSkinProperties(): SkinProperties {
    const { compData, closeFunction } = this.props
    const type = this.getChildZoomComponentType()
    const dialog =
      compData &&
      this.createChildComponent(compData, type, 'mediaZoom', {
        // The same dialog stays while the open item changes.
        ref: compData.id,
        key: 'mediaZoom',
        closeFunction,
        enableInnerScrolling: Boolean(this.enableInnerScrolling),
        actualNavigateToItemFunc: this.actualNavigateToItem,
        getBoxDimensionsFunc: this.getBoxDimensions,
        getChildCompFunc: this.getChildComp,
        getPrevAndNextStateFunc: this.getPrevAndNextState,
        isDataChangedFunc: this.isDataChanged,
        ...this.getChildZoomExtraProps?.(),
      })
    const position = type === PHONE_ZOOM ? 'static' : 'absolute'
    // At the page's end, it would give a page that is lower than the window a scroll bar.
    return { '': { children: dialog, style: { top: 0, width: '100%', height: '100%', position } } }
  },
})
