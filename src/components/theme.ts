// Writes the theme's colours and fonts as CSS classes, which formatted texts use.
import { defineComponent, keys } from '../componentsCore'
import { themeColorsCss, themeFontsCss } from '../helpers/look/themeCss'
import { styleElement } from '../model-runtime'

export const ThemeRenderer = defineComponent({
  displayName: 'ThemeRenderer',
  statics: { compType: 'wysiwyg.viewer.components.ThemeRenderer' },
  propTypes: { colorsMap: keys.Theme.colorsMap, fontsMap: keys.Fonts.fontsMap },
  // Without colours nothing is written, not even the fonts, because their CSS needs the colours
  // too. Without fonts the colours are still written.
  render(): unknown {
    const { colorsMap, fontsMap } = this.props
    if (!colorsMap) return null
    return [
      styleElement(themeColorsCss(colorsMap), { key: 'theme_colors', 'data-styleid': 'theme_colors' }),
      fontsMap &&
        styleElement(themeFontsCss(fontsMap, colorsMap), { key: 'theme_fonts', 'data-styleid': 'theme_fonts' }),
    ]
  },
})
