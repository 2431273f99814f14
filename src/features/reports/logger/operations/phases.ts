// Keeps the phases of loading in the order in which they began. Each begins only once.

/** The phase from the start of the page to the first phase that is reported. */
export const CODE_PARSING = 'code-parsing-phase'

export interface Phase {
  name: string
  start: number
}
/** The application or widget that a phase belongs to. */
export interface Whose {
  appId?: string | null | undefined
  widgetId?: string | null | undefined
}

export class LoadingPhases {
  private readonly phases = new Map<string, Phase>()

  find(name: string, whose: Whose): Phase | undefined {
    return this.phases.get(keyOf(name, whose))
  }
  begin(name: string, whose: Whose, start: number): void {
    if (!this.find(name, whose)) this.phases.set(keyOf(name, whose), { name, start })
  }
  before(name: string, whose: Whose): Phase | undefined {
    const all = [...this.phases.values()]
    return all[all.indexOf(this.find(name, whose)!) - 1]
  }
  last(): Phase | undefined {
    return [...this.phases.values()].at(-1)
  }
}

const keyOf = (name: string, { appId, widgetId }: Whose): string => [name, appId ?? '', widgetId ?? ''].join('_')
