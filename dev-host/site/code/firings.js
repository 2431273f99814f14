// A card for each firing.
const firings = [
  {
    id: 'oct',
    day: 'Friday, 9 October',
    what: 'Bowls and plates, and the tiles of the school.',
    heat: '1,260 degrees',
  },
  { id: 'nov', day: 'Friday, 6 November', what: 'Jugs. There is room for three of yours.', heat: '1,240 degrees' },
  { id: 'dec', day: 'Friday, 4 December', what: 'Everything that should be a present.', heat: '1,260 degrees' },
  { id: 'jan', day: 'Friday, 15 January', what: 'Tests for new glazes. Nobody knows.', heat: '1,220 to 1,280 degrees' },
]
find('firings-list').list(firings, (card, firing) => {
  card('firing-day').text = firing.day
  card('firing-what').text = firing.what
  card('firing-heat').text = firing.heat
})
