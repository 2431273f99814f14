// Posts as the data service keeps them. The oldest were written by editors that are long gone.
import { escapeText } from '../../src/helpers/markup/escape'
import type { ListItem } from '../siteFolder'

/** A picture, gallery or film within a text. The editor writes its record into an attribute. */
export const placed = (kind: string, dataQuery: string, more: object = {}, attributes = ''): string => {
  const record = { componentType: `wysiwyg.viewer.components.${kind}`, dataQuery, ...more }
  return `<img quv-comp="${escapeText(JSON.stringify(record))}"${attributes}>`
}
export const paragraph = (markup: string): string => `<p class="font_8">${markup}</p>`
export const dateOf = (iso: string) => ({ _type: 'quv:Date', iso })

export const post = (id: string, more: object = {}): ListItem => ({
  _iid: id,
  _type: 'MediaPost',
  _createdAt: '2014-05-05T08:00:00.000Z',
  _updatedAt: '2016-01-09T17:20:11.000Z',
  title: `Post ${id}`,
  permalink: `post-${id}`,
  date: dateOf('2014-05-05T08:00:00.000Z'),
  author: 'Ada',
  text: { text: paragraph(`Text of ${id}`) },
  mediaText: { text: paragraph(`Text of ${id}`) },
  draft: false,
  ...more,
})
