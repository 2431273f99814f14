// Checks which mail addresses and phone numbers in texts become links.
import { expect, test } from 'vitest'
import { workOf } from '../../../tests/work'
import { findDataForAnchors, generateAnchorsInHtml, getIncludedPatterns } from './impliedLinks'
import { addPhoneLinks } from './phoneNumbers'

// This must come before the tests: while `phoneLinks` has no pattern, `getIncludedPatterns(true)`
// returns only the one for mail, and no phone number would become a link.
addPhoneLinks()

/**
 * The attributes stand in the order in which `mail` creates them, since `withAnchor` writes them
 * as they come.
 */
const mail = '<a href="mailto:a@b.example" data-content="a@b.example" data-type="mail">a@b.example</a>'
// The "@" may stand before an address, so one attempt begins behind it and fails at the end of the
// text. An "a" can't be the sign before an address, so no further attempts begin inside the word.
test('a very long word is read only once', () => {
  const text = `@${'a'.repeat(60_000)}`
  // If it were read again from each letter, the test would take seconds.
  const work = workOf(() => expect(generateAnchorsInHtml(text, getIncludedPatterns(true))).toBe(text))
  expect(work).toBeLessThan(1000)
})

test.each(['1', 'א', 'א 1', '1-', '1 ', '030 / ', '123.', '24.12.', '1 – ', 'VAT 1', '+49 (0)', '1a', '$1'])(
  'a long row of "%s" is read only once',
  part => {
    // `repeat` cuts off fractions, so the rows are only about 100,000 signs long: the six signs of
    // "030 / " are repeated 16,666 times.
    const text = part.repeat(100_000 / part.length)
    expect(workOf(() => generateAnchorsInHtml(text, getIncludedPatterns(true)))).toBeLessThan(1000)
  },
)

// The second address writes "ü" as two signs, a "u" and a combining mark. If the pattern didn't
// include such marks, the name would be cut in the middle.
test.each(['anna.müller@web.de', 'anna.mu\u0308ller@web.de', 'info@büro.müller.de'])('%s is taken whole', address => {
  const link = { href: `mailto:${address}`, 'data-content': address, 'data-type': 'mail' }
  // The full stop of the sentence stays outside, because the pattern wants at least one more
  // letter after each dot of the domain.
  expect(findDataForAnchors(`Write to ${address}.`, getIncludedPatterns(false))).toEqual(link)
})

// Tags and texts take turns in the split markup, so the address in `title` belongs to a tag and is
// passed over. The one inside `<a>` is text, but a link is still open there. In the Japanese text,
// "は" counts as the sign before the address, and "ま" ends the domain.
test.each([
  ['a mail address becomes a link', true, '<p>write a@b.example</p>', `<p>write ${mail}</p>`],
  ['words of other scripts may stand close to an address', false, 'メールはa@b.exampleまで', `メールは${mail}まで`],
  [
    'a mail address inside a link or a tag is not changed',
    true,
    '<a href="x">a@b.example</a><i title="a@b.example">',
    '<a href="x">a@b.example</a><i title="a@b.example">',
  ],
  [
    'a phone number becomes a link on phones',
    true,
    '+49 (30) 123-4567',
    '<a href="tel:+49301234567" data-content="+49 (30) 123-4567" data-type="phone">+49 (30) 123-4567</a>',
  ],
  ['on desktops a phone number stays a text', false, '+49 (30) 123-4567', '+49 (30) 123-4567'],
  ['years and prices are not phone numbers', true, '2019 - 2024, 12.50', '2019 - 2024, 12.50'],
])('%s', (_, isMobile, markup, expected) => {
  expect(generateAnchorsInHtml(markup, getIncludedPatterns(isMobile))).toBe(expected)
})

