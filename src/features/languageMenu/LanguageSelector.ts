// The menu of the site's languages. It is a plain `select`, which works well with phones, keyboards and screen readers.
import { createElement, type VNode } from 'preact'
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { ownNameOf } from '../../helpers/visitor/ownNames'

export const LanguageSelector = defineComponent({
  displayName: 'LanguageSelector',
  statics: { compType: 'wysiwyg.viewer.components.LanguageSelector' },
  mixins: [skinBasedComp],
  propTypes: {
    languages: keys.RendererModel.multilingual.languages,
    currentLanguage: keys.RendererModel.multilingual.currentLanguage,
    choose: keys.RendererModel.multilingual.setCurrentLanguageCode,
    translate: keys.Accessibility.getTranslatedAriaLabel,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.LanguageSelectorSkin',

  /** The visitor may have chosen before the viewer was there. After "back", the browser may show an older choice. */
  componentDidMount() {
    const list = this.refs.list?.querySelector('select')
    const served = [...(list?.options ?? [])].find(option => option.defaultSelected)
    if (!served || served.selected) return
    if (navigator.userActivation?.hasBeenActive) this.choose(list!)
    else served.selected = true
  },

  choose(list: HTMLSelectElement) {
    // Where the other language has a page of its own, "back" may show this one again as it was left.
    const showOwn = (): void => void (list.value = this.props.currentLanguage?.languageCode ?? '')
    window.addEventListener('pagehide', showOwn, { once: true })
    this.props.choose(list.value)
  },

  getSkinProperties() {
    const { languages, currentLanguage, compData, translate } = this.props
    const offered = languages.filter(({ status }) => status !== 'Inactive')
    const options = offered.map(
      ({ languageCode }): VNode<any> =>
        createElement(
          'option',
          { key: languageCode, value: languageCode, lang: languageCode } as object,
          ownNameOf(languageCode) || languageCode,
        ),
    )
    const select = createElement(
      'select',
      {
        'aria-label': compData?.['label'] || translate('AriaLabels', 'LanguageSelector_AriaLabel', 'Language'),
        value: currentLanguage?.languageCode,
        onChange: (event: Event) => this.choose(event.target as HTMLSelectElement),
      } as object,
      options,
    )
    // With only one language there is nothing to choose.
    return { '': {}, list: { children: offered.length > 1 && select } }
  },
})
