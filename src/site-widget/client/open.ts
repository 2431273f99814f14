// Opens the conversations, with what the page around remembers for them.
import { createStorageBridge, type StorageBridge } from '../host/storage'
import { type ClientOptions, createChatClient } from './client'
import { createMemory, type Store } from './memory'
import { findWindowId, tasks } from './windows'

const options = { namespace: 'quv' }
const storeOf = (storage: StorageBridge): Store => ({
  getAllItems: () => storage.getAllItems(options),
  setItem: (key, value) => storage.setItem(key, value, options),
  removeItem: key => storage.removeItem(key, options),
})

export async function openClient(page: Window, token: string, given: Pick<ClientOptions, 'http' | 'bus' | 'renew'>) {
  const storage = createStorageBridge(page, token)
  const memory = createMemory(storeOf(storage))
  await memory.ready
  return { storage, client: createChatClient({ ...given, memory, windowId: findWindowId(), tasks }) }
}
