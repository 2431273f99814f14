// The subscribe form: a field and a button that no page holds, created by their type names.
// One file brings several modules. The one with the package's name comes last and is the package.
define('subscribeForm/skins', [], function () {
  // The names in the tree are the keys that the form's `getSkinProperties` fills, and `%` in the
  // style sheet refers to them too. The message stays in the tree while it is empty, because a
  // screen reader announces a `status` when its text changes.
  return {
    'wysiwyg.common.components.subscribeform.viewer.skins.SubscribeFormSkin': {
      react: [
        [
          'form',
          'wrapper',
          [],
          {},
          ['div', 'emailInput', [], {}],
          ['div', 'submitButton', [], {}],
          ['p', 'message', [], { role: 'status' }],
        ],
      ],
      exports: {
        emailInput: { skin: 'wysiwyg.viewer.skins.input.TextInputSkin' },
        submitButton: { skin: 'wysiwyg.viewer.skins.button.BasicButton' },
      },
      css: {
        '%emailInput': 'position:relative;height:40px;',
        '%submitButton': 'position:relative;height:44px;margin-top:10px;',
      },
    },
  }
})

// `components` has no parameter, but AMD still loads it before this function runs. That matters as
// `propTypesOf` asks the registrar for two classes right here, not at the first render.
define('subscribeForm/form', ['coreUtils', 'dorvo-components', 'componentsCore', 'components'], function (
  coreUtils,
  library,
  core,
) {
  const keys = library.dorvoTypesDefinitions
  const field = 'wysiwyg.viewer.components.inputs.TextInput'
  const button = 'wysiwyg.viewer.components.SiteButton'
  // Collects the props that a child's class declares, so that the form receives them too and can
  // supply its children. The form's own entries follow the spreads and win where names coincide.
  const propTypesOf = type =>
    library.utils.dorvoTypesUtils.getDorvoTypesFromPropTypes(core.compRegistrar.getCompReactClass(type).propTypes)
  const { SubscribeFormActivity } = core.activityTypes
  const { validatable, getPublicState, VALIDATABLE_BEHAVIORS } = library.mixins.validatableMixin

  return {
    displayName: 'SubscribeForm',
    mixins: [
      core.mixins.skinBasedComp,
      core.mixins.createChildComponentMixin,
      validatable,
      library.mixins.compStateMixin(getPublicState),
    ],
    propTypes: {
      ...propTypesOf(field),
      ...propTypesOf(button),
      id: keys.Component.id.isRequired,
      compData: keys.Component.compData.isRequired,
      compProp: keys.Component.compProp,
      activityInfo: keys.Activity.activityInfo.isRequired,
      language: keys.QuvUserDorvoTypes.userLanguage,
    },
    statics: { behaviors: VALIDATABLE_BEHAVIORS },
    // `onSubmit` moves this to `sent` or `failed` once the report calls back, and the thanks
    // appear for `sent` alone.
    getInitialState() {
      return { $status: 'idle' }
    },
    // Without `preventDefault` the browser would submit the form itself and leave the page.
    onSubmit(event) {
      event.preventDefault()
      const { activityInfo } = this.props
      // `elements.email` finds the field by its name or id, so it depends on the `name` given to
      // the field in `getSkinProperties`.
      const activity = new SubscribeFormActivity(activityInfo, { email: event.target.elements.email.value })
      core.activityService.reportActivity(
        activityInfo.baseUrl,
        activity,
        () => this.setState({ $status: 'sent' }),
        () => this.setState({ $status: 'failed' }),
      )
    },
    getSkinProperties() {
      // Stands in for a data item, as the child is created from data that no table holds.
      const email = { id: 'email', textType: 'email', name: 'email', placeholder: 'Email' }
      const submit = { id: 'submit', label: 'Subscribe' }
      return {
        '': { dir: coreUtils.quvUserApi.getLangDirection(this.props.language) },
        wrapper: { onSubmit: this.onSubmit },
        // The field is in no page's data, so what it would write there goes nowhere.
        emailInput: this.createChildComponent(email, field, 'emailInput', {
          setRuntimeCompData() {},
          setRuntimeCompProps() {},
        }),
        submitButton: this.createChildComponent(submit, button, 'submitButton', {
          link: { parentConstType: 'button' },
        }),
        message: { children: this.state.$status === 'sent' ? 'Thanks for subscribing' : '' },
      }
    },
    // Called with the form's element in every layout. The list says what to write, and the form writes nothing.
    measureComponent(element) {
      // The height is read from the form because it varies: field, gap and button come to 40 + 10
      // + 44 = 94 pixels, and the thanks add to that.
      const wrapper = element.querySelector('form')
      return [{ node: element, type: 'css', changes: { height: wrapper.offsetHeight, 'min-width': 180 } }]
    },
  }
})

define('subscribeForm', ['componentsCore', 'skins', 'subscribeForm/form', 'subscribeForm/skins'], function (
  core,
  skins,
  subscribeForm,
  subscribeFormSkins,
) {
  // By now both inner modules have run, since they are dependencies. The type and the skin are
  // registered under the names that the page's node gives as `componentType` and `skin`.
  core.compRegistrar.register('wysiwyg.common.components.subscribeform.viewer.SubscribeForm', subscribeForm)
  skins.skinsMap.addBatch(subscribeFormSkins)
  return { subscribeForm }
})
