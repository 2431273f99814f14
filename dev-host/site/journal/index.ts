// The journal of the example site, with its posts at the data service.
import type { Lists } from '../../siteFolder'
import { postOf } from './post'
import { stories } from './stories'

export { journal, journalPage, post, postPage } from './pages'

const categories = [
  { id: 'workshop', name: 'The workshop', subcategories: [] },
  { id: 'kiln', name: 'Kiln and glazes', subcategories: [{ id: 'glazes', name: 'Glazes', subcategories: [] }] },
  { id: 'courses', name: 'Courses', subcategories: [] },
  { id: 'orders', name: 'Orders', subcategories: [] },
]
export const journalLists: Lists = {
  collections: { Posts: stories.map(postOf), Settings: [{ _iid: 'categories', _type: 'Settings', categories }] },
}
