// The three posts that every new blog begins with, in the languages of the hosting service. The data service has them in
// English only. The page loads this file when it shows one of them in another language.
import { escapeText } from '../../../helpers/markup/escape'

/**
 * What `postOf` makes for each post. The title and both texts change with the language, while the
 * tags and the pictures are the same in all of them.
 */
interface DefaultPost {
  title: string
  tags: readonly string[]
  /**
   * The whole post as markup: its pictures, the beginning and the rest.
   */
  mediaText: { text: string }
  /**
   * The beginning alone, in one paragraph, without pictures and without the rest.
   */
  text: { text: string }
}
/** By language and by the post's id. */
export type DefaultPosts = Readonly<Record<string, Readonly<Record<string, DefaultPost>>>>

/**
 * The beginning appears in both texts of a post, the rest only in the full one. Both are put into
 * markup as they are, so a `<` or `&` in them has to be written as an entity. The title is passed
 * on without any markup around it.
 */
type Words = readonly [title: string, beginning: string, rest: string]
/**
 * The place of a post in its list decides everything else about it: the first gets the id "1", the
 * first list in `placeholders` and the first of `tags`. So the three must keep the same order in
 * every language. A new language needs only an entry here; one without an entry is simply absent
 * from the result, and whoever looks it up has to expect that.
 */
