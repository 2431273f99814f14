// The price follows the pot and its glaze.
const isPortuguese = site.language === 'pt'
const pots = { 'Breakfast bowl': 26, 'Water jug': 74, 'Round vase': 58 }
/**
 * Multiplies the pot's price. The keys must equal the values of the glaze field, in Portuguese
 * too, and the hints below use the same keys.
 */
const factors = { Milk: 1, Harbour: 1.1, Celadon: 1.25, '志野 Shino': 1.4 }
const about = isPortuguese
  ? {
      none: 'Cada vidrado tem o seu preço: pergunte ao cobalto.',
      Milk: 'O Leite é branco, e branco fica.',
      Harbour: 'O Porto leva uma colher de cobalto por balde.',
      Celadon: 'O Celadon vai duas vezes ao forno. A segunda decide.',
      '志野 Shino': 'O Shino vem do Japão. Racha, e é assim que deve ser.',
    }
  : {
      none: 'Every glaze has its price: ask the cobalt.',
      Milk: 'Milk is white, and stays white.',
      Harbour: 'Harbour needs a spoon of cobalt for each bucket.',
      Celadon: 'Celadon takes two firings. The second one decides.',
      '志野 Shino': 'Shino comes from Japan. It cracks, and it should.',
    }
const [pot, glaze, price, hint] = ['pot', 'glaze', 'price', 'about-glaze'].map(find)

/**
 * Reads both fields afresh and rounds to whole euros: a Round vase in Celadon is 58 × 1.25 = 72.5,
 * shown as € 73. Before a pot is chosen, the cheapest one counts, so Shino alone gives 26 × 1.4 =
 * 36.4, shown as "from € 36". Without a known glaze the factor is 1 and the hint is the general
 * one.
 */
function tellPrice() {
  const cost = Math.round((pots[pot.value] ?? Math.min(...Object.values(pots))) * (factors[glaze.value] ?? 1))
  const sum = isPortuguese ? `${cost} €` : `€ ${cost}`
  const from = isPortuguese ? 'desde' : 'from'
  price.text = pot.value ? sum : `${from} ${sum}`
  hint.text = about[glaze.value] ?? about.none
}
pot.on('change', tellPrice)
glaze.on('change', tellPrice)
// Fills in the starting price and hint, since the handlers run only after a change.
tellPrice()
