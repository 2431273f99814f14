// A table, written in the form of the service's older packages: it names itself, and registers its component.
define('table', ['lodash', 'prop-types', 'react', 'componentsCore', 'dorvo-components'], (
  { map },
  { func },
  { createElement },
  core,
  { dorvoTypesDefinitions },
) => {
  const cells = (tag, texts) => map(texts, (text, index) => createElement(tag, { key: index }, text))
  const row = (tag, texts, key) => createElement('tr', { key }, cells(tag, texts))
  core.compRegistrar.register('wysiwyg.viewer.components.Table', {
    displayName: 'Table',
    mixins: [core.mixins.skinBasedComp],
    propTypes: { compData: dorvoTypesDefinitions.Component.compData, onRowSelected: func },
    getSkinProperties() {
      const { columns = [], items = [] } = this.props.compData || {}
      return {
        tableHeader: { children: row('th', columns) },
        tableBody: { children: map(items, (item, index) => row('td', item, index)) },
      }
    },
  })
})
