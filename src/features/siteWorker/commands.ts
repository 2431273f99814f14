// What site code does to a component.
import { uniqueId } from 'es-toolkit/compat'
import { own } from '../../helpers/records'
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { RuntimeDataApi } from '../componentChanges'

type Data = any
type Change = (api: RuntimeDataApi, compId: string, data: Data) => void
const changes: Readonly<Record<string, Change>> = {
  data: (api, compId, data) => api.setCompData(compId, data),
  props: (api, compId, data) => api.setCompProps(compId, data),
  design: (api, compId, data) => api.setCompDesign(compId, data),
  style: (api, compId, data) => api.updateCompStyle(compId, data),
  registerEvent: (api, compId, events) => [events].flat().forEach(event => api.registerComponentEvent(compId, event)),
}

type Answer = (result?: object) => void
interface Command {
  site: ViewerSite
  api: RuntimeDataApi
  compId: string
  data: Data
  /** Tells site code that the command was carried out. */
  answer: Answer
}
const change =
  (kind: string) =>
  ({ api, compId, data }: Command): void =>
    changes[kind]!(api, compId, data)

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
  executeBehavior({ site, data, answer }) {
    const behavior = { ...data, callback: (result?: object) => answer(result) }
    site.registerBehaviorToExecute(uniqueId('behavior-'), behavior)
  },
  /** Many changes of many components. */
  executeBatch({ api, data }) {
    for (const [compId, kinds] of Object.entries<object>(data ?? {})) {
      for (const [kind, value] of Object.entries(kinds ?? {})) own(changes, kind)?.(api, compId, value)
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
