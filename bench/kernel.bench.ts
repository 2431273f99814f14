// Compares the kernel with other reactive libraries, on a graph like the real one. Each component has a node, a data
// item and a style. Its 60 props are computed from these and from values of the whole site.
import { computed, signal } from 'alien-signals'
import { configure, type IComputedValue, computed as mobxComputed, observable } from 'mobx'
import { createModel, mapValues, modelParts, set, value } from '../src/model-runtime'
import { type Row, race, ratio } from './measure'

interface Site {
  structure: Record<string, { id: string; dataQuery: string; styleId: string; layout: object }>
  data: Record<string, { text: string }>
  theme: Record<string, { skin: string }>
  width: number
  isMobile: boolean
}
/**
 * Each component has a data item of its own, but they share 20 styles. Component c25 reads d25 and
 * s5.
 */
function siteOf(count: number): Site {
  const ids = Array.from({ length: count }, (_, index) => index)
  return {
    structure: Object.fromEntries(
      ids.map(i => [`c${i}`, { id: `c${i}`, dataQuery: `d${i}`, styleId: `s${i % 20}`, layout: { x: i } }]),
    ),
    data: Object.fromEntries(ids.map(i => [`d${i}`, { text: `text ${i}` }])),
    theme: Object.fromEntries(ids.slice(0, 20).map(i => [`s${i}`, { skin: `skin${i}` }])),
    width: 1000,
    isMobile: false,
  }
}

/** The sources of the 60 props. All libraries read the same ones. */
interface Reads {
  text(id: string): unknown
  skin(id: string): unknown
  layout(id: string): unknown
  isWide(): unknown
  isMobile(): unknown
}
/**
 * The counts add up to 60. A source with a count of 10 is read ten times per component, under the
 * names "text0" to "text9".
 */
const plan: [keyof Reads, number][] = [
  ['text', 10],
  ['skin', 10],
  ['layout', 10],
  ['isWide', 15],
  ['isMobile', 15],
]
const names = plan.flatMap(([from, count]) =>
  Array.from({ length: count }, (_, index) => [`${from}${index}`, from] as const),
)
/**
 * Looks each source up again for every prop, so the cost of a tracked read is paid 60 times per
 * component in each library.
 */
function propsOf(id: string, reads: Reads): Record<string, unknown> {
  const props: Record<string, unknown> = {}
  for (const [name, from] of names) props[name] = reads[from](id)
  return props
}

/**
 * Changes the text of one data item and returns the prop "text0" of the component with the same
 * index. The read is part of the job, because a lazy library would otherwise do no work.
 */
interface Graph {
  changeText(index: number, text: string): unknown
}

function ours(count: number): Graph {
  const setters = { setData: set('data/*') }
  const { input, items } = modelParts<Site, typeof setters>()
  const [structure, data, theme] = [items('structure'), items('data'), items('theme')]
  const isWide = value($ => $(input('width')) > 500)
  const isMobile = input('isMobile')
  // The data item is read for the id that the node names, so a changed item concerns only the
  // components that refer to it.
  const texts = mapValues(structure, (node, _, $) => $(data, node.dataQuery)!)
  // The added "!" makes this a computed value and not a plain lookup. The other two libraries
  // append it too.
  const skins = mapValues(structure, (node, _, $) => `${$(theme, node.styleId)!.skin}!`)
  const props = mapValues(structure, (_, id, $) =>
    propsOf(id, {
      text: () => $(texts, id)!.text,
      skin: () => $(skins, id),
      layout: () => $(structure, id)!.layout,
      isWide: () => $(isWide),
      isMobile: () => $(isMobile),
    }),
  )
  const model = createModel({ model: siteOf(count), setters, published: { props } })
  // Reading the published props computes them for all components. This makes the construction a
  // full first pass, like the calls of "all" in the other two graphs.
  void model.props
  return {
    changeText(index, text) {
      model.setData(`d${index}`, { text })
      return model.$read(props, `c${index}`)!['text0']
    },
  }
}

/**
 * Does by hand what the model does: one signal per item, and one computed value per component and
 * step. They are linked by lookups in maps.
 */
