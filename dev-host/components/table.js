// A table, written in the form of the service's older packages: it names itself, and registers its component.
define('table', ['lodash', 'prop-types', 'react-dom-factories', 'componentsCore', 'dorvo-components'], (
  { map },
  { func },
  { td, th, tr },
  core,
  { dorvoTypesDefinitions },
) => {
  const row = (cell, texts, key) =>
    tr(
      { key },
      map(texts, (text, index) => cell({ key: index }, text)),
    )
  core.compRegistrar.register('wysiwyg.viewer.components.Table', {
    displayName: 'Table',
    mixins: [core.mixins.skinBasedComp],
    propTypes: { compData: dorvoTypesDefinitions.Component.compData, onRowSelected: func },
    getSkinProperties() {
      const { columns = [], items = [] } = this.props.compData || {}
      return {
        tableHeader: { children: row(th, columns) },
        tableBody: { children: map(items, (item, index) => row(td, item, index)) },
      }
    },
  })
})
