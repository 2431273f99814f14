// Draws the widget of an application inside the page. A widget that is missing or broken leaves a note in its place, and
// the rest of the page goes on.
import type { ComponentType } from 'preact'
import {
  createChildComponentMixin,
  customSkinBasedComp,
  defineComponent,
  getCompCss,
  keys,
  skinBasedComp,
} from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { blockOuterScrollMixin } from '../../componentsCore/mixins/blockOuterScroll'
import { growingMixin } from '../../componentsCore/mixins/growing'
import { nextTask } from '../../frames/nextTask'
import { mergeDeep } from '../../model-runtime'
import { elementWith } from '../../model-runtime/binding/elements'
import type { ApplicationEntry } from '../../page/records'
import { FRAMES, NATIVE_WIDGET } from '../../view-model/structure/componentTypes'

type Act = (...args: any[]) => unknown
/** How site code waits for an event of its widget. */
interface Awaited {
  callbackId: unknown
  contextId: string
}
type Events = Readonly<Record<string, Awaited>>
interface ControllerProps {
  events?: Events
  quvCodeProps?: object
}

/** "cart.add" is the function `add` in the record `cart`. */
function nested(acts: readonly (readonly [name: string, act: Act])[]): object {
  return acts.reduce<object>((all, [name, act]) => {
    const [first = '', ...rest] = name.split('.')
    return mergeDeep(all, Object.fromEntries([[first, rest.length ? { [rest.join('.')]: act } : act]]))
  }, {})
}

const scrolling = ['wheel', 'touchmove']

const SKIN = 'wysiwyg.viewer.skins.TPAWidgetNativeSkin'

/**
 * The rules that the widget brings along, and those of the note in its place. Its own style may name the skin of a
 * frame.
 */
const customCssFunc = Object.assign(
  (_: unknown, props: Record<string, any>, styleId: string, _own: unknown, className: string) => {
    const getStyleData = (id: string): object => ({ ...props['getStyleData'](id), skin: SKIN })
    const sheets = [
      getCompCss(styleId, { ...props, getStyleData }, className),
      props['getWidgetCss']?.(styleId, props, className),
    ]
    return { [styleId]: sheets.flatMap(sheet => Object.values(sheet ?? {})).join('\n') }
  },
  { cssTypes: { getWidgetCss: keys.NativeComponentDorvoTypes.getCompCssFunc } },
)
const customFontsFunc = Object.assign(
  ({ widgetStyle }: Record<string, any>): string[] =>
    Object.values<any>(widgetStyle?.styleParams.fonts ?? {}).flatMap(font =>
      font?.fontStyleParam && font.family ? [font.family] : [],
    ),
  { fontsTypes: { widgetStyle: keys.NativeComponentDorvoTypes.widgetStyle } },
)

