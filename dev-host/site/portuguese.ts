// The example's second language. Texts without a translation stay in English.
import type { DataItem, PageDocument } from '../../src/page/records'

const phrases: Readonly<Record<string, string>> = {
  // Menu and titles
  Home: 'Início', Pots: 'Peças', Workshop: 'Oficina', Visit: 'Visitar', More: 'Mais',
  'Bowls and plates': 'Taças e pratos',
  'Cups and jugs': 'Chávenas e jarros', Vases: 'Jarras', 'How we work': 'Como trabalhamos',
  'The glaze wall': 'A parede dos vidrados',
  'Glazes': 'Vidrados', Language: 'Idioma', Welcome: 'Bem-vindo', 'Our clay': 'O nosso barro',
  'What we make': 'O que fazemos',
  // Header and footer
  'Stoneware for every day, thrown, glazed and fired on the hill above the bay.':
    'Grés para todos os dias, torneado, vidrado e cozido na colina sobre a baía.',
  WORKSHOP: 'OFICINA', 'WRITE OR CALL': 'ESCREVA OU LIGUE',
  'Wednesday to Sunday, 10 to 18': 'De quarta a domingo, das 10 às 18',
  'Salvenna Pottery. Every piece is one of a kind, and none is perfect.':
    'Olaria Salvenna. Cada peça é única, e nenhuma é perfeita.',
  'Buy five, the sixth is a gift': 'Leve cinco, a sexta é oferta',
  // Home
  'STONEWARE FROM THE HILL ABOVE THE BAY': 'GRÉS DA COLINA SOBRE A BAÍA',
  'Made slowly,<br>used every day': 'Feito devagar,<br>usado todos os dias',
  'Bowls, cups and vases with the colours of the coast: slate water, dry grass, and the red clay under it.':
    'Taças, chávenas e jarras com as cores da costa: água de ardósia, erva seca, e o barro vermelho por baixo.',
  'See the pots': 'Ver as peças', 'Come and visit': 'Venha visitar', 'TWO HANDS, ONE WHEEL': 'DUAS MÃOS, UMA RODA',
  'We dig our clay an hour from here': 'Cavamos o nosso barro a uma hora daqui',
  'It is red, a little coarse, and turns the brown of toast in the kiln. ':
    'É vermelho, um pouco grosso, e fica da cor do pão torrado no forno. ',
  'Each pot is thrown on the wheel, dried for a week, and dipped by hand, so no two glazes end on the same line.':
    'Cada peça é torneada na roda, seca uma semana e é mergulhada à mão, por isso nunca dois vidrados acabam na mesma linha.',
  'For the table, the shelf and the sill': 'Para a mesa, a prateleira e o parapeito',
  'From the small salt dish to the wide salad bowl.': 'Do pequeno saleiro à larga saladeira.',
  'Light in the hand, with room for two fingers.': 'Leves na mão, com lugar para dois dedos.',
  'For one branch, or for half the garden.': 'Para um ramo, ou para meio jardim.',
  '“At 1,260 degrees the glaze decides for itself.”': '“A 1260 graus, o vidrado decide por si.”',
  'FIRING DAY: LAST FRIDAY OF THE MONTH': 'DIA DO FORNO: ÚLTIMA SEXTA-FEIRA DO MÊS', VISIT: 'VISITAR',
  'The door is open when the kiln is not': 'A porta abre quando o forno fecha',
  'Wednesday to Sunday, ten to six. Take the path behind the harbour church, and follow the smoke.':
    'De quarta a domingo, das dez às seis. Siga o caminho atrás da igreja do porto, e depois o fumo.',
  'Try the wheel yourself': 'Experimente a roda',
}
const inOrder = Object.entries(phrases).sort(([one], [other]) => other.length - one.length)
const ofMarkup = (text: string): string =>
  inOrder.reduce(
    (markup, [english, other]) =>
      markup.replaceAll(`>${english}`, `>${other}`).replaceAll(`. ${english}`, `. ${other}`),
    text,
  )

/** Translates an item's labels, and the texts between the tags of its markup. */
function translated(item: DataItem): DataItem | undefined {
  const changes = Object.entries(item).flatMap(([field, text]): [string, string][] => {
    if (
      typeof text !== 'string' ||
      !['text', 'label', 'title', 'moreButtonLabel', 'name', 'pageTopLabel'].includes(field)
    )
      return []
    const other = field === 'text' ? ofMarkup(text) : (phrases[text] ?? text)
    return other === text ? [] : [[field, other]]
  })
  return changes.length ? { ...item, ...Object.fromEntries(changes) } : undefined
}

export const inPortuguese = (pages: Record<string, PageDocument>): Record<string, PageDocument> =>
  Object.fromEntries(Object.entries(pages).map(([id, page]) => {
    const items = Object.entries(page.data['document_data'] ?? {}).flatMap(([itemId, item]): [string, DataItem][] => {
      const other = translated(item)
      return other ? [[itemId, other]] : []
    })
    return [id, { ...page, translations: { pt: { data: { document_data: Object.fromEntries(items) } } } }]
  }))
