// Brings stored pages up to date, in place of the service's own module. Old documents called the list of what a
// component holds on phones `mobile`.
define(() => {
  const lists = ['children', 'components', 'mobileComponents']
  const fixed = ({ mobile, ...rest }) => {
    const node = mobile ? { mobileComponents: mobile, ...rest } : rest
    for (const name of lists) if (node[name]) node[name] = node[name].map(fixed)
    return node
  }
  return { fix: ({ pageJson }) => ({ ...pageJson, structure: fixed(pageJson.structure) }) }
})
