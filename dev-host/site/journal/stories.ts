// What the pottery wrote in its journal, the newest first.
import { film, type Story, shown, wall } from './post'

/**
 * postOf numbers the posts by their place here, so a new story at the top gives all the others
 * another id. The day has to be written in full with zeros, as it goes into the timestamps and the
 * address: "Eight wheels, one teacher" gets 2019/05/03/eight-wheels-one-teacher. A category has to
 * be an id from the list in index.ts, where "glazes" sits below "kiln". The first text of a body
 * is used again as the post's short text, so it should make sense alone. The cover "film" takes
 * the first film of the body, and needs one there.
 */
export const stories: readonly Story[] = [
  {
    title: 'The kiln has a new door',
    day: '2019-11-08',
    category: 'kiln',
    tags: ['firing', 'repairs'],
    cover: 'kiln.jpg',
    featured: true,
    body: [
      'The old door leaked a finger of flame at the top, and for eleven years we called that a feature. Last ' +
        'week it fell off its hinge, and stopped being one.',
      'The new one is forty kilos lighter and closes like the door of a good car. The first firing took an hour ' +
        'less, and the top shelf no longer comes out darker than the rest.',
      shown('kiln.jpg', 'Pots glowing in the kiln'),
      'If you liked the dark ones from the top shelf: there are nine left.',
    ],
  },
  {
    title: 'Forty bowls for one table',
    day: '2019-10-21',
    category: 'orders',
    tags: ['bowls', 'orders'],
    cover: 'bowls.jpg',
    featured: true,
    body: [
      'A restaurant by the harbour asked for forty soup bowls, all alike. We said that we can do forty, and that ' +
        'we can do alike, but not both.',
      'They came on a Tuesday, put all of them on our long table and moved them around for an hour. Then they ' +
        'took the forty that they wanted, out of fifty-two.',
      wall(
        ['bowls.jpg', 'A stack of white bowls'],
        ['plates.jpg', 'A table laid with plates'],
        ['cups.jpg', 'Cups in a row'],
      ),
      'The other twelve are on our shelf. They are no worse, they only sat further from the window.',
    ],
  },
  {
    title: 'What the fire sounds like',
    day: '2019-09-30',
    category: 'kiln',
    tags: ['firing', 'films'],
    cover: 'kiln.jpg',
    body: [
      'People ask how we know when the kiln is hot enough. There is a thermometer, and nobody trusts it. We listen.',
      film('VIMEO', '1'),
      'Up to nine hundred degrees it hums. Then it breathes. When it stops breathing you have twenty minutes, ' +
        'and everybody puts the phone away.',
    ],
  },
  {
    title: 'A glaze that nobody planned',
    day: '2019-08-16',
    category: 'glazes',
    tags: ['glazes', 'mistakes'],
    cover: 'vases.jpg',
    body: [
      'Tile 214 was to be green. Somebody weighed the iron twice, nobody says who, and it came out the colour of ' +
        'wet slate with a rim like rust.',
      'We have made it wrong eleven times since, each time exactly as wrong as the first.',
      shown('vases.jpg', 'Three vases in the morning sun'),
    ],
  },
  {
    title: 'Closed for two weeks, and why',
    day: '2019-07-26',
    category: 'workshop',
    tags: ['holidays'],
    cover: 'bay.jpg',
    body: [
      'In August the clay dries faster than we can throw. So we go to the sea, which is at the bottom of the ' +
        'hill and which we otherwise only look at.',
      'Orders that reach us now leave the kiln in the first week of September.',
    ],
  },
  {
    title: 'How to keep a cup for thirty years',
    day: '2019-06-14',
    category: 'workshop',
    tags: ['cups', 'advice'],
    cover: 'cups.jpg',
    featured: true,
    body: [
      'Use it every day. A cup at the back of the cupboard is the first that breaks, because nobody remembers ' +
        'how it stands.',
      'The dishwasher is fine. Boiling water into a cup from the freezer is not, and we have never found out why ' +
        'anybody tries.',
      'If the handle comes off, bring it. We can’t mend it, but we like to see how long it held.',
    ],
  },
  {
    title: 'Eight wheels, one teacher',
    day: '2019-05-03',
    category: 'courses',
    tags: ['courses', 'films'],
    cover: 'film',
    body: [
      'The evening course is full until July. The next one begins on the first Thursday of September, and the ' +
        'list for it is on the door.',
      film('VIMEO', '2'),
      'You need short nails and clothes that may turn grey. Everything else is here.',
    ],
  },
  {
    title: 'Seconds, and what is wrong with them',
    day: '2019-03-22',
    category: 'orders',
    tags: ['seconds', 'mistakes'],
    cover: 'plates.jpg',
    body: [
      'A second is a pot with a flaw that you will find after a week, or never. A glaze that ran, a foot that ' +
        'leans, a plate that rocks when you cut bread on it.',
      'They cost half. On Saturday there are sixty of them, from ten until they are gone, which last year was eleven.',
    ],
  },
  {
    title: 'Three days at the clay pit',
    day: '2018-10-12',
    category: 'workshop',
    tags: ['clay'],
    cover: 'bay.jpg',
    body: [
      'Once a year, when the pit is dry, we dig. It is an hour from here, behind a farm whose dog has known us ' +
        'for six years and still isn’t sure.',
      shown('bay.jpg', 'The bay below the workshop'),
      'One cart lasts until the next autumn. It smells of rain until spring.',
    ],
  },
  {
    title: 'A jug that pours',
    day: '2018-09-07',
    category: 'workshop',
    tags: ['jugs', 'mistakes'],
    cover: 'jug.jpg',
    body: [
      'There are two kinds of jugs: those that pour and those that drip down their own neck. From outside you ' +
        'can’t tell them apart.',
      'The secret is a sharp lip. The glaze makes it round again, so you scrape it off with a thumbnail just ' +
        'before the fire, and hope.',
      shown('jug.jpg', 'A white jug in low evening light'),
    ],
  },
  {
    title: 'The shelf by the door',
    day: '2018-06-29',
    category: 'orders',
    tags: ['seconds', 'cups'],
    cover: 'cups.jpg',
    body: [
      'What stands on the shelf by the door costs what you think is right. There is a box.',
      'It started with one cup that nobody wanted to name a price for. The box has never been empty in the ' +
        'evening, and once there was a poem in it.',
    ],
  },
  {
    title: 'Why our plates aren’t flat',
    day: '2018-04-20',
    category: 'glazes',
    tags: ['plates', 'advice'],
    cover: 'plates.jpg',
    body: [
      'A plate that is flat when it goes into the kiln comes out as a hat. So we throw it with a belly, and the ' +
        'fire pulls it straight, more or less.',
      'More or less is why your peas gather on one side.',
    ],
  },
  {
    title: 'Children on Sundays',
    day: '2018-02-09',
    category: 'courses',
    tags: ['courses'],
    cover: 'wheel.jpg',
    body: [
      'Children throw better than adults, because they don’t mind when it falls down.',
      'Sundays from ten to twelve, with one parent each. The parent may help with the sleeves.',
    ],
  },
  {
    title: 'Two hundred and fifty tiles',
    day: '2017-11-17',
    category: 'glazes',
    tags: ['glazes'],
    cover: 'vases.jpg',
    featured: true,
    body: [
      'Every test tile since the first firing hangs by the door now, in the order in which they came out of the kiln.',
      'If you stand back you can see the winters: that is when we have time, and everything turns brown.',
      wall(['vases.jpg', 'Three vases'], ['jug.jpg', 'A white jug'], ['bowls.jpg', 'Bowls'], ['cups.jpg', 'Cups']),
    ],
  },
  {
    title: 'The cat and the drying room',
    day: '2017-08-25',
    category: 'workshop',
    tags: ['mistakes'],
    cover: 'bowls.jpg',
    body: [
      'The drying room is warm, dark and quiet, and has shelves. We should have seen it coming.',
      'Eleven bowls have a paw in them. They were gone in a day, and now people ask for more. The cat doesn’t ' +
        'take orders.',
    ],
  },
  {
    title: 'Salt dishes are back',
    day: '2017-05-12',
    category: 'orders',
    tags: ['bowls', 'orders'],
    cover: 'bowls.jpg',
    body: [
      'We stopped making them because they are too small to be worth the place in the kiln. Then we noticed that ' +
        'they fit between everything else.',
      'Nine euros, and you can have any colour that was in the bucket.',
    ],
  },
  {
    title: 'A firing in the rain',
    day: '2017-03-03',
    category: 'kiln',
    tags: ['firing'],
    cover: 'kiln.jpg',
    body: [
      'It rained for fourteen hours, and so long we sat beside the chimney, which steamed like a horse.',
      'Wet air makes the reds darker. We would like to say that this was the plan.',
    ],
  },
  {
    title: 'The bottle that stands on a boat',
    day: '2016-09-16',
    category: 'orders',
    tags: ['vases', 'orders'],
    cover: 'vases.jpg',
    body: [
      'Somebody who lives on a boat wanted a vase that doesn’t fall over. It is as wide at the foot as it is ' +
        'high, and weighs what an anchor should.',
      'He wrote from the other side of the bay. The vase stands. The flowers fell over.',
    ],
  },
  {
    title: 'Our first evening at eight wheels',
    day: '2016-04-08',
    category: 'courses',
    tags: ['courses'],
    cover: 'wheel.jpg',
    body: [
      'Eight people, eight wheels, and one bag of clay each. By nine o’clock there were five bowls, two ashtrays ' +
        'and something that its maker calls a lamp.',
      'We will do this again on Thursday.',
    ],
  },
  {
    title: 'We have a journal now',
    day: '2016-01-15',
    category: 'workshop',
    tags: ['clay'],
    cover: 'wheel.jpg',
    body: [
      'People ask us things at the door, and we tell it so often that we may as well write it down.',
      'Don’t expect much. On most days, what happens here is that something dries.',
    ],
  },
]
