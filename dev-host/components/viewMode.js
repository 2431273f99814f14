// Prepares a page document for one kind of device, in place of the service's own module.
define(() => {
  const forDesktops = ({ mobileComponents, ...node }) => {
    for (const name of ['children', 'components']) if (node[name]) node[name] = node[name].map(forDesktops)
    return node
  }
  const execute = ({ pageJson, viewMode }) =>
    viewMode === 'mobile' ? pageJson : { ...pageJson, structure: forDesktops(pageJson.structure) }
  return { default: () => ({ execute }) }
})
