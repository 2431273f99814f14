// What the example site says, in English and in Portuguese: each text between two tags, or each whole label.
export const phrases: Readonly<Record<string, string>> = {
  // On every page
  Home: 'Início',
  Pots: 'Peças',
  Workshop: 'Oficina',
  Visit: 'Visitar',
  More: 'Mais',
  Language: 'Idioma',
  Welcome: 'Bem-vindo',
  Close: 'Fechar',
  Send: 'Enviar',
  Hello: 'Olá',
  'Buy five, the sixth is a gift': 'Leve cinco, a sexta é oferta',
  'Stoneware for every day, thrown, glazed and fired on the hill above the bay.':
    'Grés para todos os dias, torneado, vidrado e cozido na colina sobre a baía.',
  WORKSHOP: 'OFICINA',
  'WRITE OR CALL': 'ESCREVA OU LIGUE',
  'Wednesday to Sunday, 10 to 18': 'De quarta a domingo, das 10 às 18',
  'Salvenna Pottery. Every piece is one of a kind, and none is perfect.':
    'Olaria Salvenna. Cada peça é única, e nenhuma é perfeita.',
  'Glaze recipes': 'Receitas de vidrados',
  'Seconds for members': 'Peças para membros',
  'All bowls': 'Todas as taças',
  'All cups': 'Todas as chávenas',
  'All vases': 'Todas as jarras',
  'Call us': 'Ligue-nos',
  'Write to us': 'Escreva-nos',
  'Find the workshop': 'Encontrar a oficina',
  'Bowls and plates': 'Taças e pratos',
  'Cups and jugs': 'Chávenas e jarros',
  Vases: 'Jarras',
  'How we work': 'Como fazemos',
  'Films and sounds': 'Filmes e sons',
  Films: 'Filmes',
  Courses: 'Cursos',
  'What you can learn at the wheel, and when.': 'O que se aprende à roda, e quando.',

  // Titles and descriptions
  'Salvenna Pottery: stoneware from the hill above the bay': 'Olaria Salvenna: grés da colina sobre a baía',
  'Stoneware for every day, made on the hill above the bay.': 'Grés para todos os dias, feito na colina sobre a baía.',
  'Bowls, plates, cups, jugs and vases from our own clay.':
    'Taças, pratos, chávenas, jarros e jarras do nosso próprio barro.',
  'From the clay pit to the kiln in five weeks, and evenings at the wheel.':
    'Do barreiro ao forno em cinco semanas, e serões à roda.',
  'The glaze wall': 'Os vidrados',
  'Two hundred and fifty test tiles, from the first firing to the last.':
    'Duzentos e cinquenta azulejos de ensaio, da primeira fornada à última.',
  'From the shelf': 'Da prateleira',
  'What left the kiln this year, to look at from near.': 'O que saiu do forno este ano, para ver de perto.',
  'The wheel, the fire and the ring of a good bowl.': 'A roda, o fogo e o tinir de uma boa taça.',
  'The next evenings at the wheel': 'Os próximos serões à roda',
  'Dates and free places.': 'Datas e lugares livres.',
  'Write to the workshop': 'Escrever à oficina',
  'A place at the wheel, a pot that you saw, or anything else.':
    'Um lugar à roda, uma peça que viu, ou qualquer outra coisa.',
  'For those who came to the course.': 'Para quem veio ao curso.',
  Seconds: 'Peças com defeito',
  'Pots with a flaw, for members, at half the price.': 'Peças com um defeito, para membros, a metade do preço.',

  // Home
  'STONEWARE FROM THE HILL ABOVE THE BAY': 'GRÉS DA COLINA SOBRE A BAÍA',
  'Made slowly,': 'Feito devagar,',
  'used every day': 'usado cada dia',
  'Bowls, cups and vases with the colours of the coast: slate water, dry grass, and the red clay under it.':
    'Taças, chávenas e jarras com as cores da costa: água de ardósia, erva seca, e o barro vermelho por baixo.',
  'See the pots': 'Ver as peças',
  'Come and visit': 'Venha visitar',
  'Our clay': 'O nosso barro',
  'TWO HANDS, ONE WHEEL': 'DUAS MÃOS, UMA RODA',
  'We dig our clay an hour from here': 'Cavamos barro a uma hora daqui',
  ['It is red, a little coarse, and turns the brown of toast in the kiln. Each pot is thrown on the ' +
    'wheel, dried for a week, and dipped by hand, so no two glazes end on the same line.']:
    'É vermelho, um pouco grosso, e no forno fica da cor do pão torrado. Cada peça é torneada, seca uma ' +
    'semana e é mergulhada à mão: nunca dois vidrados acabam na mesma linha.',
  'Three vases on a wooden table in the morning sun': 'Três jarras numa mesa de madeira ao sol da manhã',
  'What we make': 'O que fazemos',
  'For the table, the shelf and the sill': 'Para a mesa, a estante e a janela',
  'A blue bowl and a stack of white ones': 'Uma taça azul e uma pilha de taças brancas',
  'From the small salt dish to the wide salad bowl.': 'Do pequeno saleiro à larga saladeira.',
  'Cups in a row on a shelf': 'Chávenas em fila numa prateleira',
  'Light in the hand, with room for two fingers.': 'Leves na mão, com lugar para dois dedos.',
  'A white jug in low evening light': 'Um jarro branco à luz baixa da tarde',
  'For one branch, or for half the garden.': 'Para um ramo, ou para meio jardim.',
  'Pots glowing in the kiln': 'Peças em brasa no forno',
  '“At 1,260 degrees the glaze decides for itself.”': '“A 1260 graus, o vidrado decide por si.”',
  'FIRING DAY: LAST FRIDAY OF THE MONTH': 'DIA DO FORNO: ÚLTIMA SEXTA-FEIRA DO MÊS',
  'A wet bowl on the potter’s wheel': 'Uma taça molhada na roda de oleiro',
  VISIT: 'VISITAR',
  'The door is open when the kiln is not': 'A porta abre quando o forno fecha',
  'Wednesday to Sunday, ten to six. Take the path behind the harbour church, and follow the smoke.':
    'De quarta a domingo, das dez às seis. Siga o caminho atrás da igreja do porto, e depois o fumo.',
  'Try the wheel yourself': 'Experimente a roda',

  // Pots
  'What stands on the shelf today is gone on Sunday. If you have missed something, write to us: we throw it again.':
    'O que hoje está na prateleira, no domingo já foi. Faltou-lhe alguma peça? Escreva-nos: fazemos outra.',
  'A table laid with plates and a blue bowl': 'Uma mesa posta com pratos e uma taça azul',
  'Wide enough for soup and bread at once. The glaze takes the oven, the freezer and the dishwasher.':
    'Cabem sopa e pão ao mesmo tempo. O vidrado aguenta forno, congelador e máquina de lavar.',
  'Salt dish': 'Saleiro',
  'Breakfast bowl': 'Taça de pequeno-almoço',
  'Dinner plate': 'Prato raso',
  'Salad bowl': 'Saladeira',
  'Set for two': 'Serviço para dois',
  'Thin at the lip, heavy at the foot. The handle is pulled, not pressed, and bends a little with every pot.':
    'Finas no bordo, pesadas no pé. A asa é puxada, não prensada, e dobra um pouco em cada peça.',
  'Espresso cup': 'Chávena de café',
  'Cup with handle': 'Caneca com asa',
  Beaker: 'Copo',
  'Water jug': 'Jarro de água',
  'Milk jug': 'Leiteira',
  'Three vases in the morning sun': 'Três jarras ao sol da manhã',
  'Narrow necks that hold one branch upright, and round ones that let tulips fall as they like.':
    'Gargalos estreitos que seguram um ramo direito, e largos que deixam as tulipas cair como querem.',
  'Bud vase': 'Solitário',
  'Round vase': 'Jarra redonda',
  'Bottle vase': 'Jarra garrafa',
  'Floor vase': 'Jarra de chão',
  'To your drawing': 'A partir do seu desenho',
  'ask us': 'a pedido',
  'What becomes of those that crack?': 'O que é feito das que racham?',
  'They stand along the garden wall, and lizards move in. Come and choose one: they cost nothing.':
    'Ficam ao longo do muro do jardim, e as lagartixas mudam-se para lá. Venha escolher uma: não custam nada.',
  'Sent with care, or kept for you': 'Bem embaladas, ou guardadas',
  'We pack in straw and old newspapers. If a pot breaks on its way, we make another one. Orders leave on Tuesdays.':
    'Embalamos em palha e jornais velhos. Se uma peça se partir no caminho, fazemos outra. As encomendas ' +
    'saem à terça.',
  ORDERS: 'ENCOMENDAS',
  'Tell us the name, the number and the glaze from the wall. We answer in the evening.':
    'Diga-nos o nome, o número e o vidrado da parede. Respondemos ao fim do dia.',

  // Workshop
  'FIVE WEEKS FROM PIT TO TABLE': 'CINCO SEMANAS DO BARREIRO À MESA',
  'Nothing here is in a hurry': 'Aqui nada tem pressa',
  ['Clay that dries too fast cracks, and glaze that cools too fast turns grey. So we have learned to ' +
    'wait, and to make the next pot meanwhile.']:
    'O barro que seca depressa racha, o vidrado que arrefece depressa fica cinzento. Aprendemos a ' +
    'esperar, e a fazer a próxima peça.',
  'Four things to do, and a lot of waiting': 'Quatro coisas para fazer, e muita espera',
  Dig: 'Cavar',
  Throw: 'Tornear',
  Dip: 'Mergulhar',
  Fire: 'Cozer',
  'In autumn, when the pit is dry. One cart of red clay lasts a year, and smells of rain until spring.':
    'No outono, com o barreiro seco. Uma carroça de barro dura um ano, e cheira a chuva até à primavera.',
  'A pound for a bowl, half of it for a cup. The rings that fingers leave are meant to stay.':
    'Meio quilo para uma taça, metade para uma chávena. Os anéis que os dedos deixam são para ficar.',
  'Three seconds in the bucket. The bare foot shows what the pot is made of.':
    'Três segundos no balde. O pé nu mostra de que é feita a peça.',
  'Fourteen hours up, two days down. Nobody opens the door before the Sunday, not even we.':
    'Catorze horas a subir, dois dias a descer. Ninguém abre a porta antes de domingo, nem nós.',
  'and the glaze decides': 'e o vidrado decide',
  '14 hours': '14 horas',
  'up, and two days down': 'a subir, e dois dias a descer',
  '8 wheels': '8 rodas',
  'and one teacher, every Thursday': 'e uma professora, todas as quintas',
  'Try it yourself': 'Experimente',
  'A jug, half dipped into its glaze': 'Um jarro, meio mergulhado no vidrado',
  'Your first evening': 'O seu primeiro serão',
  'Thursdays, 18 to 21': 'Quintas, das 18 às 21',
  'Your first evening at the wheel': 'O seu primeiro serão à roda',
  'Three hours, two pots, and clay up to the elbows.': 'Três horas, duas peças, e barro até aos cotovelos.',
  'A set of four cups': 'Quatro chávenas',
  'Two Saturdays, 10 to 16': 'Dois sábados, das 10 às 16',
  'Children and parents': 'Pais e filhos',
  'Sundays, 10 to 12': 'Domingos, das 10 às 12',
  'Glaze it yourself': 'Vidre a sua peça',
  'The last Wednesday': 'A última quarta-feira',
  'See the next evenings': 'Ver os próximos serões',
  'What to bring': 'O que trazer',
  'Nothing, really': 'Nada, a sério',
  'Short nails, clothes that may turn grey, and an hour more than you had planned.':
    'Unhas curtas, roupa que possa ficar cinzenta, e mais uma hora do que tinha previsto.',
  'Your address': 'O seu endereço',
  'you@example.com': 'nome@exemplo.com',
  'A bowl': 'Uma taça',
  'A cup': 'Uma chávena',
  'A vase': 'Uma jarra',
  'What you would like to make': 'O que gostaria de fazer',
  'Choose one': 'Escolha',
  'Two hundred and fifty glazes, one wall': 'Duzentos e cinquenta vidrados, uma parede',
  ['Every test tile since the first firing hangs by the door. Most were mistakes, and a few of those ' +
    'became our best colours.']:
    'Todos os azulejos de ensaio desde a primeira fornada estão junto à porta. Quase todos foram erros, ' +
    'e alguns deles são hoje as nossas melhores cores.',
  'See the glaze wall': 'Ver a parede',

  // The glaze wall, whose tiles have names of two words
  Glazes: 'Vidrados',
  'One tile for each recipe. Take the number with you when you order.':
    'Um azulejo para cada receita. Traga o número quando encomendar.',
  'Go to tile &nbsp;': 'Azulejo &nbsp;',
  'Back to the top': 'Voltar ao topo',
  Slate: 'Lousa',
  Reed: 'Junco',
  Salt: 'Sal',
  Ash: 'Cinza',
  Moss: 'Musgo',
  Rust: 'Óxido',
  Fog: 'Bruma',
  one: 'um',
  milk: 'leite',
  deep: 'fundo',
  dry: 'seco',
  rain: 'chuva',
  bark: 'casca',
  Tile: 'Azulejo',

  // From the shelf
  'In the kiln now: day two of three': 'Agora no forno: segundo de três dias',
  'In the kiln now': 'Agora no forno',
  'This week’s firing': 'A fornada desta semana',
  'Rest at either end, and the row glides on.': 'Pare numa das pontas, e a fila continua a deslizar.',
  'Jug for a long table': 'Jarro para uma mesa comprida',
  'Holds two litres.\nThe handle was pulled, not cut.': 'Leva dois litros.\nA asa foi puxada, não cortada.',
  'Bowls in a stack': 'Taças empilhadas',
  'Six that fit into each other.': 'Seis que cabem umas nas outras.',
  'Cups without handles': 'Chávenas sem asa',
  'For tea that is not too hot.': 'Para chá que não esteja muito quente.',
  'Plates with an iron rim': 'Pratos com bordo de ferro',
  'The rim comes from the clay itself.': 'O bordo vem do próprio barro.',
  'Three vases': 'Três jarras',
  'One for each branch.': 'Uma para cada ramo.',
  'The kiln on a Sunday': 'O forno num domingo',
  'Two days after the fire went out.': 'Dois dias depois de o fogo se apagar.',
  'At the wheel': 'À roda',
  'The first minute decides.': 'O primeiro minuto decide.',
  'The bay below the studio': 'A baía abaixo do ateliê',
  'Where the sand in the glaze comes from.': 'De onde vem a areia do vidrado.',
  'The whole year': 'O ano inteiro',
  'Six at a time. They turn by themselves until you look closer.':
    'Seis de cada vez. Viram-se sozinhas até olhar mais de perto.',
  'Side by side': 'Lado a lado',
  'Four now, and the rest when you ask for it.': 'Quatro agora, e o resto quando pedir.',
  'One at a time': 'Uma de cada vez',
  'As large as the page allows.': 'Tão grande quanto a página permite.',
  'How it comes to be': 'Como nasce',
  'Three steps, and three states of a pot.': 'Três passos, e três estados de uma peça.',
  'First the clay': 'O barro',
  'It rests for a month.': 'Descansa um mês.',
  'Then the work': 'O trabalho',
  ['It is cut from the block, beaten flat, rolled up and beaten again, until no air is left in it. Then ' +
    'it is thrown, dried, turned, dried again, and glazed with the ash of the last fire. Whatever breaks ' +
    'on the way goes back into the water.']:
    'É cortado do bloco, batido, enrolado e batido outra vez, até não ter ar nenhum. Depois é torneado, ' +
    'seco, aparado, seco de novo, e vidrado com a cinza do último fogo. O que se parte pelo caminho ' +
    'volta para a água.',
  'And the fire': 'O fogo',
  'Fourteen hours, and two days of waiting.': 'Catorze horas, e dois dias de espera.',
  Wet: 'Molhada',
  Dry: 'Seca',
  Fired: 'Cozida',
  'Dark and heavy.': 'Escura e pesada.',
  'Pale, and it breaks at a touch.': 'Clara, e parte-se a um toque.',
  'It rings.': 'Tine.',
  'What people ask': 'O que nos perguntam',
  'And what we say, every Sunday.': 'E o que dizemos, todos os domingos.',
  'May it go into the oven?': 'Pode ir ao forno?',
  'Can I order twenty of the same?': 'Posso encomendar vinte iguais?',
  'The glaze has fine cracks. Is it broken?': 'O vidrado tem fissuras finas. Está partido?',
  'How do you send them?': 'Como as enviam?',
  'Why is my bowl darker than the picture?': 'Porque é a minha taça mais escura?',
  'Yes, and into the freezer. Just not from one into the other.': 'Sim, e ao congelador. Só não de um para o outro.',
  'Twenty alike, yes. The same, no: each one is thrown by hand.':
    'Vinte parecidas, sim. Iguais, não: cada uma é torneada à mão.',
  'No. It cools faster than the clay under it, and sings while it does. Tea will draw the lines.':
    'Não. Arrefece mais depressa do que o barro, e canta enquanto o faz. O chá desenha as linhas.',
  'In straw, on Tuesdays.': 'Em palha, às terças.',
  'It stood further back in the kiln.': 'Estava mais ao fundo do forno.',

  // Films and sounds
  'One bowl, one minute': 'Uma taça, um minuto',
  'Thrown without a cut, and without a word.': 'Torneada sem um corte, e sem uma palavra.',
  'Three seconds in the bucket': 'Três segundos no balde',
  'It starts by itself, and again.': 'Começa sozinho, e outra vez.',
  'Fourteen hours of fire': 'Catorze horas de fogo',
  'Much shorter here.': 'Muito mais curto aqui.',
  'The door opens': 'A porta abre-se',
  'On a Sunday, with everybody there.': 'Num domingo, com toda a gente lá.',
  'Six seconds of fire': 'Seis segundos de fogo',
  'Our own, from our own kiln.': 'Nosso, do nosso próprio forno.',
  'What the chimney keeps to itself': 'O que a chaminé guarda para si',
  'The same, in a frame': 'O mesmo, numa moldura',
  'As other sites show it.': 'Como outros sites o mostram.',
  'How a pot sounds': 'Como soa uma peça',
  'Four bowls, and a knuckle': 'Quatro taças, e um nó do dedo',
  'The kiln at night': 'O forno à noite',

  // Popups
  'EIGHT WHEELS, ONE TEACHER': 'OITO RODAS, UMA PROFESSORA',
  'The next evenings': 'Os próximos serões',
  'Thu 8 Oct': 'Qui 8 out',
  'Thu 15 Oct': 'Qui 15 out',
  'Wed 28 Oct': 'Qua 28 out',
  'Thu 5 Nov': 'Qui 5 nov',
  '2 places': '2 lugares',
  '4 places': '4 lugares',
  '5 places': '5 lugares',
  '6 places': '6 lugares',
  'Ask for a place': 'Pedir um lugar',
  'Your name': 'O seu nome',
  'What is it about?': 'De que se trata?',
  'Thank you. Your message is on its way.': 'Obrigado. A sua mensagem vai a caminho.',
  'Your message could not be sent. Please try again.': 'Não foi possível enviar a mensagem. Tente de novo.',
  'Please look at the marked fields.': 'Veja os campos assinalados.',

  // For friends and members
  'FOR THOSE WHO CAME TO THE COURSE': 'PARA QUEM VEIO AO CURSO',
  'What is in the buckets': 'O que está nos baldes',
  'Weigh everything twice. Sieve it twice, too. Then let it stand for a night before the first pot goes in.':
    'Pese tudo duas vezes. Peneire também duas vezes. Depois deixe repousar uma noite antes de entrar a ' +
    'primeira peça.',
  'Six glazes for 1,260 degrees': 'Seis vidrados para 1260 graus',
  Harbour: 'Porto',
  'Dry grass': 'Erva seca',
  Toast: 'Torrada',
  Milk: 'Leite',
  Celadon: 'Celadon',
  'Feldspar 40, silica 25, chalk 20, clay 15, and a spoon of cobalt for each bucket.':
    'Feldspato 40, sílica 25, cré 20, barro 15, e uma colher de cobalto por balde.',
  'Wood ash 50, feldspar 30, clay 20. Every tree gives another green.':
    'Cinza de madeira 50, feldspato 30, barro 20. Cada árvore dá outro verde.',
  'Red clay 60, feldspar 40. Thick where it should run, thin where it should not.':
    'Barro vermelho 60, feldspato 40. Grosso onde deve correr, fino onde não deve.',
  'Feldspar 45, silica 20, chalk 15, clay 10, and tin 10 to make it white.':
    'Feldspato 45, sílica 20, cré 15, barro 10, e estanho 10 para ficar branco.',
  'Harbour with manganese in place of half the cobalt.': 'Porto com manganês em vez de metade do cobalto.',
  'Feldspar 42, silica 28, chalk 18, clay 11, iron 1. You know where you read that word.':
    'Feldspato 42, sílica 28, cré 18, barro 11, ferro 1. Sabe onde leu essa palavra.',
  'The kiln, still warm': 'O forno, ainda quente',
  'Write down what you did. You will not remember.': 'Anote o que fez. Não se vai lembrar.',
  'FOR MEMBERS': 'PARA MEMBROS',
  'Good pots with a small flaw': 'Boas peças com um pequeno defeito',
  'A drip of glaze, a foot that leans. They hold soup as well as the others, and cost half.':
    'Um pingo de vidrado, um pé inclinado. Levam sopa tão bem como as outras, e custam metade.',
  'My pages': 'As minhas páginas',
  'On the shelf this week': 'Na prateleira esta semana',
  'Eleven cups': 'Onze chávenas',
  'Slate. The handles are a little proud of themselves. € 11 each.':
    'Lousa. As asas têm um pouco de orgulho em si. 11 € cada.',
  'Two salad bowls': 'Duas saladeiras',
  'Dry grass, with a thumb print that stayed. € 32 each.': 'Erva seca, com uma dedada que ficou. 32 € cada.',
  Jug: 'Jarro',
  'Milk. It pours to the left. € 24.': 'Leite. Verte para a esquerda. 24 €.',
  'Nine plates': 'Nove pratos',
  'Harbour. No two are round in the same way. € 14 each.': 'Porto. Não há dois redondos da mesma maneira. 14 € cada.',
  'Tall vase': 'Jarra alta',
  'Toast. It stands best against a wall. € 38.': 'Torrada. Fica melhor junto a uma parede. 38 €.',
  'Celadon. Nobody has found the flaw yet. € 6.': 'Celadon. Ainda ninguém encontrou o defeito. 6 €.',
  'They wait for you until Sunday.': 'Esperam por si até domingo.',
  'FRIENDS OF THE POTTERY': 'AMIGOS DA OLARIA',
  'Ana came for one evening': 'A Ana veio por uma noite',
  'She came for one evening.': 'Veio por uma noite.',
  'That was four years ago. She has a key to the side door now, and opinions about handles.':
    'Foi há quatro anos. Agora tem uma chave da porta lateral, e opiniões sobre asas.',
  'Her shelf, from the left': 'A prateleira dela, da esquerda',
  'A first bowl': 'Uma primeira taça',
  'Heavy as a brick. It holds the keys.': 'Pesada como um tijolo. Guarda as chaves.',
  'Three cups': 'Três chávenas',
  'Harbour inside, bare clay outside. The third one got the handle right.':
    'Porto por dentro, barro nu por fora. À terceira, a asa ficou bem.',
  'A plate': 'Um prato',
  'For the cat. The cat has not been asked.': 'Para o gato. Ninguém perguntou ao gato.',
  'Salt pig': 'Saleiro',
  'Toast, with a thumb print on the left ear.': 'Torrada, com uma dedada na orelha esquerda.',
  'It leans towards the window, like everybody here.': 'Inclina-se para a janela, como toda a gente aqui.',
  'A lid': 'Uma tampa',
  'Its pot is still in the kiln.': 'O pote dela ainda está no forno.',
  'Ask her about the lid.': 'Pergunte-lhe pela tampa.',

  // The wheel
  'A seat at the wheel': 'Um lugar à roda',
  'Choose an evening and your wheel.': 'Escolha um serão e a sua roda.',
  'Choose a seat': 'Escolher um lugar',
  'EVENINGS AT THE WORKSHOP': 'SERÕES NA OFICINA',
  'There are eight of them, and each has its ways. The third one pulls to the left.':
    'São oito, e cada uma tem as suas manhas. A terceira puxa para a esquerda.',
  'What an evening is like': 'Como é um serão',
  'You get an apron, a pound of clay, and a warning about your rings.':
    'Recebe um avental, meio quilo de barro e um aviso sobre os anéis.',
  'Nobody finds the middle. That is normal.': 'Ninguém encontra o centro. É normal.',
  'Soup, bread, and a look at what the others call a bowl.': 'Sopa, pão e uma olhadela ao que os outros chamam taça.',
  'The best two pieces go on the shelf to dry. The rest goes back into the bucket.':
    'As duas melhores peças vão secar na prateleira. O resto volta para o balde.',
  'Short nails help. So does patience.': 'Unhas curtas ajudam. Paciência também.',
}