export const TPAWidgetNative = defineComponent({
  statics: { compType: NATIVE_WIDGET, ...customSkinBasedComp({ customCssFunc, customFontsFunc }).statics },
  mixins: [skinBasedComp, createChildComponentMixin, blockOuterScrollMixin, growingMixin],
  propTypes: {
    component: keys.NativeComponentDorvoTypes.getComponent,
    widgetStyle: keys.NativeComponentDorvoTypes.widgetStyle,
    formFactor: keys.NativeComponentDorvoTypes.formFactor,
    viewMode: keys.NativeComponentDorvoTypes.viewMode,
    appLoadBI: keys.NativeComponentDorvoTypes.appLoadBI,
    controllerProps: keys.NativeComponentDorvoTypes.compProps,
    handleEvent: keys.NativeComponentDorvoTypes.handleEvent,
    services: keys.NativeComponentDorvoTypes.feskComponents,
    LazySentry: keys.NativeComponentDorvoTypes.LazySentry,
    reportFault: keys.NativeComponentDorvoTypes.reportFault,
    getApplication: keys.getClientSpecMapEntry,
    texts: keys.NativeComponentDorvoTypes.deadComponentTranslations,
    accessibilityEnabled: keys.isVisualFocusEnabled,
    isInSSR: keys.isInSSR,
    isResponsive: keys.RendererModel.isResponsive,
    pageId: keys.Component.pageId,
    handleAction: keys.Behaviors.handleAction,
    windowScrollEvent: keys.SiteAspects.windowScrollEvent,
    registerReLayoutPending: keys.Layout.registerReLayoutPending,
  },
  members: {} as { scrollSubscribers: Act[]; didLayoutSubscribers: Act[]; isBlockingScroll?: boolean },
  getDefaultSkinName: () => SKIN,
  getInitialState(): { hasFailed: boolean; isMounted: boolean } {
    return { hasFailed: false, isMounted: false }
  },

  componentWillMount() {
    this.scrollSubscribers = []
    this.didLayoutSubscribers = []
  },
  componentDidMount() {
    this.setState({ isMounted: true })
    if (this.isBlockingScroll) this.blockScroll()
  },
  componentDidCatch(error: unknown) {
    this.props.reportFault(error)
    this.setState({ hasFailed: true })
  },
  componentWillUnmount() {
    if (this.scrollSubscribers.length) this.props.windowScrollEvent?.unregisterToScroll(this)
  },
  componentDidLayout() {
    this.tellLaidOut()
  },
  tellLaidOut() {
    for (const act of this.didLayoutSubscribers) this.attempt(act)
  },
  /** On responsive sites no layout runs: what is below has made room already. */
  makeRoom() {
    const { id, isResponsive, registerReLayoutPending } = this.props
    if (isResponsive) void nextTask().then(this.tellLaidOut)
    else registerReLayoutPending(id)
  },
  onScroll(event: unknown) {
    for (const act of this.scrollSubscribers) this.attempt(act, event)
  },
  /** What the widget does later must not stop the page either. */
  attempt(act: Act, ...args: unknown[]) {
    try {
      act(...args)
    } catch (error) {
      this.props.reportFault(error)
    }
  },

  // ---- What the widget can ask for

  registerToScroll(act: Act) {
    if (!this.scrollSubscribers.length) this.props.windowScrollEvent?.registerToScroll(this)
    this.scrollSubscribers.push(act)
  },
  registerToComponentDidLayout(act: Act) {
    this.didLayoutSubscribers.push(act)
  },
  /** Keeps the page still while the visitor scrolls in the widget. It may ask before it is on the page. */
  blockScroll() {
    this.isBlockingScroll = true
    const root = document.getElementById(this.props.id)
    for (const type of scrolling) root?.addEventListener(type, this.blockOuterScroll as never, { passive: false })
  },
  unblockScroll() {
    this.isBlockingScroll = false
    const root = document.getElementById(this.props.id)
    for (const type of scrolling) root?.removeEventListener(type, this.blockOuterScroll as never)
  },

  // ---- Its props

  getControllerProps(): ControllerProps {
    const { controllerProps, compData } = this.props
    const given = controllerProps as ControllerProps
    return given.events && given.quvCodeProps ? given : ((compData ?? {}) as ControllerProps)
  },
  createEventHandlers(events: Events): object {
    const { handleEvent } = this.props
    return nested(
      Object.entries(events).map(([name, { callbackId, contextId }]) => [
        name,
        (...eventArgs) => handleEvent({ callbackId, contextId, eventArgs }),
      ]),
    )
  },
  /** Without site code, the actions that the owner has set in the editor answer. */
  createActionHandlers(): object {
    const { compActions = {}, handleAction } = this.props
    return nested(
      Object.values<any>(compActions).map(action => [
        String(action.name),
        (...args) => handleAction(action, { payload: JSON.stringify(args) }),
      ]),
    )
  },
  getCompProps(): object {
    const { props } = this
    const { quvCodeProps = {}, events } = this.getControllerProps()
    const host = {
      style: props.widgetStyle,
      id: props.id,
      viewMode: props.viewMode,
      formFactor: props.formFactor,
      dimensions: props.style,
      appLoadBI: props.appLoadBI,
      registerToComponentDidLayout: this.registerToComponentDidLayout,
      registerToScroll: this.registerToScroll,
      raven: props.services.raven,
      styleId: props.styleId,
      pageId: props.pageId,
      // Widgets are drawn when the site is ready.
      onSiteReady: (act: Act) => this.attempt(act),
      accessibilityEnabled: props.accessibilityEnabled,
      blockScroll: this.blockScroll,
      unblockScroll: this.unblockScroll,
      updateLayout: this.makeRoom,
      Effect: props.services.Effect,
      LazySentry: props.LazySentry,
      isScrollExperimentOpen: props.isExperimentOpen('bv_restoreScroll'),
    }
    const base = props.isExperimentOpen('sv_addPropsToHostInNativeComponent') ? { host } : { ...host, host }
    return [quvCodeProps, events ? this.createEventHandlers(events) : this.createActionHandlers()].reduce(
      (all, more) => mergeDeep(all, more),
      base,
    )
  },

  /** The server keeps a room of the designed height, and adoption doesn't mend styles. So the height follows later. */
  rootStyle(): object {
    const { isResponsive, isExperimentOpen } = this.props
    if (!this.state.isMounted) return {}
    const isCut = isResponsive && !isExperimentOpen('bv_removeResponsiveOoiOverflow')
    return { height: '', overflow: isCut ? 'hidden' : 'initial' }
  },
  getSkinProperties() {
    const { component, isInSSR, structure, compData, getApplication, texts } = this.props
    const style = this.rootStyle()
    if (component && !this.state.hasFailed) {
      return { '': { style, children: elementWith(component as ComponentType, this.getCompProps()) } }
    }
    if (isInSSR) return { '': { 'data-is-empty': true } }
    const { width, height } = structure?.layout ?? {}
    const application = getApplication(String(compData?.['applicationId'])) as Partial<ApplicationEntry> | undefined
    const name = application?.appDefinitionName ?? ''
    const type = `${NATIVE_WIDGET}Deadcomp`
    return {
      '': {
        style,
        children: this.createChildComponent(
          { id: 'dead', width, height, name, texts },
          type,
          'TPAWidgetNativeDeadcomp',
        ),
      },
    }
  },
})

/** Narrower notes show only their icon. */
const NARROW = 224

/** The note in place of a widget: an icon beside the name of the application. */
export const TPAWidgetNativeDeadcomp = defineComponent({
  statics: { compType: `${FRAMES}.TPAWidgetNativeDeadcomp` },
  mixins: [skinBasedComp],
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPAWidgetNativeDeadcompSkin',
  getSkinProperties() {
    const { width = NARROW, height, name, texts } = this.props.compData as Record<string, any>
    const contentWidth = width < NARROW ? 22 : 206
    const text = (template: string) => ({
      style: { display: width < NARROW ? 'none' : 'inherit' },
      children: element('span', {}, ` ${template.replace('<%= app_name %>', () => name)} `),
    })
    return {
      // In a low place, it is as high as its texts.
      '': { style: { minHeight: height, backgroundColor: 'rgba(255, 255, 255, .9)' } },
      content: {
        style: {
          display: 'table-cell',
          verticalAlign: 'middle',
          paddingLeft: (width - contentWidth) / 2 - 17,
          height,
          width: contentWidth,
        },
      },
      textTitle: text(texts.title),
      text: text(texts.text),
    }
  },
})
