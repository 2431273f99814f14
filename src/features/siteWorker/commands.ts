// What site code does to a component.
import uniqueId from 'es-toolkit/compat/uniqueId'
import { own } from '../../helpers/records'
import { type DataMapName, dictionary } from '../../model-runtime'
import { items, type ViewerSite } from '../../view-model/input/inputModel'
import type { ManyChanges, RuntimeDataApi } from '../componentChanges'
import { type CodeContext, codeContexts } from './context'
import { besideEntered } from './firstChanges'

type Data = any
/** What a command changes, by its name and by its name in a batch. */
const maps: Readonly<Record<string, DataMapName>> = {
  data: 'document_data',
  props: 'component_properties',
  design: 'design_data',
  style: 'theme_data',
}

/** Collects what a burst of messages asks of components. */
export class Changes {
  private readonly all: ManyChanges = {}
  constructor(
    private readonly site: ViewerSite,
    private readonly api: RuntimeDataApi,
  ) {}

  add(context: CodeContext, kind: string, compId: string, data: Data): void {
    if (kind === 'registerEvent') {
      for (const event of [data].flat()) this.api.registerComponentEvent(compId, { ...event, contextId: context.id })
      return
    }
    const map = own(maps, kind)
    const change = kind === 'data' ? besideEntered(this.site, context, compId, data) : data
    if (map) ((this.all[map] ??= dictionary())[compId] ??= []).push(change)
  }
  apply(): void {
    this.api.changeMany(this.all)
  }
}

interface Command {
  site: ViewerSite
  context: CodeContext
  changes: Changes
  compId: string
  data: Data
  /** Whether site code may wait for the answer. */
  isAwaited: boolean
  /** Tells site code that the command was carried out. */
  answer(result?: object): void
  refuse(reason: string): void
}
const change =
  (kind: string) =>
  ({ changes, context, compId, data }: Command): void =>
    changes.add(context, kind, compId, data)

const mounted = items('ComponentsRenderAspect/compRefs')
/** Milliseconds in which most data comes. */
const DATA = 1000
/**
 * A title fades in only once its page is there. Code that waits for the end of that would hold the page back. But most code
 * goes on meanwhile, and may be loading what the page shows.
 */
function showSoon(site: ViewerSite, context: CodeContext): void {
  setTimeout(() => {
    if (site.$read(codeContexts).byId(context.id) === context) site.setIsReady(context.id, true)
  }, DATA)
}

const commands: Readonly<Record<string, (command: Command) => void>> = {
  stateChanged: () => {},
  dataChanged: change('data'),
  designChanged: change('design'),
  styleChanged: change('style'),
  registerEvent: change('registerEvent'),
  propsChanged(command) {
    change('props')(command)
    command.answer()
  },
  executeBehavior({ site, context, data, isAwaited, answer, refuse }) {
    if (isAwaited && !site.$read(mounted, context.root)) showSoon(site, context)
    site.registerBehaviorToExecute(uniqueId('behavior-'), { ...data, callback: answer, refuse })
  },
  /** Many changes of many components. */
  executeBatch({ changes, context, data }) {
    for (const [compId, kinds] of Object.entries<object>(data ?? {})) {
      for (const [kind, value] of Object.entries(kinds ?? {})) changes.add(context, kind, compId, value)
    }
  },
  layoutChanged() {
    throw new Error('Command type is not implemented')
  },
}

export function runCommand(name: string, command: Command): void {
  const run = own(commands, name)
  if (run) run(command)
  else throw new Error(`Site code sent the unknown command "${name}".`)
}
