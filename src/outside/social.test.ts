import { beforeEach, expect, test, vi } from 'vitest'
import { fileUploadManager, socialShareHandler } from './social'

const requests: string[] = []
const answers: Record<string, unknown> = {
  'upload/url': { upload_token: 'token', upload_url: 'https://files.example/' },
}
beforeEach(() => {
  requests.length = 0
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    const fields = body instanceof FormData ? Object.fromEntries(body) : body && JSON.parse(String(body))
    requests.push(
      fields?.file?.name ?? fields?.counterName ?? new URL(address, 'https://a.example').searchParams.get('file_name'),
    )
    const isRefused = fields?.file?.name === 'huge.png'
    const answer = Object.entries(answers).find(([path]) => address.includes(path))?.[1] ?? {}
    return new Response(isRefused ? '{"error_code":-7}' : JSON.stringify(answer), { status: isRefused ? 413 : 200 })
  })
})

test('a share opens the address of its service and counts', () => {
  const open = vi.fn()
  const site = {
    openPopup: open,
    getSiteData: () => ({ getMediaFullStaticUrl: (name: string) => `https://media.example/${name}` }),
  }
  const url = 'https://a.example/#!caf%C3%A9'
  socialShareHandler.handleShareRequest(site, { service: 'pinterest', url, title: 'Salt &amp; oil', imageUrl: 'a.png' })
  const address = new URL(open.mock.calls[0]![0])
  expect(Object.fromEntries(address.searchParams)).toEqual({
    url: 'https://a.example/#!café',
    media: 'https://media.example/a.png',
    description: 'Salt & oil',
  })
  socialShareHandler.handleShareRequest(
    site,
    { service: 'twitter', url, title: 'Salt &amp; oil', hashTags: '#a #b' },
    true,
  )
  expect(new URL(open.mock.calls[1]![0]).searchParams.get('text')).toBe('Salt & oil #a #b\n')
  expect(requests).toEqual(['pinterest'])
  expect(() => socialShareHandler.handleShareRequest(site, { service: 'constructor', url })).not.toThrow()
})

test('files go up one after the other, and each caller hears what became of his', async () => {
  const heard: unknown[] = []
  const add = (name: string) =>
    fileUploadManager.uploadFile({
      file: new File(['x'], name),
      authToken: 'key',
      fileType: 'Image',
      uploadCompleteCB: () => heard.push(name),
      uploadFailedCB: answer => heard.push(answer),
    })
  add('a.png')
  add('b.png')
  await expect.poll(() => heard).toEqual(['a.png', 'b.png'])
  expect(requests).toEqual(['a.png', 'a.png', 'b.png', 'b.png'])
  add('huge.png')
  await expect.poll(() => heard.at(-1)).toEqual({ error_code: -7 })
  add('c.png')
  await expect.poll(() => heard.at(-1)).toBe('c.png')
})
