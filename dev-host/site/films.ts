// A page with films at outside services, and sounds of the workshop.
import { type Box, type Item, type Part, page } from './document'
import type { ExamplePage } from './master'
import { background, mediaBox, moving, player, sparkling, text, words } from './parts'
import type { StyleId } from './theme'

/**
 * On phones the last caption ends at 2432, just 8 above the bottom, so anything added below it
 * needs a larger `mobileHeight`.
 */
export const films: ExamplePage = {
  id: 'films',
  title: 'Films',
  address: 'films',
  description: 'The wheel, the fire and the ring of a good bowl.',
  height: 2440,
  mobileHeight: 2440,
  color: 'paper',
}

/**
 * A film at an outside service: `videoType` names the service and `videoId` the film there, which
 * for Facebook is a path. By default it waits for a click and plays once. `more` is spread last,
 * so its settings win, as for the glaze film, which starts by itself and repeats.
 */
const video = (
  id: string,
  videoType: string,
  videoId: string,
  box: Box,
  mobile: Box,
  more: Partial<Item> = {},
): Part => ({
  id,
  style: 'video',
  box,
  mobile,
  data: { type: 'Video', videoType, videoId },
  properties: {
    type: 'VideoProperties',
    autoplay: false,
    loop: false,
    showinfo: true,
    lightTheme: false,
    showControls: 'temp_show',
    ...more,
  },
})
/**
 * The style picks the look of the player, the rest is the same for both sounds. As with the films,
 * `more` replaces defaults: the kiln's sound gets `loop: true` and keeps the volume of 80.
 */
const sound = (
  id: string,
  style: StyleId,
  uri: string,
  title: string,
  box: Box,
  mobile: Box,
  more: Partial<Item> = {},
): Part => ({
  id,
  style,
  box,
  mobile,
  data: { type: 'AudioPlayer', uri, title, artist: 'Salvenna' },
  properties: { type: 'AudioPlayerProperties', autoplay: false, loop: false, volume: 80, ...more },
})
/**
 * A heading with a smaller text below it. The height in both boxes is ignored, which is why
 * callers pass 0: the heights are fixed here. From y = 748 on desktops, the heading takes 748 to
 * 782 and the text 786 to 834; from 342 on phones, they take 342 to 374 and 376 to 424.
 */
const caption = (title: string, about: string, [x, y, width]: Box, [mobileX, mobileY, mobileWidth]: Box): Part[] => [
  text(words('headingM', title, { tag: 'h2' }), [x, y, width, 34], [mobileX, mobileY, mobileWidth, 32]),
  text(words('bodyS', about, { color: 'stone' }), [x, y + 38, width, 48], [mobileX, mobileY + 34, mobileWidth, 48]),
]

/**
 * Places come from the boxes and not from the order of the list: the sounds are listed last but
 * stand at 1230 to 1372, above the kiln film at 1440. Moving one part therefore moves nothing
 * else, and its caption has to be moved by hand. The sparks lie in a box within a box and count
 * from the outer one's corner, so they start at 0, 0 and fill it. The framed film takes only the
 * `mediaRef` out of the same background that the kiln player uses whole.
 */
export const filmsPage = page(films, [
  text(words('page', 'Films and sounds'), [0, 80, 700, 70], [20, 40, 280, 50]),
  video('film-wheel', 'YOUTUBE', 'one-bowl', [0, 180, 980, 551], [20, 110, 280, 200], { showControls: 'always_show' }),
  ...caption('One bowl, one minute', 'Thrown without a cut, and without a word.', [0, 748, 640, 0], [20, 342, 280, 0]),
  video('film-glaze', 'VIMEO', 'three-seconds', [0, 880, 313, 176], [20, 450, 280, 158], {
    autoplay: true,
    loop: true,
  }),
  ...caption('Three seconds in the bucket', 'It starts by itself, and again.', [0, 1070, 313, 0], [20, 620, 280, 0]),
  video('film-fire', 'DAILYMOTION', 'fourteen-hours', [333, 880, 313, 176], [20, 730, 280, 158]),
  ...caption('Fourteen hours of fire', 'Much shorter here.', [333, 1070, 313, 0], [20, 900, 280, 0]),
  video('film-door', 'FACEBOOK', 'salvenna/videos/sunday', [667, 880, 313, 176], [20, 1010, 280, 158]),
  ...caption('The door opens', 'On a Sunday, with everybody there.', [667, 1070, 313, 0], [20, 1180, 280, 0]),
  player('film-kiln', moving(background('ink', 'kiln.jpg'), 'kiln', 6), [0, 1440, 640, 427], [20, 1580, 280, 187]),
  ...caption('Six seconds of fire', 'Our own, from our own kiln.', [660, 1440, 320, 0], [20, 1780, 280, 0]),
  mediaBox(
    background('ink'),
    [660, 1627, 320, 240],
    [20, 1880, 280, 187],
    [
      {
        ...mediaBox(sparkling(background('ink')), [0, 0, 320, 240], [0, 0, 280, 187], []),
        id: 'sparks',
        properties: { type: 'MediaContainerProperties', enableBackgroundVideo: true },
      },
      text(
        words('headingL', 'What the chimney keeps to itself', { color: 'white' }),
        [28, 28, 264, 84],
        [24, 24, 232, 72],
      ),
    ],
  ),
  {
    id: 'film-framed',
    style: 'frameVideo',
    box: [0, 1920, 640, 427],
    mobile: [20, 2150, 280, 187],
    data: moving(background('ink', 'kiln.jpg'), 'kiln', 6)['mediaRef'] as Item,
    properties: { type: 'MediaPlayerProperties', autoplay: false, loop: false, mute: true },
  },
  ...caption('The same, in a frame', 'As other sites show it.', [660, 1920, 320, 0], [20, 2350, 280, 0]),
  text(words('headingL', 'How a pot sounds', { tag: 'h2' }), [0, 1230, 640, 42], [20, 1310, 280, 36]),
  sound('sound-bowls', 'sound', 'bowls.wav', 'Four bowls, and a knuckle', [0, 1296, 480, 76], [20, 1366, 280, 76]),
  sound('sound-fire', 'roundSound', 'fire.wav', 'The kiln at night', [500, 1296, 480, 76], [20, 1456, 280, 76], {
    loop: true,
  }),
])
