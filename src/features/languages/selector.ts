// The menu of the site's languages. The browser's own list serves phones, keyboards and screen readers alike.
import { createElement, type VNode } from 'preact'
import { defineComponent, keys, rowsOf, skinBasedComp } from '../../componentsCore'
import { lateKeys } from '../../componentsCore/latePropKeys'
import { color, el, font, size, skin } from '../../componentsCore/skin-utils/format'
import type { SiteLanguage } from '../../page/records'

/**
 * Both the key of `skins` and the default skin name, which have to agree for the component to find
 * its styles.
 */
const SKIN = 'wysiwyg.viewer.skins.LanguageSelectorSkin'
const skins = {
  [SKIN]: skin({
    parts: [el('div#list')],
    params: { bg: color('transparent'), txt: color('inherit'), brd: color('transparent'), rd: size('2px'), fnt: font('font_8') },
    css: {
      '%list,% select': 'width:100%;height:100%;',
      '% select': 'font:[fnt];color:[txt];background:[bg];border:1px solid [brd];border-radius:[rd];cursor:pointer;padding:0 4px;',
    },
  }),
}

export const LanguageSelector = defineComponent({
  displayName: 'LanguageSelector',
  statics: { compType: 'wysiwyg.viewer.components.LanguageSelector' },
  mixins: [skinBasedComp],
  propTypes: {
    languages: lateKeys.RendererModel.multilingual.languages, currentLanguage: keys.RendererModel.multilingual.currentLanguage,
    choose: lateKeys.RendererModel.multilingual.setCurrentLanguageCode,
  },
  getDefaultSkinName: () => SKIN,
  getSkinProperties() {
    const { languages, currentLanguage, choose, compData } = this.props
    // Only the exact status `Inactive` hides a language, so one without a status is still offered.
    const offered = (languages as readonly (SiteLanguage & { localizedName?: string })[]).filter(({ status }) => status !== 'Inactive')
    // `lang` lets screen readers pronounce each name in its own language. A language without
    // `localizedName` shows its code, such as `de`.
    const options = offered.map(({ languageCode, localizedName }): VNode<any> =>
      createElement('option', { key: languageCode, value: languageCode, lang: languageCode } as object, localizedName ?? languageCode),
    )
    // The value is the current language's code and has to equal that of an option to preselect it,
    // which is why both use `languageCode`.
    const select = createElement('select', {
      'aria-label': compData?.['label'] || 'Language', value: currentLanguage?.languageCode,
      // The chosen option's value is a language code, so it can be passed on as it is. The shown
      // language follows once `currentLanguage` changes.
      onChange: (event: Event) => choose((event.target as HTMLSelectElement).value),
    } as object, options)
    return { '': {}, list: { children: select } }
  },
})
/**
 * Each row gets the skins defined above, so the component and its styles arrive together.
 */
export const components = rowsOf([LanguageSelector]).map(row => ({ ...row, skins }))
