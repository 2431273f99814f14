/*
 * Starts one dev host for all tests and talks to it over HTTP, as a page of the site would. The
 * tests share that host with its accounts and the list of mails, so their order counts. The test
 * of the mailed link replaces the password of the try-out account, and a test that logs in with it
 * has to come earlier. That test also reads the first mail in the list, so no mail may be sent
 * before it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, type Mail, startHost, tryOut } from '..'
import { refused } from '../answers'
import { answers } from './answers'

let host: Host
const mails: Mail[] = []
beforeAll(async () => void (host = await startHost({ onMail: mail => void mails.push(mail) })))
afterAll(() => host.close())

/**
 * A form body alone doesn't get past refuseForged: without this header the service answers 403.
 */
const ours = { 'x-requested-with': 'XMLHttpRequest' }
const post = (path: string, body: Record<string, string>, headers: Record<string, string> = ours) =>
  fetch(host.address + path, { method: 'POST', headers, body: new URLSearchParams(body) })
const service = async (path: string, body: Record<string, string>) =>
  (await post(`/_api/quv-sm-webapp/${path}`, body)).json()
/**
 * Sends no x-requested-with header, because a JSON content type is enough for refuseForged.
 */
const openPage = async (password: string) =>
  (
    await fetch(`${host.address}/_api/protected-pages`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ pageId: 'recipes', password }),
    })
  ).json()

test('nothing of a guarded page is in the browser before its password', async () => {
  const page = await (await fetch(`${host.address}/recipes`)).text()
  expect(page).not.toContain('Feldspar')
  for (const name of ['recipes', 'seconds']) {
    expect((await fetch(`${host.address}/site-assets/singlePage/viewerViewModeJson?pageCompId=${name}`)).status).toBe(
      404,
    )
  }
  expect(await openPage('wrong')).toEqual(refused(17005))
  const [address] = (await openPage('celadon')).payload.urls
  expect(await (await fetch(address)).text()).toContain('Feldspar')
})

test('a session is in a cookie that no script can read, and ends with the log-out', async () => {
  const { payload } = await service('member/login', tryOut)
  const verified = await post('/_api/quv-sm-webapp/tokens/verify/m/s', { token: payload.sessionToken })
  const cookie = verified.headers.get('set-cookie')!
  expect(cookie).toMatch(/HttpOnly; SameSite=Lax/)
  // A token can be used only once.
  expect(await service('tokens/verify/m/s', { token: payload.sessionToken })).toEqual(refused(19972))
  // Only "smSession=…" goes back to the host. The attributes after the first semicolon are meant
  // for the browser.
  const headers = { ...ours, cookie: cookie.split(';')[0]! }
  const pages = async () =>
    (await (await fetch(`${host.address}/api/quv-sm/v1/authorize/s/pages`, { headers })).json()).authorizedPages
  expect(Object.keys(await pages())).toEqual(['seconds'])
  await post('/_api/quv-sm-webapp/tokens/logout/m', {}, headers)
  // The old cookie is sent again here, so an empty answer shows that the session ended on the host
  // too.
  expect(await pages()).toEqual({})
})

test('requests from other sites are refused', async () => {
  expect((await post('/_api/quv-sm-webapp/member/login', tryOut, {})).status).toBe(403)
  expect(
    (await post('/_api/quv-sm-webapp/member/login', tryOut, { ...ours, origin: 'https://evil.example' })).status,
  ).toBe(403)
})

test('a mailed link changes the password, once', async () => {
  await service('member/sendForgotPasswordMail', { email: tryOut.email, returnUrl: `${host.address}/pots?x=1` })
  const forgotPasswordToken = new URL(mails[0]!.link).searchParams.get('forgotPasswordToken')!
  const change = () =>
    service('member/changePasswordWithMailToken', { forgotPasswordToken, newPassword: 'another one' })
  // The calls run one after the other, as the second await starts only when the first is done.
  expect([await change(), await change()]).toEqual([answers.done(), refused(19972)])
  expect(await service('member/login', tryOut)).toEqual(refused(19976))
})

// Uses an account of its own, so that the lock doesn't hit the try-out account. After five wrong
// guesses, the sixth try gets 429 although its password is right.
test('whoever guesses too often has to wait, also with the right password', async () => {
  await service('member/register', { email: 'ben@example.com', password: 'right' })
  for (let guess = 0; guess < 5; guess++) await service('member/login', { email: 'ben@example.com', password: 'wrong' })
  expect(await service('member/login', { email: 'ben@example.com', password: 'right' })).toEqual(refused(429))
  // No such account exists. The code in the address is answered before the log-in looks for one.
  expect(await service('member/login', { email: 'error-19980@example.com' })).toEqual(refused(19980))
})
