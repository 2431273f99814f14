// Checks what screen readers call an icon.
import { expect, test } from 'vitest'
import { iconName } from './iconName'

const service = { 'data-content': 'https://www.photos.example/salvenna/' }
test.each([
  ['its title comes first', { title: 'Our photos', alt: 'A camera' }, service, 'Our photos'],
  ['then the text of the picture', { title: '', alt: 'A camera' }, service, 'A camera'],
  ['without both, it is called after the service', {}, service, 'photos.example'],
  ['or after the mail address', {}, { 'data-content': 'hello@salvenna.example' }, 'hello@salvenna.example'],
  ['one that leads nowhere is a decoration', {}, {}, ''],
])('%s', (_, icon, link, name) => {
  expect(iconName(icon, link)).toBe(name)
})
