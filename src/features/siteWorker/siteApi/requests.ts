// Requests that site code makes through the page.
import type { RequestOptions } from '../../../host-model/services'
import type { ViewerSite } from '../../../view-model/input/inputModel'

/** Rejects with what the request failed with. */
export const request = (site: ViewerSite, address: string, options?: RequestOptions): Promise<any> =>
  new Promise((resolve, reject) => site.$call('fetch', address, options, 'json', resolve, reject))

/** With this header, a service knows the application that asks. It goes to the site's own server only. */
export const signedBy = (instance: string) => ({
  accept: 'application/json',
  'content-type': 'application/json',
  authorization: instance,
})
