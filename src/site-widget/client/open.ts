// Opens the conversations, with what the page around remembers for them.
import { newId } from '../../helpers/newId'
import { createStorageBridge, type StorageBridge } from '../host/storage'
import { type ClientOptions, createChatClient } from './client'
import { createMemory, type Store } from './memory'

const options = { namespace: 'quv' }
const storeOf = (storage: StorageBridge): Store => ({
  getAllItems: () => storage.getAllItems(options),
  setItem: (key, value) => storage.setItem(key, value, options),
  removeItem: key => storage.removeItem(key, options),
})

const WINDOW = 'quv.chat.window'
/** Where the browser refuses this storage, all windows count as one. */
function findWindowId(): string {
  try {
    const id = sessionStorage.getItem(WINDOW) ?? newId()
    sessionStorage.setItem(WINDOW, id)
    return id
  } catch {
    return ''
  }
}

export async function openClient(page: Window, token: string, given: Omit<ClientOptions, 'memory' | 'windowId'>) {
  const storage = createStorageBridge(page, token)
  const memory = createMemory(storeOf(storage))
  await memory.ready
  return { storage, client: createChatClient({ ...given, memory, windowId: findWindowId() }) }
}