const words: Readonly<Record<string, readonly [first: Words, second: Words, third: Words]>> = {
  en: [
    [
      'Your first post',
      'This is your first post. Open it in the editor to change or delete it.',
      'A good beginning says who you are and what you are going to write about.',
    ],
    [
      'A film in a post',
      'Films of all well-known services fit into a post.',
      'Paste the address of a film, and it plays right here.',
    ],
    [
      'Let pictures speak',
      'One good picture says more than many words.',
      'Choose it as the cover, and it stands for the post in every list.',
    ],
  ],
  de: [
    [
      'Ihr erster Beitrag',
      'Das ist Ihr erster Beitrag. Öffnen Sie ihn im Editor, um ihn zu ändern oder zu löschen.',
      'Ein guter Anfang sagt, wer Sie sind und worüber Sie schreiben werden.',
    ],
    [
      'Ein Film im Beitrag',
      'Filme aller bekannten Dienste passen in einen Beitrag.',
      'Fügen Sie die Adresse eines Films ein, und er läuft gleich hier.',
    ],
    [
      'Lassen Sie Bilder sprechen',
      'Ein gutes Bild sagt mehr als viele Worte.',
      'Wählen Sie es als Titelbild, dann steht es in jeder Liste für den Beitrag.',
    ],
  ],
  da: [
    [
      'Dit første indlæg',
      'Dette er dit første indlæg. Åbn det i editoren for at ændre eller slette det.',
      'En god begyndelse fortæller, hvem du er, og hvad du vil skrive om.',
    ],
    [
      'En film i et indlæg',
      'Film fra alle kendte tjenester passer ind i et indlæg.',
      'Indsæt adressen på en film, så afspilles den lige her.',
    ],
    [
      'Lad billederne tale',
      'Ét godt billede siger mere end mange ord.',
      'Vælg det som forside, så står det for indlægget på alle lister.',
    ],
  ],
  es: [
    [
      'Tu primera entrada',
      'Esta es tu primera entrada. Ábrela en el editor para cambiarla o borrarla.',
      'Un buen comienzo dice quién eres y sobre qué vas a escribir.',
    ],
    [
      'Una película en una entrada',
      'Las películas de todos los servicios conocidos caben en una entrada.',
      'Pega la dirección de una película y se verá aquí mismo.',
    ],
    [
      'Deja hablar a las imágenes',
      'Una buena imagen dice más que muchas palabras.',
      'Elígela como portada y representará la entrada en todas las listas.',
    ],
  ],
  it: [
    [
      'Il tuo primo post',
      'Questo è il tuo primo post. Aprilo nell’editor per modificarlo o eliminarlo.',
      'Un buon inizio dice chi sei e di che cosa scriverai.',
    ],
    [
      'Un filmato in un post',
      'I filmati di tutti i servizi più noti trovano posto in un post.',
      'Incolla l’indirizzo di un filmato e si vedrà proprio qui.',
    ],
    [
      'Fai parlare le immagini',
      'Una buona immagine dice più di molte parole.',
      'Sceglila come copertina e rappresenterà il post in ogni elenco.',
    ],
  ],
  fr: [
    [
      'Votre premier article',
      'Voici votre premier article. Ouvrez-le dans l’éditeur pour le modifier ou le supprimer.',
      'Un bon début dit qui vous êtes et de quoi vous allez parler.',
    ],
    [
      'Un film dans un article',
      'Les films de tous les services connus trouvent leur place dans un article.',
      'Collez l’adresse d’un film, et il se joue ici même.',
    ],
    [
      'Laissez parler les images',
      'Une bonne image en dit plus que beaucoup de mots.',
      'Choisissez-la comme couverture : elle représentera l’article dans toutes les listes.',
    ],
  ],
  ja: [
    [
      'はじめての記事',
      'これは最初の記事です。エディターで開くと、変更や削除ができます。',
      'よい書き出しは、あなたが誰で、何について書くのかを伝えます。',
    ],
    [
      '記事の中の動画',
      '主なサービスの動画はどれも記事に入れられます。',
      '動画のアドレスを貼り付けると、ここで再生されます。',
    ],
    [
      '写真に語らせよう',
      '一枚のよい写真は、多くの言葉より多くを語ります。',
      '表紙に選ぶと、どの一覧でも記事の顔になります。',
    ],
  ],
  ko: [
    [
      '첫 번째 글',
      '이것은 첫 번째 글입니다. 편집기에서 열어 고치거나 지울 수 있습니다.',
      '좋은 시작은 당신이 누구이고 무엇에 대해 쓸지 알려 줍니다.',
    ],
    [
      '글 속의 동영상',
      '잘 알려진 모든 서비스의 동영상을 글에 넣을 수 있습니다.',
      '동영상 주소를 붙여 넣으면 바로 여기에서 재생됩니다.',
    ],
    [
      '사진이 말하게 하세요',
      '좋은 사진 한 장은 많은 말보다 더 많은 것을 말합니다.',
      '표지로 고르면 모든 목록에서 글을 대표합니다.',
    ],
  ],
  nl: [
    [
      'Je eerste bericht',
      'Dit is je eerste bericht. Open het in de editor om het te wijzigen of te verwijderen.',
      'Een goed begin zegt wie je bent en waarover je gaat schrijven.',
    ],
    [
      'Een film in een bericht',
      'Films van alle bekende diensten passen in een bericht.',
      'Plak het adres van een film, en hij speelt hier af.',
    ],
    [
      'Laat beelden spreken',
      'Eén goed beeld zegt meer dan veel woorden.',
      'Kies het als omslag, dan staat het in elke lijst voor het bericht.',
    ],
  ],
  no: [
    [
      'Ditt første innlegg',
      'Dette er ditt første innlegg. Åpne det i redigeringsverktøyet for å endre eller slette det.',
      'En god begynnelse sier hvem du er, og hva du skal skrive om.',
    ],
    [
      'En film i et innlegg',
      'Filmer fra alle kjente tjenester får plass i et innlegg.',
      'Lim inn adressen til en film, så spilles den av her.',
    ],
    [
      'La bildene snakke',
      'Ett godt bilde sier mer enn mange ord.',
      'Velg det som forside, så står det for innlegget i alle lister.',
    ],
  ],
  pl: [
    [
      'Twój pierwszy wpis',
      'To Twój pierwszy wpis. Otwórz go w edytorze, aby go zmienić lub usunąć.',
      'Dobry początek mówi, kim jesteś i o czym będziesz pisać.',
    ],
    [
      'Film we wpisie',
      'We wpisie zmieszczą się filmy ze wszystkich znanych serwisów.',
      'Wklej adres filmu, a zostanie odtworzony właśnie tutaj.',
    ],
    [
      'Niech mówią obrazy',
      'Jeden dobry obraz mówi więcej niż wiele słów.',
      'Wybierz go na okładkę, a będzie przedstawiał wpis na każdej liście.',
    ],
  ],
  pt: [
    [
      'O seu primeiro artigo',
      'Este é o seu primeiro artigo. Abra-o no editor para o alterar ou apagar.',
      'Um bom começo diz quem é e sobre o que vai escrever.',
    ],
    [
      'Um filme num artigo',
      'Os filmes de todos os serviços conhecidos cabem num artigo.',
      'Cole o endereço de um filme e ele passa aqui mesmo.',
    ],
    [
      'Deixe falar as imagens',
      'Uma boa imagem diz mais do que muitas palavras.',
      'Escolha-a como capa e ela representará o artigo em todas as listas.',
    ],
  ],
  ru: [
    [
      'Ваша первая запись',
      'Это ваша первая запись. Откройте её в редакторе, чтобы изменить или удалить.',
      'Хорошее начало говорит, кто вы и о чём будете писать.',
    ],
    [
      'Фильм в записи',
      'В запись можно вставить фильмы всех известных сервисов.',
      'Вставьте адрес фильма, и он будет показан прямо здесь.',
    ],
    [
      'Пусть говорят картинки',
      'Одна хорошая картинка говорит больше, чем много слов.',
      'Выберите её обложкой, и она будет представлять запись во всех списках.',
    ],
  ],
  sv: [
    [
      'Ditt första inlägg',
      'Det här är ditt första inlägg. Öppna det i redigeraren för att ändra eller ta bort det.',
      'En bra början säger vem du är och vad du ska skriva om.',
    ],
    [
      'En film i ett inlägg',
      'Filmer från alla kända tjänster får plats i ett inlägg.',
      'Klistra in adressen till en film, så spelas den här.',
    ],
    [
      'Låt bilderna tala',
      'En bra bild säger mer än många ord.',
      'Välj den som omslag, så står den för inlägget i alla listor.',
    ],
  ],
  tr: [
    [
      'İlk yazınız',
      'Bu sizin ilk yazınız. Değiştirmek veya silmek için düzenleyicide açın.',
      'İyi bir başlangıç, kim olduğunuzu ve ne hakkında yazacağınızı söyler.',
    ],
    [
      'Yazıda bir film',
      'Bilinen tüm hizmetlerin filmleri bir yazıya sığar.',
      'Bir filmin adresini yapıştırın, tam burada oynasın.',
    ],
    [
      'Bırakın resimler konuşsun',
      'İyi bir resim birçok sözden fazlasını söyler.',
      'Onu kapak olarak seçin, her listede yazıyı o temsil etsin.',
    ],
  ],
  hi: [
    [
      'आपकी पहली पोस्ट',
      'यह आपकी पहली पोस्ट है। इसे बदलने या हटाने के लिए संपादक में खोलें।',
      'अच्छी शुरुआत बताती है कि आप कौन हैं और किस बारे में लिखेंगे।',
    ],
    ['पोस्ट में एक फ़िल्म', 'सभी जानी-मानी सेवाओं की फ़िल्में पोस्ट में आ सकती हैं।', 'फ़िल्म का पता चिपकाएँ, और वह यहीं चलेगी।'],
    ['तस्वीरों को बोलने दें', 'एक अच्छी तस्वीर कई शब्दों से ज़्यादा कहती है।', 'इसे कवर चुनें, और यह हर सूची में पोस्ट को दर्शाएगी।'],
  ],
}

