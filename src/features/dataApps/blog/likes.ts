// How many visitors like the shown post, and whether this visitor is one of them.
import { isLiked, toggleUserLike } from '../../../helpers/sharing'
import { value } from '../../../model-runtime'
import { windowObject } from '../../../view-model/input/browser'
import { callback, effect, input, type ViewerSite } from '../../../view-model/input/inputModel'
import { askForLikes, count } from '../core/shares'
import { mayAsk } from '../visits'
import { blogStore, shownPost } from './parts'

export interface Likes {
  count: number
  /** Whether this visitor likes the post. */
  isMine: boolean
}
const known = input('AppPartAspect/likes')

/** Undefined until they are known, and where nobody can like a post. */
export const likesOfPost = value(($): Likes | undefined => {
  const post = $(shownPost)
  return post ? $(known)[post._iid] : undefined
})

export const likesRequest = effect(
  requestLikes,
  $ => $(mayAsk) && $(windowObject) && $(shownPost) && !$(likesOfPost) && [$(shownPost)!._iid],
)
function requestLikes(this: ViewerSite, postId: string): void {
  const storeId = this.$read(blogStore)?.datastoreId ?? ''
  // The visitor may click before the answer is there.
  const show = (count: number): void => {
    const isMine = isLiked(this.$read(windowObject), postId)
    this.setLikes(postId, { count: Math.max(count, Number(isMine)), isMine })
  }
  show(0)
  askForLikes(this, storeId, postId, show)
}

export const like = callback((site): void => {
  const [post, likes] = [site.$read(shownPost), site.$read(likesOfPost)]
  if (!post || !likes) return
  const isMine = toggleUserLike(site.$read(windowObject), post._iid, likes.isMine)
  const change = isMine ? 1 : -1
  site.setLikes(post._iid, { isMine, count: Math.max(0, likes.count + change) })
  const storeId = site.$read(blogStore)?.datastoreId
  count(site, { storeId, postId: post._iid, counterType: 'likes', counterValue: change })
})
