// A card for each firing.
const english = {
  oct: ['Friday, 9 October', 'Bowls and plates, and the tiles of the school.', '1,260 degrees'],
  nov: ['Friday, 6 November', 'Jugs. There is room for three of yours.', '1,240 degrees'],
  dec: ['Friday, 4 December', 'Everything that should be a present.', '1,260 degrees'],
  jan: ['Friday, 15 January', 'Tests for new glazes. Nobody knows.', '1,220 to 1,280 degrees'],
}
/**
 * Each entry keeps the order day, contents, heat, since the cards take them apart by position. The
 * keys match those of the English table, so a firing has the same id in both languages.
 */
const portuguese = {
  oct: ['Sexta, 9 de outubro', 'Taças e pratos, e os azulejos da escola.', '1260 graus'],
  nov: ['Sexta, 6 de novembro', 'Jarros. Cabem três dos seus.', '1240 graus'],
  dec: ['Sexta, 4 de dezembro', 'Tudo o que há de ser presente.', '1260 graus'],
  jan: ['Sexta, 15 de janeiro', 'Provas de novos vidrados. Ninguém sabe.', '1220 a 1280 graus'],
}
/**
 * Any language other than `pt` gets the English table. The entries keep the order in which they
 * are written, so the cards run from October to January.
 */
const firings = Object.entries(site.language === 'pt' ? portuguese : english)
// The key becomes the card's id: `oct` gives `{ id: 'oct', day: 'Friday, 9 October', … }`. Within
// the second function, `card` looks up the elements that belong to one firing.
find('firings-list').list(
  firings.map(([id, [day, what, heat]]) => ({ id, day, what, heat })),
  (card, firing) => {
    card('firing-day').text = firing.day
    card('firing-what').text = firing.what
    card('firing-heat').text = firing.heat
  },
)