// The whole text must come back, so a link around just a part of it fails as well. Some labels
// here return below with numbers that must be dialled: "RCS Paris 123 456 789" stays text, but
// "RCS Motors 555-123-4567" doesn't. A change for one list should be checked against the other.
test.each([
  '08.00-12.30',
  '48.00 52.00',
  '24.12.2026',
  '1. 9. 2026',
  '24.12.-31.12.2026',
  '24.12.26-05.01.27',
  '2026-12-24',
  '2026.12.24',
  '8-12 14-18',
  '0900-1730',
  '0900 – 1200 1330 – 1730',
  '08 30 – 12 30',
  '08 30 / 12 30 / 16 30',
  '09 2019 – 12 2024',
  '1.050 – 1.250',
  '1 000 – 1 500 000',
  '250.000 – 300.000 €',
  '250.000 - 300.000 €',
  '2.050 – 2500',
  '01067 – 01328 Dresden',
  '24/12/2026',
  '01/2026-12/2026',
  '1990-1995',
  '1 250 000',
  '1.250.000',
  '20 000 000',
  'DE89 3704 0044 0532 0130 00',
  'NL91 ABNA 0417 1643 00',
  'P.IVA 12345678901',
  'P.I.V.A. 12345678901',
  'St.-Nr.: 231 123 45678',
  'VAT GB 123 4567 89',
  'Umsatzsteuer-Identifikationsnummer gemäß § 27 a Umsatzsteuergesetz: DE 123 456 789',
  'Company No. 01234567',
  'Registered charity no. 1234567',
  '〒105-0011 東京都港区',
  '105－0011 東京都港区',
  '口座番号：1234567',
  '사업자등록번호: 123-45-67890',
  '국민은행 123456-01-123456',
  '2026. 12. 26',
  '京ICP备12345678号-1',
  'เลขประจำตัวผู้เสียภาษี 0105551234567',
  'Mã số thuế: 0312345678',
  'Học phí 12.500.000đ',
  'Маникюр 2500-3500 руб.',
  'Géllakk 8.000-10.000 Ft',
  '¥5500-7700',
  'Rp 150.000-250.000',
  'ΑΦΜ: 123456789',
  'Company number: 01234567',
  '12 500 000 €',
  'Springfield, IL 62704-1234',
  'São Paulo - SP, 01310-100',
  'Rua das Flores 12, 4000-123 Porto',
  'REA MI-1234567',
  'RCS Paris 123 456 789',
  'R.C.S. Lyon : B 123.456.789',
  'Siren 123 456 789',
  'N° RPPS : 10101234567',
  'BIG-nummer 49012345602',
  'Nº colegiado 28004567',
  'ח.פ. 51-234567-8',
  'עוסק מורשה מס׳ 301234567',
  'רחוב הנביאים 12, חיפה, 3303123',
  'السجل التجاري رقم: 1010123456',
])('a time, price, date, amount, bank account or number of a company is no phone number: %s', text =>
  expect(generateAnchorsInHtml(text, getIncludedPatterns(true))).toBe(text),
)

// With ">" before and "</a>" behind it, the number must be the whole text of the link. Some of
// these look much like the texts above: "612 345 000" is a number to dial, "20 000 000" an amount.
test.each([
  '01.23.45.67.89',
  '06 12.34.56.78',
  '0475 12.34.56',
  '+49.30.1234567',
  '555-0142-20',
  '079 123 45 67',
  '67 123 456',
  '612 345 000',
])('a phone number may be written as %s', number =>
  expect(generateAnchorsInHtml(number, getIncludedPatterns(true))).toContain(`>${number}</a>`),
)