function withAlienSignals(count: number): Graph {
  const site = siteOf(count)
  // A signal for each item, not one for the whole record. Otherwise a change of d5 would make the
  // texts of all components check themselves.
  const signals = <T>(items: Record<string, T>) =>
    new Map(Object.entries(items).map(([id, item]) => [id, signal(item)]))
  const [structure, data, theme] = [signals(site.structure), signals(site.data), signals(site.theme)]
  const [width, isMobile] = [signal(site.width), signal(site.isMobile)]
  const isWide = computed(() => width() > 500)
  // A computed value does nothing until it is read, so the order in which the steps are defined
  // costs nothing.
  const computedFor = <T>(step: (id: string) => T) =>
    new Map([...structure.keys()].map(id => [id, computed(() => step(id))]))
  const texts = computedFor(id => data.get(structure.get(id)!().dataQuery)!())
  const skins = computedFor(id => `${theme.get(structure.get(id)!().styleId)!().skin}!`)
  const reads: Reads = {
    text: id => texts.get(id)!().text,
    skin: id => skins.get(id)!(),
    layout: id => structure.get(id)!().layout,
    isWide,
    isMobile,
  }
  const props = computedFor(id => propsOf(id, reads))
  // Depends on the props of every component, so that one read computes the whole graph.
  const all = computed(() => Object.fromEntries([...props].map(([id, own]) => [id, own()])))
  all()
  return {
    changeText(index, text) {
      // Calling a signal with an argument writes it. The object is new each time, so the signal
      // sees a change.
      data.get(`d${index}`)!({ text })
      return props.get(`c${index}`)!()['text0']
    },
  }
}

function withMobx(count: number): Graph {
  // Changes are made outside of actions here, which MobX would otherwise warn about.
  configure({ enforceActions: 'never' })
  const site = siteOf(count)
  // MobX would turn the stored objects into observables of their own. Without that it tracks one
  // value per item, like the other graphs.
  const shallow = { deep: false }
  const [structure, data, theme] = [
    observable.map(site.structure, shallow),
    observable.map(site.data, shallow),
    observable.map(site.theme, shallow),
  ]
  const settings = observable({ width: site.width, isMobile: site.isMobile })
  // MobX keeps no result of a computed value that nothing observes. No reaction runs here, so
  // without "keepAlive" each read would compute everything again.
  const lasting = <T>(compute: () => T): IComputedValue<T> => mobxComputed(compute, { keepAlive: true })
  const isWide = lasting(() => settings.width > 500)
  const computedFor = <T>(step: (id: string) => T) =>
    new Map([...structure.keys()].map(id => [id as string, lasting(() => step(id as string))]))
  const texts = computedFor(id => data.get(structure.get(id)!.dataQuery)!)
  const skins = computedFor(id => `${theme.get(structure.get(id)!.styleId)!.skin}!`)
  const reads: Reads = {
    text: id => texts.get(id)!.get().text,
    skin: id => skins.get(id)!.get(),
    layout: id => structure.get(id)!.layout,
    isWide: () => isWide.get(),
    isMobile: () => settings.isMobile,
  }
  const props = computedFor(id => propsOf(id, reads))
  // Holds on to all props once read, and computes the whole graph in the first pass.
  const all = lasting(() => Object.fromEntries([...props].map(([id, own]) => [id, own.get()])))
  all.get()
  return {
    changeText(index, text) {
      data.set(`d${index}`, { text })
      return props.get(`c${index}`)!.get()['text0']
    },
  }
}

/**
 * Makes a thousand changes, and reads each changed value. Some changes come before the measurement, as on a page that
 * has been open for a while.
 */
const changes = (make: (count: number) => Graph, count: number) => () => {
  // A graph is built for each round, outside the measured time, so no round inherits the changes
  // of another.
  const graph = make(count)
  const change = (times: number): void => {
    // The changes go round the first 300 components, so the count must be at least 300. Change 305
    // writes "new 305" to component 5. Comparing the result shows that the change arrived in the
    // props.
    for (let i = 0; i < times; i++)
      if (graph.changeText(i % 300, `new ${i}`) !== `new ${i}`) throw new Error('A change got lost.')
  }
  change(300)
  return () => change(1000)
}

export function measure(): Row[] {
  const libraries = { ours, alien: withAlienSignals, mobx: withMobx }
  // Applies the same wrapper to each library, so that all three run under equal conditions and the
  // names of the results stay known to the types.
  const each = <T>(make: (library: (count: number) => Graph) => T) => ({
    ours: make(libraries.ours),
    alien: make(libraries.alien),
    mobx: make(libraries.mobx),
  })
  return [300, 1000, 3000].flatMap(count => {
    // Preparing does nothing here. The measured run makes the records, builds the graph and
    // computes all props.
    const first = race(
      15,
      each(make => () => () => make(count)),
    )
    const change = race(
      9,
      each(make => changes(make, count)),
    )
    // Only the comparisons with alien-signals have a limit. Those with MobX are there to be read.
    return [
      ratio(`kernel, first pass of ${count} components, against alien-signals`, first.ours, first.alien, 2),
      ratio(`kernel, first pass of ${count} components, against mobx`, first.ours, first.mobx),
      ratio(`kernel, one text among ${count} components, against alien-signals`, change.ours, change.alien, 2),
      ratio(`kernel, one text among ${count} components, against mobx`, change.ours, change.mobx),
    ]
  })
}
