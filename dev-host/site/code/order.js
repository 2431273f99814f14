// The price follows the pot and its glaze.
const pots = { 'Breakfast bowl': 26, 'Water jug': 74, 'Round vase': 58 }
const glazes = {
  Milk: { factor: 1, about: 'Milk is white, and stays white.' },
  Harbour: { factor: 1.1, about: 'Harbour needs a spoon of cobalt for each bucket.' },
  Celadon: { factor: 1.25, about: 'Celadon takes two firings. The second one decides.' },
}
const [pot, glaze, price, about] = ['pot', 'glaze', 'price', 'about-glaze'].map(find)

function tellPrice() {
  const chosen = glazes[glaze.value]
  const cost = pots[pot.value] ?? Math.min(...Object.values(pots))
  price.text = `${pot.value ? '' : 'from '}€ ${Math.round(cost * (chosen?.factor ?? 1))}`
  about.text = chosen?.about ?? 'Every glaze has its price: ask the cobalt.'
}
pot.on('change', tellPrice)
glaze.on('change', tellPrice)
tellPrice()