/**
 * A photo or film inside the text of a post. The kind chooses both the type of the component and
 * its skin.
 */
interface Placeholder {
  kind: 'WPhoto' | 'Video'
  /**
   * Leads to the data as `#id` and to the properties as `id-properties`. The stored post has to
   * know the same names, so changing one here alone breaks the link.
   */
  id: string
  /**
   * Written into the markup without escaping, so it must not contain a double quote.
   */
  src: string
  /**
   * Only adds the mark for the cover to the image. `postOf` doesn't look at it, but puts the first
   * picture of the list on top, so the cover has to come first there as well.
   */
  isCover?: boolean
}
/** The photos and films of each post. Their names lead to the stored post's own lists, so they are the same everywhere. */
const placeholders: readonly (readonly Placeholder[])[] = [
  [
    { kind: 'WPhoto', id: 'first-cover', src: 'default-posts/desk.jpg', isCover: true },
    { kind: 'WPhoto', id: 'first-photo', src: 'default-posts/window.jpg' },
  ],
  [{ kind: 'Video', id: 'second-film', src: 'default-posts/film.jpg', isCover: true }],
  [{ kind: 'WPhoto', id: 'third-cover', src: 'default-posts/path.jpg', isCover: true }],
]
/**
 * One tag for each post, by its place. They aren't translated, so a post has the same tag in every
 * language.
 */
