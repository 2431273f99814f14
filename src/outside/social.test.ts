/*
 * Checks sharing, uploading and the choice of service scripts against a stubbed fetch, so no
 * request leaves the test. The stub notes in one shared list which counters and files were sent,
 * and the tests compare that list with what the callbacks heard. The upload queue lives in the
 * imported module and is not reset between tests, so a test has to wait until its files are done.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { parseUrl } from '../helpers/addresses/address'
import { externalScriptRegistery, fileUploadManager, socialShareHandler } from './social'

const sent: string[] = []
/** Answers like the file service and the counters. Files named "huge" are refused, and there is no place for "lost" ones. */
beforeEach(() => {
  // Emptied in place, because the stub below and the tests hold this same array.
  sent.length = 0
  vi.stubGlobal('window', {})
  vi.stubGlobal('navigator', { language: 'en' })
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    const fields = body instanceof FormData ? Object.fromEntries(body) : body && JSON.parse(String(body))
    // A request for an upload address has no body and is not noted; only counters and the files
    // themselves are.
    if (fields) sent.push(fields.file?.name ?? fields.counterName)
    if (fields?.file?.name === 'huge.png') return new Response('{"error_code":-7}', { status: 413 })
    // Without an upload_url the uploader has nowhere to send the file, so it reports its general
    // error.
    const place = address.includes('lost.png') ? null : { upload_token: 'token', upload_url: 'https://files.example/' }
    return new Response(JSON.stringify(address.includes('upload/url') ? place : {}))
  })
})

test('a share counts, and opens the address of its service without access to the page', () => {
  const openPopup = vi.fn()
  const site = {
    openPopup,
    getSiteData: () => ({ getMediaFullStaticUrl: (name: string) => `https://m.example/${name}` }),
  }
  const request = { url: 'https://a.example/#!caf%C3%A9', title: 'Salt &amp; oil', imageUrl: 'a.png' }
  socialShareHandler.handleShareRequest(site, { service: 'pinterest', ...request })
  const [address, , features] = openPopup.mock.calls[0]!
  expect(Object.fromEntries(new URL(address).searchParams)).toEqual({
    url: 'https://a.example/#!café',
    media: 'https://m.example/a.png',
    description: 'Salt & oil',
  })
  expect(features).toMatch(/noopener/)
  socialShareHandler.handleShareRequest(site, { service: 'twitter', ...request }, true)
  // The second share was marked as uncounted, so only the first one reached the counters.
  expect(sent).toEqual(['pinterest'])
})

test('files go up one after the other, and a refused one stops nobody', async () => {
  const heard: unknown[] = []
  const add = (name: string) =>
    fileUploadManager.uploadFile({
      file: new File(['x'], name),
      authToken: 'key',
      fileType: 'Image',
      uploadCompleteCB: () => heard.push(name),
      uploadFailedCB: answer => heard.push(answer),
    })
  for (const name of ['a.png', 'huge.png', 'lost.png', 'b.png']) add(name)
  const failure = { error_code: -1, error_description: 'Unknown Error' }
  // The order matters as much as the content: each answer arrives before the next file is begun.
  await expect.poll(() => heard).toEqual(['a.png', { error_code: -7 }, failure, 'b.png'])
  // The lost file is missing because it never got as far as being sent.
  expect(sent).toEqual(['a.png', 'huge.png', 'b.png'])
  // The queue has run empty by now, so this file has to start it again.
  add('c.png')
  await expect.poll(() => heard.at(-1)).toBe('c.png')
})

test('scripts of social services speak the language of the visitor, or English', () => {
  const sourceFor = (language: string) =>
    externalScriptRegistery.getScriptDescription('FACEBOOK', {
      currentUrl: parseUrl(`https://a.example/?lang=${language}`),
    })
  expect(sourceFor('pt')).toMatchObject({ SRC: expect.stringContaining('/pt_BR/sdk.js#xfbml=1') })
  expect(sourceFor('hi')).toMatchObject({ SRC: expect.stringContaining('/en_US/') })
  // Objects inherit a property of this name, so the lookup must accept only entries of the table
  // itself.
  expect(externalScriptRegistery.getScriptDescription('constructor', {})).toBeUndefined()
})
