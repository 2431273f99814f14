import { expect, test } from 'vitest'
import { frameSize, playerAddress, type VideoProperties } from './videoPlayers'

const at = (videoType: string, properties: VideoProperties = {}, more: object = {}): string | undefined =>
  playerAddress({ videoType, videoId: 'clay' }, properties, {
    isPlayingAllowed: true,
    size: { width: 400, height: 300 },
    ...more,
  })

/** Makes a query. The test cases have spaces for readability. */
const options = (query: string): string => query.replaceAll(' ', '&')

test.each([
  [
    'it starts itself and begins anew',
    at('YOUTUBE', { autoplay: true, loop: true, showControls: 'temp_show' }),
    '//www.youtube.com/embed/clay?wmode=transparent autoplay=1 theme=dark controls=1 autohide=1 loop=1 showinfo=0 rel=0 playlist=clay ' +
      'enablejsapi=0',
  ],
  [
    'it waits where nothing may play',
    at('YOUTUBE', { autoplay: true, lightTheme: true }, { isPlayingAllowed: false }),
    '//www.youtube.com/embed/clay?wmode=transparent autoplay=0 theme=light controls=1 autohide=0 loop=0 showinfo=0 rel=0 playlist=false ' +
      'enablejsapi=0',
  ],
  [
    'flags are words',
    at('VIMEO', { showinfo: true }),
    '//player.vimeo.com/video/clay?autoplay=false loop=false byline=true portrait=true title=true',
  ],
  [
    'controls that always show do',
    at('DAILYMOTION', { showControls: 'always_show' }),
    '//www.dailymotion.com/embed/video/clay?autoplay=false ui-start-screen-info=0 controls=1 sharing-enable=0 ui-logo=0',
  ],
  [
    'the video is an address of its own',
    at('FACEBOOK'),
    '//www.facebook.com/plugins/video.php?href=https%3A%2F%2Fwww.facebook.com%2Fclay autoplay=false width=400 height=300',
  ],
  [
    'players may stand elsewhere',
    at('VIMEO', {}, { playersUrl: 'https://films.example' }),
    'https://films.example/player.vimeo.com/video/clay?autoplay=false loop=false byline=false portrait=false title=false',
  ],
])('%s', (_, address, expected) => expect(address).toBe(options(expected)))

test('a name that objects have is no service', () => expect(at('constructor')).toBeUndefined())

test('an id neither leaves its place nor adds options', () => {
  const video = { videoType: 'VIMEO', videoId: '../login?next=1&autoplay=true#' }
  expect(playerAddress(video, {}, { isPlayingAllowed: false, size: {} })).toMatch(
    /^\/\/player\.vimeo\.com\/video\/\.\.%2Flogin%3Fnext%3D1%26autoplay%3Dtrue%23\?autoplay=false/,
  )
})

test.each([
  ['controls need their room', 'YOUTUBE', { width: 150, height: 150 }, { width: 200, height: 220 }],
  ['smaller players need less', 'VIMEO', { width: 150, height: 90 }, { width: 150, height: 100 }],
  ['a share of the place stays one', 'YOUTUBE', { width: '100%', height: '300px' }, { width: '100%', height: 300 }],
  ['a grid decides by itself', 'YOUTUBE', {}, { width: undefined, height: undefined }],
])('%s', (_, videoType, style, size) => {
  expect(frameSize({ videoType }, { showControls: 'always_show' }, style)).toEqual(size)
})
