// The pictures of people: what the owner can choose, and how a choice is kept.
import { settings } from '../../helpers/settings'
import { resizedPicture } from '../host/bridge'

export type AvatarProp =
  | { avatarType: 'none' }
  | { avatarType: 'image'; imgUrl: string }
  /** One of our drawings. */
  | {
      avatarType: 'svg-component'
      svg: 'defaultAvatar' | 'avatarNoGender' | 'avatarFemale' | 'avatarMale' | 'createGroup'
    }

export const noAvatar: AvatarProp = { avatarType: 'none' }
export const defaultAvatar: AvatarProp = { avatarType: 'svg-component', svg: 'defaultAvatar' }

/** By the keys under which the owner's choice is stored. "3" is his own picture. */
const table: Readonly<Record<string, AvatarProp>> = {
  1: noAvatar,
  2: defaultAvatar,
  4: { avatarType: 'svg-component', svg: 'avatarNoGender' },
  5: { avatarType: 'svg-component', svg: 'avatarFemale' },
  6: { avatarType: 'svg-component', svg: 'avatarMale' },
}
export const avatarWithKey = (key = '2'): AvatarProp => (Object.hasOwn(table, key) ? table[key]! : defaultAvatar)

export function ownImage(key: string | undefined, uri: string | undefined): AvatarProp | undefined {
  if (key !== '3') return undefined
  return uri ? { avatarType: 'image', imgUrl: resizedPicture(uri, 180, 180) } : noAvatar
}

/** Groups once had this picture. Now they have a drawing. */
const groupPicture = `${settings.staticFiles}media/chat-group.png`

/** The picture of a conversation or a person, if there is one. */
export function imageAvatar(imgUrl: string | null | undefined): AvatarProp {
  if (imgUrl === groupPicture) return { avatarType: 'svg-component', svg: 'createGroup' }
  return imgUrl ? { avatarType: 'image', imgUrl } : noAvatar
}
