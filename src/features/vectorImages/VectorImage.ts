// Vector drawings, with the colours that the owner has set.
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { color, el, size, skin } from '../../componentsCore/skin-utils/format'
import { styleElement } from '../../model-runtime/binding/styleNode'

const fill = 'display:block;width:100%;height:100%;'
/**
 * Both skins nest this part in the link, and both components fill it under the key "svg".
 */
const holder = el('div#svg')
const SHAPE_SKIN = 'vectorImages.shape'
const DRAWING_SKIN = 'wysiwyg.viewer.skins.VectorImageSkin'
/** Lines keep their width when a drawing is scaled, except in the owner's own uploads. */
const css = {
  '%link,%svg': fill,
  '% svg': `${fill}overflow:visible;`,
  '%:not([data-preserve-viewbox]) svg *': 'vector-effect:non-scaling-stroke;',
}
/**
 * The shape skin sets its colours on the holder, not on the drawing. SVG elements inherit fill and
 * stroke, so shapes without colours of their own take those of the style, and a style that sets
 * none gets the defaults given here.
 */
export const shapeSkins = {
  [DRAWING_SKIN]: skin({ parts: [el('a#link', {}, holder)], css }),
  [SHAPE_SKIN]: skin({
    parts: [el('a#link', {}, holder)],
    params: { fillcolor: color('#242323'), stroke: color('transparent'), strokewidth: size('0') },
    css: { ...css, '%svg': `${fill}fill:[fillcolor];stroke:[stroke];stroke-width:[strokewidth];` },
  }),
}

const drawing = keys.VectorImage
/**
 * What both components need. Each adds its own source for the drawing.
 */
const propTypes = { link: drawing.link, compData: keys.Component.compData }

/** Without a link, the part is a plain element that can't be focused. */
const linkPart = (link: object | null | undefined): object => link ?? { parentConst: 'div' }

export const VectorImage = defineComponent({
  displayName: 'VectorImage',
  statics: { compType: 'wysiwyg.viewer.components.VectorImage' },
  mixins: [skinBasedComp],
  propTypes: {
    ...propTypes,
    svgId: drawing.svgId,
    svgString: drawing.svgString,
    shapeStyle: drawing.shapeStyle,
    flipTransformStyle: drawing.flipTransformStyle,
    overrideColorsAsCss: drawing.overrideColorsAsCss,
    preserveViewBox: drawing.preserveViewBox,
  },
  getDefaultSkinName: () => DRAWING_SKIN,

  getSkinProperties() {
    const {
      compProp,
      flipTransformStyle,
      id,
      link,
      overrideColorsAsCss,
      preserveViewBox,
      shapeStyle,
      svgId,
      svgString,
    } = this.props
    // Each rule is limited to this component: for the id "a", "path{fill:red}" becomes [id="a"]
    // path{fill:red}. The prefix goes before the first selector only, so a rule mustn't contain a
    // list of selectors. Ids that start with a digit work too, because the id is a quoted
    // attribute value.
    const rules = overrideColorsAsCss.map(rule => `[id=${JSON.stringify(id)}] ${rule}`).join('')
    // The empty key stands for the root element. Either source of preserveViewBox sets the
    // attribute that switches off the rule for constant line widths above. The style element is
    // added only if there are rules. The flip is spread last, so it wins where both styles set the
    // same property.
    return {
      '': {
        'data-svg-id': svgId,
        'data-display-mode': compProp?.['displayMode'],
        'data-strokewidth': shapeStyle['strokeWidth'] ?? 0,
        ...((preserveViewBox || compProp?.['preserveViewBox']) && { 'data-preserve-viewbox': 'preserve' }),
        ...(rules && { addChildren: styleElement(rules, { key: 'colors' }) }),
      },
      link: linkPart(link),
      svg: { style: { ...shapeStyle, ...flipTransformStyle }, dangerouslySetInnerHTML: { __html: svgString } },
    }
  },
})

/** The older component, whose skin is the name of the drawing. */
export const SvgShape = defineComponent({
  displayName: 'SvgShape',
  statics: { compType: 'wysiwyg.viewer.components.svgshape.SvgShape' },
  mixins: [skinBasedComp],
  propTypes: { ...propTypes, shape: keys.VectorImage.legacySvgString },
  getDefaultSkinName: () => SHAPE_SKIN,

  // The skin's name serves as the id of the drawing. Colours come from the parameters of the skin,
  // so no rules are added here, and a missing shape leaves the part empty.
  getSkinProperties() {
    const { compProp, link, shape, skin } = this.props
    return {
      '': { 'data-svg-id': skin, 'data-display-mode': compProp?.['displayMode'] },
      link: linkPart(link),
      svg: { dangerouslySetInnerHTML: { __html: shape ?? '' } },
    }
  },
})
