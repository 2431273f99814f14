// Mixins for components that contain other components of the page.
import { createElement, type VNode } from 'preact'
import type { Style } from '../../layout/baseStyle'
import { defineMixin } from '../defineComponent'
import { type ContentArea, type MeshOverrides, meshSource, renderInlineContentChildren } from '../inlineContent'
import { keys } from '../keys'

/**
 * All fields can be left out. Without `children`, the component's own children are used, while an
 * empty array means that there are none.
 */
export interface ChildrenOptions {
  overrides?: MeshOverrides
  children?: VNode[]
  contentArea?: ContentArea
  contentSkinPartId?: string
}

export const inlineContentMixin = defineMixin({
  statics: { meshContainer: true },
  propTypes: {
    id: keys.Component.id,
    fixedChildrenIDs: keys.Component.fixedChildrenIDs,
    meshParams: keys.Component.meshParams,
    isMeshLayoutMechanism: keys.Layout.isMeshLayoutMechanism,
    isMobileView: keys.isMobileView,
    isResponsive: keys.RendererModel.isResponsive,
    renderMeshChildren: keys.Layout.renderMeshChildren,
  },
  /** In a mesh grid the grid decides the container's size. */
  ignoreDimensions(): boolean {
    // `layoutStyle` in `baseComp` reads this and then leaves `width` and `height` out of the
    // root's style.
    return Boolean(this.props.isMeshLayoutMechanism)
  },
  /** The children at their places. `overrides` change the record from which the grid is made. */
  getChildrenRenderer({ overrides, children, contentArea, contentSkinPartId }: ChildrenOptions = {}): VNode[] {
    const { id, meshParams, isMeshLayoutMechanism, isMobileView } = this.props
    const { isResponsive, fixedChildrenIDs, renderMeshChildren } = this.props
    // Fields listed after the spread win over fields of the same name from `meshSource`. The
    // `children` prop can be missing, a single node or an array, and the `flat` call turns these
    // into [], [node] and a flat array.
    return renderInlineContentChildren({
      ...meshSource(id, meshParams, overrides),
      children: children ?? [this.props.children ?? []].flat(),
      contentArea,
      contentSkinPartId,
      isMeshLayoutMechanism,
      isMobileView,
      isResponsive,
      fixedChildrenIDs,
      renderMeshChildren,
    })
  },
})

/** For headers and footers that can stay in place while the page scrolls. */
export const fixedPositionContainerMixin = defineMixin({
  propTypes: { isMobileView: keys.isMobileView, style: keys.Component.style },
  members: {} as { getRootPosition?(style: unknown): string },
  // The words are kept in the state because `cssStates` in `skinBasedComp` collects `data-state`
  // from state keys that begin with "$".
  getInitialState() {
    return fixedWords(this.props)
  },
  componentWillReceiveProps(next) {
    const words = fixedWords(next)
    // Compares the words and not the style, so a change from 'absolute' to 'relative' sets no
    // state: both give an empty `$fixed`.
    if (words.$mobile !== this.state.$mobile || words.$fixed !== this.state.$fixed) this.setState(words)
  },
  // Without `getRootPosition` the result has no `position` key at all, so spreading it overrides
  // nothing.
  getRootStyle(style?: unknown): object {
    return this.getRootPosition ? { position: this.getRootPosition(style) } : {}
  },
})
/**
 * Both keys are present even when their word is empty. `setState` merges, so a key that was left
 * out would keep its old word after the component stops being fixed.
 */
const fixedWords = ({ isMobileView, style }: { isMobileView: boolean; style: Style }) => ({
  $mobile: isMobileView ? 'mobileView' : '',
  $fixed: style?.position === 'fixed' ? 'fixedPosition' : '',
})

const OverflowWrapper = (props: object): VNode => createElement('div', props)

/** Adds an element that scrolls, for content that can be larger than its container. */
export const overflowWrapperMixin = defineMixin({
  propTypes: {
    id: keys.Component.id,
    isResponsive: keys.RendererModel.isResponsive,
    registerToInnerScroll: keys.Scrollable.registerToInnerScroll,
    unregisterInnerScroll: keys.Scrollable.unregisterInnerScroll,
    layoutContainerClassName: keys.Layout.layoutContainerClassName,
    layoutContainerOverflowWrapperClassName: keys.Layout.layoutContainerOverflowWrapperClassName,
    shouldRenderOverflowWrapper: keys.Layout.shouldRenderOverflowWrapper,
  },
  componentDidMount() {
    if (this.props.shouldRenderOverflowWrapper) this.watchInnerScroll(true)
  },
  componentDidUpdate(before) {
    const isOn = Boolean(this.props.shouldRenderOverflowWrapper)
    // Both sides are compared as booleans, so going from undefined to false doesn't count as a
    // change and unregisters nothing.
    if (Boolean(before.shouldRenderOverflowWrapper) !== isOn) this.watchInnerScroll(isOn)
  },
  componentWillUnmount() {
    if (this.props.shouldRenderOverflowWrapper) this.watchInnerScroll(false)
  },
  watchInnerScroll(isOn: boolean) {
    const { id, registerToInnerScroll, unregisterInnerScroll } = this.props
    // The selector must match the end of the id that `getInlineContent` gives the wrapper: 'comp1'
    // becomes 'comp1overflowWrapper'.
    if (isOn) registerToInnerScroll?.(id, '[id$=overflowWrapper]')
    else unregisterInnerScroll?.(id)
  },
  // Returns a copy in which `className` is replaced, even if `content` had one. `wrap` is a pair
  // of component and props, added only if the wrapper is wanted.
  getInlineContent(content: object): Record<string, unknown> {
    const { id, layoutContainerOverflowWrapperClassName: className } = this.props
    const wrap = [OverflowWrapper, { id: `${id}overflowWrapper`, className }]
    return {
      ...content,
      className: this.props.layoutContainerClassName,
      ...(this.props.shouldRenderOverflowWrapper && { wrap }),
    }
  },
})
