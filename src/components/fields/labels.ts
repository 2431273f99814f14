// The label above a form field: its style, its mark for required fields, and its height.
import { type ComponentInLayout, setStyle, type TextHeight } from '../../layout/layouter'
import type { DataItem } from '../../page/records'

type Fields = Readonly<Record<string, any>> | null | undefined
type Style = Record<string, string | number | undefined>

const MIN_INPUT_HEIGHT = 25
const INPUT_HEIGHT = 42
const MARGIN = 14
const SMALLEST_ON_PHONES = 16

const marginOf = (compProp: Fields): number =>
  typeof compProp?.['labelMargin'] === 'number' ? compProp['labelMargin'] : MARGIN
const alignmentOf = (compProp: Fields): string | undefined =>
  compProp?.['textAlignment'] ?? compProp?.['filesAlignment']

/** The label's padding: the owner's value on the side where the text begins, and a fixed one on the other. */
export function paddingOf(compProp: Fields): Style {
  const padding = compProp?.['labelPadding']
  const alignment = alignmentOf(compProp)
  if (alignment === 'left') return { paddingLeft: padding, paddingRight: '20px' }
  return alignment === 'right' ? { paddingRight: padding, paddingLeft: '20px' } : {}
}

/** The owner's distance between the text of a field and its edge. A centred text has none. */
export function textPaddingOf(alignment: string | undefined, padding: number | undefined): Style {
  if (alignment === 'left') return { paddingLeft: padding }
  return alignment === 'right' ? { paddingRight: padding } : {}
}

interface Labelled {
  id: string
  /** The name of the skin part that the label belongs to. */
  field: string
  compData: DataItem | null
  compProp: Fields
  font: { fontSize?: string }
  isMobileView: boolean | undefined
}
export function labelPart({ id, field, compData, compProp, font, isMobileView }: Labelled): object {
  const fontSize = Math.max(SMALLEST_ON_PHONES, Number.parseInt(font.fontSize ?? '', 10) || 0)
  const alignment = alignmentOf(compProp)
  return {
    children: compData?.['label'],
    htmlFor: id + field,
    style: {
      ...paddingOf(compProp),
      ...(isMobileView ? { fontSize: `${fontSize}px` } : font),
      display: compData?.['label'] ? 'inline-block' : 'none',
      marginBottom: marginOf(compProp),
      textAlign: alignment,
      direction: alignment === 'right' ? 'rtl' : 'ltr',
    },
  }
}

/** Whether the mark for required fields is shown. It needs a label, and a colour from the owner. */
export const showsRequired = (compData: DataItem | null, compProp: Fields, style: Fields): boolean => {
  const color = style?.['txtlblrq']
  return Boolean(color && color !== 'transparent' && compData?.['label'] && compProp?.['required'])
}

/**
 * The height of a field with its label. `undefined` if it has neither a label nor a set height. Then the field
 * keeps its designed height.
 */
export function labelledHeight(
  label: string | undefined,
  labelHeight: number,
  compProp: Fields,
  isMobileView: boolean,
): number | undefined {
  const designed = (isMobileView && compProp?.['inputHeightMobile']) || compProp?.['inputHeight']
  if (!label) return designed ? Math.max(MIN_INPUT_HEIGHT, designed) : undefined
  return Math.max(MIN_INPUT_HEIGHT, designed || INPUT_HEIGHT) + marginOf(compProp) + labelHeight
}

/** The same height on the server, so that nothing below the field moves when the viewer starts. */
export function foreseeLabelled(component: ComponentInLayout, textHeight: TextHeight): void {
  const { id, layout, measures, node, site, structure, part } = component
  const text = site.item(structure, 'dataQuery')?.['label']
  const label = part('label')
  // Style sheets write the mark of required fields, which can take a line of its own.
  const mark = node.ownerDocument.createTextNode(/_required(?: |$)/.test(node.className) ? ' *' : '')
  label?.append(mark)
  const height = text && label ? textHeight(label, layout.width ?? 0) : 0
  mark.remove()
  if (height === undefined) return
  const whole = labelledHeight(text, Math.round(height), site.item(structure, 'propertyQuery'), site.isMobileView)
  if (whole === undefined) return
  measures.height[id] = whole
  // In a grid nobody else writes it.
  setStyle(node, { height: whole })
}

export function measureLabelled({ structure, site, part }: ComponentInLayout): number | undefined {
  const label = site.item(structure, 'dataQuery')?.['label']
  return labelledHeight(
    label,
    part('label')?.offsetHeight ?? 0,
    site.item(structure, 'propertyQuery'),
    site.isMobileView,
  )
}
