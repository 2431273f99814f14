// Passes key events to registered components, wherever the focus is.
import { feature } from '../../view-model/feature'
import { answersFrom } from '../../view-model/lately'

/** All pressed or released keys, or a single one. */
export type Kind = 'KeyDown' | 'KeyUp' | 'Escape' | 'ArrowLeft' | 'ArrowRight'
interface KeyListener {
  listener: ((event?: KeyboardEvent) => void) | undefined
  /** Whether the page answers the key, too. So Space still scrolls it. */
  leavesKeys?: boolean
  /** Lets Android's Back close the component, until it is destroyed. */
  watcher?: CloseWatcher | undefined
}

const answers = answersFrom(() => import('./answers'))

export const keyboard = feature({
  state: {
    registeredCompIds: { KeyDown: {}, KeyUp: {}, Escape: {}, ArrowLeft: {}, ArrowRight: {} } as Record<
      Kind,
      Readonly<Record<string, KeyListener>>
    >,
  },
  setters: { setKeyListener: 'registeredCompIds/*/*' },
  functions: answers(
    'registerToKeyDown',
    'registerToKeyUp',
    'registerToEscapeKey',
    'registerToArrowLeftKey',
    'registerToArrowRightKey',
    'registerToKeyDownWithFocus',
    'unRegisterKeyDown',
    'unRegisterKeyUp',
    'unRegisterKeys',
    'unRegisterAll',
    'propagateKeyboardEvent',
    'propagateKeyDownSpecificKeyEvent',
  ),
  init(instance, { eventsManager }) {
    eventsManager.on('windowKeyDown', (event: KeyboardEvent) =>
      instance.$call('propagateKeyDownSpecificKeyEvent', event),
    )
    eventsManager.on('windowKeyUp', (event: KeyboardEvent) => instance.$call('propagateKeyboardEvent', 'KeyUp', event))
  },
})