// Both quotes belong to the check, so no digit may be missing or follow. The "(0)" after +49 is
// left out, but after +39 its zero is dialled. A short ending can be an extension, as in "2345 –
// 22", or another line that is left out, as in "67 - 68". Opening hours, dates and postcodes
// beside a number don't add digits, and `&nbsp;` or `&#160;` between digits count as blanks.
test.each([
  ['0171/1234567', '01711234567'],
  ['030 / 90 18 20', '030901820'],
  ['02/555.12.34', '025551234'],
  ['Tel. 0 30 / 4 05 67 89', '0304056789'],
  ['Hauptstr. 12 0 61 31/23 45 67', '06131234567'],
  ['0 61 31 - 23 45 67', '06131234567'],
  ['01 71 / 1 23 45 67', '01711234567'],
  ['+49 61 31 / 23 45 67', '+496131234567'],
  ['Tel. 030 / 405 67 - 0', '030405670'],
  ['06131 2345 – 0 | Fax', '0613123450'],
  ['06131 2345 – 22', '06131234522'],
  ['Tel. 91 123 45 67 - 68', '911234567'],
  ['0825 123 456 – 0,15 €/min', '0825123456'],
  ['CHEZ PAUL 01 42 34 56 78', '0142345678'],
  ['+49 (0)30/901820', '+4930901820'],
  ['+44 (0)20 7946 0958', '+442079460958'],
  ['+39 (0)471 123456', '+390471123456'],
  ['T+41 44 412 11 11', '+41444121111'],
  ['24/12/2026 030 901820', '030901820'],
  ['New York, NY 10001 (212) 555-0142', '2125550142'],
  ['New York, NY 10001-1234 212-555-0142', '2125550142'],
  ['4000-123 Porto 912 345 678', '912345678'],
  ['RCS Motors 555-123-4567', '5551234567'],
  ['Siren 212 555 0142', '2125550142'],
  ['REA 02 9555 0142', '0295550142'],
  ['ח״פ 512345678, חיפה 3303123 04-555-0142', '045550142'],
  ['בטלפון 8123456', '8123456'],
  ['כהן ובניו בע״מ 03-5551234', '035551234'],
  ['דן שיפוצים, עוסק מורשה 052-5551234', '0525551234'],
  ['مكتب ترخيص 0501234567', '0501234567'],
  ['0800 123 4567 24/7', '08001234567'],
  ['020 7946 0142 9-5', '02079460142'],
  ['020 7946 0142 9 – 17', '02079460142'],
  ['020 7946 0142 9:00-17:30', '02079460142'],
  ['020 7946 0142 9.00-12.30 14.00-18.00', '02079460142'],
  ['020 7946 0142 (9-17)', '02079460142'],
  ['020 7946 0142. 22 High Street', '02079460142'],
  ['8 (800) 555 10-20', '88005551020'],
  ['+49&nbsp;(0)30&nbsp;901820', '+4930901820'],
  ['(11)&#160;91234\u20115678', '11912345678'],
  ['06221 – 1234567', '062211234567'],
  ['〒105-0011 東京都港区 03-1234-5678(9:00~18:00)', '0312345678'],
  ['電話 03－1234－5678', '0312345678'],
  ['0120-123-456 (24時間受付)', '0120123456'],
  ['고객센터 1588-1234 10:00~18:00', '15881234'],
  ['국민은행 1588-9999', '15889999'],
  ['090 1234 5678まで', '09012345678'],
  ['0912 345 678 để được tư vấn', '0912345678'],
  ['Maniküre 34 € 0341 228 49 17', '03412284917'],
  ['Entry £5 020 7946 0142 €6', '02079460142'],
  ['Cash for cars $$$ 212-555-0142', '2125550142'],
  ['817-555-0142 Ft. Worth', '8175550142'],
  ['030 – 123 45 67', '0301234567'],
  ['0331 - 123 45 67 8 - 12', '03311234567'],
  ['+43 (0)1 / 234 56 78', '+4312345678'],
  ['030 901820 24.12.2026', '030901820'],
  ['9-17 050 123 4567', '0501234567'],
  ['044 412 11 11 – 9 to 5', '0444121111'],
  ['044 412 11 11 – 12 languages', '0444121111'],
  ['020 7946 0142 10 – 18', '02079460142'],
  ['MST 0312345678 0912 345 678', '0912345678'],
])('a tap on the number in "%s" dials all of it and nothing else', (text, number) =>
  expect(generateAnchorsInHtml(text, getIncludedPatterns(true))).toContain(`"tel:${number}"`),
)
