// Prepares a page document for one kind of device, in place of the service's own module.
define(['quv-errors'], ({ QuvError }) => {
  class UnknownView extends QuvError {}
  const forDesktops = ({ mobileComponents, ...node }) => {
    for (const name of ['children', 'components']) if (node[name]) node[name] = node[name].map(forDesktops)
    return node
  }
  const execute = ({ pageJson, viewMode }) => {
    if (!['mobile', 'desktop'].includes(viewMode)) throw new UnknownView(`There is no view "${viewMode}".`)
    return viewMode === 'mobile' ? pageJson : { ...pageJson, structure: forDesktops(pageJson.structure) }
  }
  return { default: () => ({ execute }) }
})
