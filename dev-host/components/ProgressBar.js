// A progress bar, written in the form of the hosting service's components: as a module that names its libraries.
define(['react', 'dorvo-components'], ({ createElement }, { dorvoTypesDefinitions }) => {
  const { id, style, compProp, compData } = dorvoTypesDefinitions.Component
  const ProgressBar = ({ id, style, compProp, compData }) => {
    const { value = 0, maxValue = 100 } = compProp || {}
    const share = Math.round((100 * value) / maxValue)
    const values = { 'aria-valuenow': value, 'aria-valuemin': 0, 'aria-valuemax': maxValue }
    const bar = { role: 'progressbar', 'aria-label': compData?.label, ...values }
    const track = { ...style, overflow: 'hidden', borderRadius: 4, background: 'rgba(0, 0, 0, 0.1)' }
    return createElement(
      'div',
      { id, style: track, ...bar },
      createElement('div', { style: { width: `${share}%`, height: '100%', background: '#A9532F' } }),
    )
  }
  Object.assign(ProgressBar, { displayName: 'ProgressBar', propTypes: { id, style, compProp, compData } })
  const forms = { component: ProgressBar, dorvoComponent: ProgressBar }
  return [{ default: { componentType: 'quvui.ProgressBar', ...forms, skin: {} } }]
})
