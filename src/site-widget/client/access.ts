// Requests for conversations, in the name of who is signed in.
import type { Query } from '../../helpers/addresses/address'
import { encoded } from '../../helpers/addresses/address'
import { type Http, RequestFailure } from '../server/http'

export interface Identity {
  chatToken: string
  /** Whose messages are one's own. */
  userId: string
  /** The member that the visitor has logged in as. */
  memberId?: string
  /** His conversation with the owner, if he is a visitor. */
  chatroomId?: string
  headers?: Readonly<Record<string, string>>
}

const ROOMS = '/_api/chat-web/v1/chatrooms'

export type Ask = ReturnType<typeof createAccess>['ask']

/** `renew` gets a new token for one that has run out: pages may stay open for days. */
export function createAccess(http: Http, renew?: () => Promise<string>) {
  let identity: Identity | undefined
  let renewal: Promise<string> | undefined
  return {
    who: () => identity,
    enter(who: Identity): void {
      identity = who
    },
    /** `path` names a conversation, and what is asked of it. Without one, the request is for all. */
    async ask(method: string, path: readonly string[], options: { body?: object; query?: Query } = {}) {
      const who = identity
      const place = [ROOMS, ...path.map(encoded)].join('/')
      const send = (chatToken = '') =>
        http(method, place, { headers: { Authorization: chatToken, ...who?.headers }, ...options })
      try {
        return await send(who?.chatToken)
      } catch (error) {
        if (!who || !renew || !(error instanceof RequestFailure) || error.status !== 401) throw error
        renewal ??= renew().finally(() => {
          renewal = undefined
        })
        who.chatToken = await renewal
        return send(who.chatToken)
      }
    },
  }
}
