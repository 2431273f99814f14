// The buttons under a post, with which visitors like it and share it.
import { parseUrl, setUrlParams } from '../../../../helpers/addresses/address'
import { isCarriedOver } from '../../../../helpers/addresses/queryWhitelist'
import { blogEvents } from '../../../../helpers/blogReports'
import { escapeText } from '../../../../helpers/markup/escape'
import type { ShareRequest } from '../../../../helpers/sharing'
import type { ApplicationEntry, DataItem } from '../../../../page/records'
import type { ButtonLook } from '../../core/controls'
import { textIn } from '../../markup'
import type { Likes } from '../likes'
import { nameOf, type Post } from '../posts'
import { pictureAddress, postAddress, type Tools } from './tools'

interface Button {
  data: Partial<DataItem> & { id: string }
  look: ButtonLook
  onClick(): void
  isPressed?: boolean
}
interface ShareTools {
  store: ApplicationEntry | undefined
  likes: Likes | undefined
  like(): void
  share(request: ShareRequest): void
  reportEvent(definition: object, values: Record<string, unknown>): void
}

/**
 * Each key is at once the service in the share request and the report, the type of the button's
 * look and the name of its icon, so a new service needs an icon file of that name.
 */
const names = { facebook: 'Facebook', twitter: 'Twitter', pinterest: 'Pinterest', linkedin: 'LinkedIn' } as const
const onPhones = { ...names, whatsapp: 'WhatsApp' } as const

/** Without what only this visitor came with, such as the campaign or his address in a newsletter. */
function withoutVisit(address: string): string {
  // Collects the names to take out, so parameters that are carried over stay in the address as
  // they are.
  const ofVisit = Object.keys(parseUrl(address).query).filter(name => !isCarriedOver(name))
  return setUrlParams(address, Object.fromEntries(ofVisit.map(name => [name, undefined])))
}

/**
 * The like button comes first, then the services in the order of `names`, with WhatsApp last and
 * only in the mobile view.
 */
export function shareButtons(
  tools: Tools,
  post: Post,
  { store, likes, like, share, reportEvent }: ShareTools,
): Button[] {
  const { site } = tools
  const icon = (type: string) => ({ src: `${site.iconsUrl}/${type}.svg` })
  const url = withoutVisit(postAddress(tools, post) ?? '')
  // The same for every service, which is added on the click. While `url` is empty the picture's
  // address stays empty too, because `new URL` throws when its base is empty.
  const request = {
    url,
    // Packages from outside share texts as they are stored, with signs written as in markup.
    title: escapeText(nameOf(post)),
    description: escapeText(textIn(post.text?.text)),
    imageUrl: url && pictureAddress(post, tools.mediaAddress, url),
    ...(store && { storeId: store }),
    postId: post._iid,
  }
  const services = Object.entries(site.isMobileView ? onPhones : names) as [keyof typeof onPhones, string][]
  // Until the likes are known, the button shows no number and is not pressed.
  const { count = 0, isMine = false } = likes ?? {}
  const liking: Button = {
    data: {
      id: 'like',
      label: site.texts.like,
      extraInfo: count ? `(${count})` : '',
      icon: icon(isMine ? 'liked' : 'like'),
    },
    look: { type: isMine ? 'like-clicked' : 'like', size: 32 },
    isPressed: isMine,
    // `isMine` is the state from when the button was drawn, so the report tells what this click
    // does, even though `like` runs first: on a post already liked it says "unlike".
    onClick() {
      like()
      reportEvent(blogEvents.LIKE_CLICKED, { like_status: isMine ? 'unlike' : 'like', post_id: post._iid })
    },
  }
  const sharing = services.map(
    ([service, label]): Button => ({
      data: { id: service, label, icon: icon(service) },
      look: { type: service, size: 32 },
      onClick() {
        share({ ...request, service })
        reportEvent(blogEvents.SHARE_CLICKED, { type: service, post_id: post._iid })
      },
    }),
  )
  return [liking, ...sharing]
}
