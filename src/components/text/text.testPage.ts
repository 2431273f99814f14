// Draws formatted texts.
import { createElement, render } from 'preact'
import { componentClass, skinsMap } from '../../componentsCore'
import { completeAllElements } from '../../model-runtime/binding/elements'
import { richTextSkins } from '../../skins/texts/everyday'
import { addPhoneTexts } from './adjustments'
import { WRichText } from './RichText'

completeAllElements()
// `markupOf` leaves texts unadapted on phones as long as `phoneTexts.changeFor` is not set, so
// this has to run before the first text is drawn.
addPhoneTexts()

export interface Text {
  text?: string
  [prop: string]: unknown
}

skinsMap.addBatch(richTextSkins)

/**
 * Nine fonts, so that `font_8` exists, with a size of 30px. Its colour needs sixteen entries in
 * the list below.
 */
const fontsMap = Array.from({ length: 9 }, () => 'normal normal normal 30px/1.4em lora {color_15}')
const colorsMap = Array.from({ length: 16 }, () => '#AA0000')

/** The markup of each text in the page. */
export const markupsOf = (texts: Text[]): string[] =>
  texts.map(({ text, data, ...props }) => {
    // The given props come last and replace whole values: a row with its own `style` loses the
    // default width and height.
    const all = {
      id: 't',
      styleId: 's',
      skin: 'wysiwyg.viewer.skins.WRichTextNewSkin',
      scale: 1,
      colorsMap,
      fontsMap,
      style: { width: 300, height: 200 },
      compProp: {},
      compData: { text, ...(data as object) },
      ...props,
    }
    // Removes the previous text first, so that no component or element is reused for the next one.
    render(null, document.body)
    render(createElement(componentClass(WRichText) as any, all), document.body)
    return document.body.innerHTML
  })
