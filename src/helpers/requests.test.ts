import { expect, test } from 'vitest'
import { createAjaxLibrary } from './requests'

test('requests use the function that the page has registered', () => {
  const { register, ajax, get } = createAjaxLibrary()
  expect(() => get('/a')).toThrow(/register/)
  expect(() => register('fetch' as never)).toThrow('ajaxMethod must be a function')
  register(options => options)
  const post = { url: '/a', type: 'POST', dataType: 'json', data: { b: 1 } }
  expect(ajax(post)).toEqual({
    ...post,
    data: '{"b":1}',
    contentType: 'application/json; charset=utf-8',
    processData: false,
  })
  expect(ajax({ ...post, contentType: 'text/x' })).toMatchObject({ contentType: 'text/x', data: '{"b":1}' })
  expect(ajax({ ...post, asForm: true })).toMatchObject({
    contentType: 'application/x-www-form-urlencoded',
    data: { b: 1 },
  })
  expect(get('/a', { b: 1 })).toEqual({ url: '/a', data: { b: 1 } })
})
