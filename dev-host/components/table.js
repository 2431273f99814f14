// A table, written in the form of the service's older packages: it names itself, and registers its component.
define('table', ['react', 'componentsCore', 'dorvo-components'], (
  { createElement },
  core,
  { dorvoTypesDefinitions },
) => {
  const cells = (tag, texts) => texts.map((text, index) => createElement(tag, { key: index }, text))
  const row = (tag, texts, key) => createElement('tr', { key }, cells(tag, texts))
  core.compRegistrar.register('wysiwyg.viewer.components.Table', {
    displayName: 'Table',
    mixins: [core.mixins.skinBasedComp],
    propTypes: { compData: dorvoTypesDefinitions.Component.compData },
    getSkinProperties() {
      const { columns = [], items = [] } = this.props.compData || {}
      return {
        tableHeader: { children: row('th', columns) },
        tableBody: { children: items.map((item, index) => row('td', item, index)) },
      }
    },
  })
})
