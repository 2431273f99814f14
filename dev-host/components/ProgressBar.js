// A progress bar, written in the form of the hosting service's components: as a module that names its libraries, and
// brings its own skin.
define(['dorvo-components'], ({ dorvoTypesDefinitions, mixins }) => {
  const skin = {
    'quvui.ProgressBar': {
      react: [['div', 'bar', ['_round'], {}]],
      params: { bg: 'BG_COLOR_ALPHA', bar: 'BG_COLOR_ALPHA', rd: 'BORDER_RADIUS' },
      paramsDefaults: { bg: 'color_15', 'alpha-bg': 0.1, bar: 'color_18', rd: '4px' },
      css: {
        '%': 'overflow:hidden;background-color:[bg];[rd]',
        '%bar': 'height:100%;background-color:[bar];',
        '%_round': '[rd]',
      },
    },
  }
  const ProgressBar = {
    displayName: 'ProgressBar',
    mixins: [mixins.skinBasedComp(skin)],
    propTypes: { compData: dorvoTypesDefinitions.Component.compData },
    getSkinProperties() {
      const { value = 0, maxValue = 100 } = this.props.compProp || {}
      const values = { 'aria-valuenow': value, 'aria-valuemin': 0, 'aria-valuemax': maxValue }
      const share = Math.round((100 * value) / maxValue)
      return {
        '': { role: 'progressbar', 'aria-label': this.props.compData?.label, ...values },
        bar: { style: { width: `${share}%` } },
      }
    },
  }
  return [
    { default: { componentType: 'quvui.ProgressBar', component: ProgressBar, dorvoComponent: ProgressBar, skin } },
  ]
})
