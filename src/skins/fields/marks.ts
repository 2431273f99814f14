// Marks for invalid fields: a red "!" beside the field, and a white bubble above it.
import type { Rules } from '../../componentsCore/skin-utils/format'

const invalid = '%[data-state~="invalid"]'

const disc =
  'color:#fff;background:#d00;border:2px solid #fff;border-radius:50%;box-shadow:0 1px 3px rgba(0, 0, 0, 0.5);' +
  'text-align-last:center;font-size:12px;'
const pointer = 'color:#fff;font-size:10px;text-shadow:1px 1px 3px rgba(0, 0, 0, 0.5);'

/** The disc and its pointer, drawn by an element while the field is invalid. */
const besides = (element: string, discPlace: string, pointerPlace: string): Rules => ({
  [`${invalid} ${element}:before`]: `${disc}content:"!";position:absolute;${discPlace}width:20px;height:20px;line-height:20px !important;`,
  [`${invalid} ${element}:after`]: `${pointer}content:"►";position:absolute;${pointerPlace}`,
})

export const badgeAt = {
  /** An empty element in the middle of the left edge. */
  anchor: {
    '%_err': 'position:absolute;top:50%;left:0;height:1px;width:1px;',
    ...besides('%_err', 'top:5px;left:-15px;', 'top:10px;left:8px;'),
  },
  message: (part: string): Rules => besides(part, 'top:2px;left:-23px;', 'top:7px;left:0;'),
  /** The mark is centred on the left edge. With `visible`, it is shown even if the element is hidden. */
  edge: (element: string, visible = ''): Rules => ({
    [`${invalid}${element}:before`]:
      `content:"!";${visible}position:absolute;text-align-last:center;bottom:50%;left:-20px;width:20px;height:20px;` +
      `line-height:20px !important;margin-bottom:-11px;color:#fff;background:#f00;border:2px solid #fff;` +
      `border-radius:50%;box-shadow:0 1px 3px rgba(0, 0, 0, 0.5);font-size:12px;font-weight:bold;`,
    [`${invalid}${element}:after`]:
      `content:"►";${visible}position:absolute;top:auto;right:auto;bottom:50%;left:3px;margin:0 0 -7px -2px;` +
      `${pointer}`,
  }),
}

/** The bubble above the right end of the field. It is transparent until another rule shows it. */
export const bubble =
  '[trns]  opacity:0;pointer-events:none;[rd]  display:inline-block;position:absolute;right:0;bottom:100%;' +
  'width:140px;padding:10px;font-size:13px;line-height:16px;background:#fff;box-shadow:0 1px 3px rgba(0, 0, 0, 0.6);'
export const bubblePointer =
  'content:"▼";position:absolute;bottom:-12px;right:10px;color:#fff;text-shadow:0 1px 3px rgba(0, 0, 0, 0.6);[rd]'
