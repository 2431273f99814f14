// Draws a person's picture, at any size.

import { safeAddress } from '../../helpers/addresses/safeAddress'
import { cssUrl } from '../../helpers/look/css'
import { classes } from '../look/sheets'
import type { AvatarProp } from './avatars'
import { faces, icons } from './icons'

const style = classes(
  'avatar',
  ['avatar'],
  '.avatar{flex:none;display:block;border-radius:50%;overflow:hidden;background:center/cover no-repeat}',
)

interface Props {
  avatar: AvatarProp
  size: number
  /** Drawings are in this colour. */
  color?: string | undefined
  'data-hook'?: string
}

/**
 * The remaining props are spread last, so a caller's `data-hook` replaces the one chosen here. The
 * header names its picture `header-custom-image` that way, and without a hook from the caller
 * `image-avatar`, `svg-avatar` or `default-avatar` stays.
 */
export function Avatar({ avatar, size, color, ...props }: Props) {
  const place = { width: `${size}px`, height: `${size}px`, color }
  if (avatar.avatarType === 'image') {
    const backgroundImage = cssUrl(safeAddress(avatar.imgUrl, ['http:', 'https:']) ?? '')
    return <span class={style.avatar} data-hook="image-avatar" style={{ ...place, backgroundImage }} {...props} />
  }
  // `icons` is spread after `faces`, so a name that both have gives the icon. The type `none` is
  // tested first and gets the default drawing without a look at `svg`.
  const Drawing = avatar.avatarType === 'none' ? icons.defaultMemberAvatar : { ...faces, ...icons }[avatar.svg]
  return (
    <span
      class={style.avatar}
      data-hook={avatar.avatarType === 'none' ? 'default-avatar' : 'svg-avatar'}
      style={place}
      {...props}
    >
      <Drawing size={size} />
    </span>
  )
}