const tags = ['welcome', 'video', 'photos']
/**
 * Needs an entry for each kind that a placeholder can have.
 */
const skins = { WPhoto: 'wysiwyg.viewer.skins.photo.NoSkinPhoto', Video: 'wysiwyg.viewer.skins.VideoSkin' }

/**
 * Writes a picture as an image that carries the description of its component in an attribute. For
 * `first-photo` the description refers to the data `#first-photo` and the properties
 * `first-photo-properties`, the latter without a `#`.
 */
function placeholder({ kind, id, src, isCover }: Placeholder): string {
  const inner = {
    id,
    dataQuery: `#${id}`,
    propertyQuery: `${id}-properties`,
    componentType: `wysiwyg.viewer.components.${kind}`,
    styleId: '',
    skin: skins[kind],
    layout: { width: 600, height: 400, x: 0, y: 0, scale: 1, rotationInDegrees: 0, anchors: [] },
  }
  // Begins with a space because it follows the attribute before it directly. For other pictures
  // nothing is added.
  const cover = isCover ? ' post-cover-photo="true"' : ''
  // The JSON is full of double quotes, and unescaped the first of them would end the attribute.
  // The width and height repeat those of the layout above, so change them together.
  return `<img quv-comp="${escapeText(JSON.stringify(inner))}" src="${src}" width="600" height="400"${cover}>`
}
/**
 * Takes markup, not plain text: images and spans pass through here and must not be escaped.
 */
const paragraph = (font: string, size: number, text: string): string =>
  `<p class="${font}" style="font-size:${size}px;line-height:1.6em">${text}</p>`

/**
 * Builds one post from its words. The index must be one that `placeholders` and `tags` have, here
 * 0 to 2; beyond that there is no list of pictures to go through, and it throws.
 */
function postOf([title, beginning, rest]: Words, index: number): DefaultPost {
  // The first post has a cover and one more photo, so `others` has one entry. For the second and
  // the third it is empty.
  const [cover, ...others] = placeholders[index]!.map(placeholder)
  // The cover comes first, then the beginning, an empty line, the rest, and the other pictures at
  // the end. The first post thus has five paragraphs and the others four. The `&nbsp;` gives the
  // empty paragraph its height, since browsers collapse one without content.
  const body = [
    paragraph('font_8', 15, cover!),
    paragraph('font_8', 15, `<span>${beginning}</span>`),
    paragraph('font_9', 14, '&nbsp;'),
    paragraph('font_8', 15, `<span>${rest}</span>`),
    ...others.map(other => paragraph('font_8', 15, other)),
  ]
  return {
    title,
    tags: [tags[index]!],
    mediaText: { text: body.join('') },
    text: { text: `<p><span>${beginning}</span></p>` },
  }
}

/**
 * Built once, when the module is loaded, for all languages together. Ids count from 1 and are
 * strings, so the first German post is found at `defaultPosts.de['1']`.
 */
const defaultPosts: DefaultPosts = Object.fromEntries(
  Object.entries(words).map(([language, posts]) => [
    language,
    Object.fromEntries(posts.map((post, index) => [String(index + 1), postOf(post, index)])),
  ]),
)
export default defaultPosts
