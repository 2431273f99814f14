// Lets windows and workers reach each other's interfaces, in place of the service's own module. Who wants one says its
// name, and hears which functions it has.
define(() => {
  const published = new Map()
  addEventListener('message', ({ data, source, origin }) => {
    const api = published.get(data?.wants)
    if (api) source.postMessage({ offers: data.wants, functions: Object.keys(api) }, origin)
  })
  const call = (target, api, name, given) => target.postMessage({ api, call: name, given }, '*')
  return {
    request: (api, { target }) =>
      new Promise(resolve => {
        target.addEventListener('message', ({ data }) => {
          if (data?.offers !== api) return
          resolve(Object.fromEntries(data.functions.map(name => [name, (...given) => call(target, api, name, given)])))
        })
        target.postMessage({ wants: api }, '*')
      }),
    set: (name, api) => void published.set(name, api),
  }
})
