// Chats between members of the site.
import { encoded } from '../../helpers/addresses/address'
import type { Http } from './http'

const SOCIAL = '/_api/chat-integration/v1/social'
const GROUPS = `${SOCIAL}/group-chatrooms`

interface NewRoom {
  chatroomId: string
  chatroom: { name?: string; thumbnail?: string; displayData?: { name?: string; image?: { url?: string } } }
}

export function createSocialServer(http: Http, instance: string) {
  const headers = { Authorization: instance }
  const send = (method: string, path: string, body: object) => http(method, path, { headers, body })
  // Joining and leaving share one request with two lists. The methods below fill one and leave the
  // other empty, so neither touches the members it doesn't name.
  const change = (chatroomId: string, joinChatroomCandidateIds: string[], leaveChatroomCandidateIds: string[]) =>
    send('POST', `${GROUPS}/participants`, { chatroomId, joinChatroomCandidateIds, leaveChatroomCandidateIds })
  return {
    getMembers: (from = 0, filter?: string) =>
      http('GET', `${SOCIAL}/candidates`, { headers, query: { filter, pageSize: 50, from } }),
    createPrivateChatRoom: (userId: string) =>
      send('POST', `${SOCIAL}/private-chatrooms`, { otherParticipant: { userId } }) as Promise<NewRoom>,
    // Without an image, `null` is sent. `undefined` would vanish from the JSON, and the service
    // would get no `image` field at all.
    createGroupChatRoom: (participants: string[], name: string, image: string | null = null) =>
      send('POST', GROUPS, { participants, name, image }),
    // The id goes into the address, encoded as one part of the path, and into the body as well. A
    // call without an image sends `null` here too, so pass the present image along when only the
    // name changes.
    updateGroupChatRoom: (chatroomId: string, name: string, image: string | null = null) =>
      send('PUT', `${GROUPS}/${encoded(chatroomId)}`, { chatroomId, name, image }),
    // The body names the room but no user; only the authorization tells who asks.
    leaveGroupChatRoom: (chatroomId: string) => send('PUT', `${GROUPS}/participants/leave`, { chatroomId }),
    addMembersToChatRoom: (chatroomId: string, userIds: string[]) => change(chatroomId, userIds, []),
    removeParticipantFromChatRoom: (chatroomId: string, userId: string) => change(chatroomId, [], [userId]),
  }
}
