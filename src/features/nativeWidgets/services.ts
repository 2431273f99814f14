// What the page offers to widgets inside it: animations for their parts, and reports of their errors.
import type { Scope } from '@sentry/browser'
import { Component, type ComponentChildren, type ComponentClass, cloneElement, toChildArray, type VNode } from 'preact'
import { mapValues, value } from '../../model-runtime'
import { callbacks, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { compTypes } from '../../view-model/structure/structure'
import { reports } from '../reports'
import { createRaven, type Raven } from './raven'

interface EffectProps {
  /** How the element comes in: "Roll", "Slide", "Fade" and so on. */
  in?: string
  params?: { duration?: number | string; [name: string]: unknown }
  children?: ComponentChildren
}
const names: Readonly<Record<string, string>> = { Roll: 'Reveal', Puff: 'DropIn', Zoom: 'ExpandIn' }

function effectFor(site: ViewerSite, root: string): ComponentClass<EffectProps> {
  let count = 0
  /** Its one child comes in with an animation when the visitor first sees it. */
  return class Effect extends Component<EffectProps> {
    /** We count in each widget, so that the server gives the same ids. */
    private readonly id = `${root}-animation-${++count}`

    override componentDidMount(): void {
      const { in: kind = 'Fade', params: { duration, ...params } = {} } = this.props
      const seconds = typeof duration === 'number' ? duration / 1000 : duration
      const name = names[kind] ?? `${kind}In`
      site.addRuntimeCompAnimationStub(this.id, { action: 'screenIn', root, name, duration: seconds, ...params })
    }
    override componentWillUnmount(): void {
      site.addRuntimeCompAnimationStub(this.id, undefined)
    }
    override render(): ComponentChildren {
      const [child, ...others] = toChildArray(this.props.children) as VNode<any>[]
      if (others.length) {
        console.error('Cannot apply animation Effect on multiple child elements')
        return this.props.children
      }
      return child && [' ', cloneElement(child, { 'data-widget-animate': true, id: this.id })]
    }
  }
}

type Report = (error: unknown) => void
const reportFault = (site: ViewerSite, id: string, error: unknown): void =>
  void site.$call('captureError', new Error(`The widget ${id} has failed.`, { cause: error }), {
    tags: { platformViewer: true, 'tpa-native': true },
  })
export const reportFaultOf = callbacks(reportFault)

/** What both reporters can do. */
interface Reporter {
  captureException: Report
  configureScope(change: (scope: Scope) => void): void
}
interface Place {
  dsn?: string
  release?: string
  environment?: string
}
const lazySentryFor = (site: ViewerSite) =>
  /** Reports errors to the application's own service. The code for it loads with the first error. */
  class LazySentry implements Reporter {
    private readonly changes: ((scope: Scope) => void)[] = []
    private client: Promise<Reporter | undefined> | undefined
    constructor(private readonly place: Place = {}) {}

    captureException(error: unknown): void {
      this.client ??= this.open()
      void this.client.then(client => client?.captureException(error))
    }
    configureScope(change: (scope: Scope) => void): void {
      this.changes.push(change)
      void this.client?.then(client => client?.configureScope(change))
    }
    private async open(): Promise<Reporter | undefined> {
      const known = [...this.changes]
      // The first error may come before the page reports anything.
      await site.$load(reports)
      const client = await sharedBy(site.$read, 'biAspect')?.openOwnClient(site, this.place)
      known.forEach(change => client?.configureScope(change))
      return client
    }
  }

/** Each widget keeps its classes, or its parts would be drawn anew each time. */
const made = kept(site => {
  const known = new Map<string, { Effect: ComponentClass<EffectProps>; raven: Raven }>()
  return {
    LazySentry: lazySentryFor(site),
    of(id: string) {
      const services = known.get(id) ?? {
        Effect: effectFor(site, id),
        raven: createRaven(error => reportFault(site, id, error)),
      }
      known.set(id, services)
      return services
    },
  }
})
export const lazySentry = value($ => $(made).LazySentry)
export const widgetServices = mapValues(compTypes, (_, id, $) => $(made).of(id))
