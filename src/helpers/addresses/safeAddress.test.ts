// Checks which addresses, scripts and messages we trust, and what reports hide.
import { expect, test } from 'vitest'
import { workOf } from '../../../tests/work'
import { reportableAddress } from './reportable'
import { reportableText } from './reportableText'
import { openWindow, safeAddress, safeFrameAddress } from './safeAddress'
import { isTrustedScript } from './trustedScript'

// All addresses of a row must have the same outcome. `javascript:void()` passes only because it
// equals `POPUP_HREF` exactly, so `javascript:void(alert(1))` is refused. Tabs, line breaks and
// soft hyphens are dropped before the scheme is read, which turns "java\tscript:" into
// "javascript:".
test.each([
  [
    'pages, mail addresses, phone numbers and other programs are allowed',
    ['https://a.example/b', 'http://a.example', 'mailto:a@b.example', 'tel:123', 'sms:123?body=Hi', 'geo:41.5,-8.4'],
    true,
  ],
  ['relative addresses are allowed', ['/shop', 'shop?x=1', '#top', '//a.example/b'], true],
  ['the special address of popups is allowed', ['javascript:void()'], true],
  [
    'scripts and data are never allowed, even if they are disguised',
    [
      'javascript:alert(1)',
      'JaVaScRiPt:alert(1)',
      ' javascript:alert(1)',
      'java\tscript:alert(1)',
      'java\nscript:alert(1)',
      '\u0001javascript:alert(1)',
      'java\u00adscript:alert(1)',
      'vbscript:x',
      'data:text/html,<script>',
      'd\ta\r\nta:text/html,<script>',
      'filesystem:https://a.example/temporary/x.html',
      'javascript:void(alert(1))',
      'blob:https://a.example/1',
      'file:///etc/passwd',
    ],
    false,
  ],
])('links: %s', (_, addresses, passes) => {
  expect(addresses.map(address => safeAddress(address) === address)).toEqual(addresses.map(() => passes))
})

test('an address that only says "www" leads to that site, and not to a page of this one', () => {
  expect(safeAddress('www.example.com/a')).toBe('http://www.example.com/a')
})

test('iframes can only show pages', () => {
  // `map` also passes an index. `safeFrameAddress` takes one parameter and ignores it, but
  // `safeAddress` would take it for `schemes`. Unlike links, frames may show "blob:" addresses.
  expect(
    [
      'https://a.example',
      'blob:https://a.example/1',
      'mailto:a@b.example',
      'javascript:void()',
      'data:text/html,x',
    ].map(safeFrameAddress),
  ).toEqual(['https://a.example', 'blob:https://a.example/1', undefined, undefined, undefined])
})

test('addresses in reports contain no values', () => {
  expect(reportableAddress('https://a.example/shop?instance=secret&token=x#mail=y')).toBe(
    'https://a.example/shop?instance&token',
  )
  expect(reportableAddress('/shop')).toBe('/shop')
  // What follows "/member/" is hidden unless it consists of letters up to the end of the path. The
  // dots and digits of "JWS.a1.b2" mark it as a token, while "login" stays.
  expect(reportableAddress('/_api/quv-sm-webapp/member/JWS.a1.b2')).toBe('/_api/quv-sm-webapp/member/***')
  expect(reportableAddress('/_api/quv-sm-webapp/member/login')).toBe('/_api/quv-sm-webapp/member/login')
})

// Four groups of up to three digits count as a server's address. The match can't start at
// "168.100.200" either, because a dot before a phone number must not follow a digit.
test.each([
  ['Tel.020 7946 0018', 'Tel.***'],
  ['+44 (0)20.7946.0018!', '***!'],
  ['http://192.168.100.200:4400/pots', 'http://192.168.100.200:4400/pots'],
])('phone numbers are hidden in reports, but addresses of servers are not: %s', (text, expected) =>
  expect(reportableText(text)).toBe(expected),
)

test('long texts are processed quickly', () => {
  const long = 30_000
  const pieces = [
    'a',
    '/',
    '&',
    '?',
    '=',
    '%40',
    'a@',
    '1-',
    '(1-',
    '1 ',
    '#',
    '@.',
    '//a@',
    'token',
    'token \\',
    'eyJ',
  ]
  // Each piece is tested bare and between "?" and "!", since the signs around it decide which
  // patterns run. A row of "/" goes through `reportableAddress` only with the "?" in front.
  const texts = pieces.flatMap(piece => [piece.repeat(long), `?${piece.repeat(long)}!`])
  expect(workOf(() => texts.forEach(reportableText))).toBeLessThan(2000)
})

test('pages that we open on other sites get no access to our window', () => {
  const opened: unknown[] = []
  const window = {
    location: new URL('https://a.example/b'),
    open: (...given: unknown[]) => void opened.push(given),
  } as unknown as Window
  openWindow(window, 'https://b.example', 'share', 'width=9')
  openWindow(window, '//b.example')
  openWindow(window, '/c', 'share')
  openWindow(window, 'https://b.example', '_self')
  openWindow(window, 'javascript:alert(1)')
  // Five calls give four entries, because the script address is refused before `open` is called.
  // "//b.example" takes its protocol from the page and has another origin, so it gets "noopener".
  // "/c" has our own origin, and "_self" opens no new window, so their features stay empty.
  expect(opened).toEqual([
    ['https://b.example', 'share', 'width=9,noopener'],
    ['//b.example', '_blank', 'noopener'],
    ['/c', 'share', ''],
    ['https://b.example', '_self', ''],
  ])
})

const base = 'https://static.host.example/services'
// Comparing only the beginnings of the texts would let several of these rows pass:
// "/services-evil" begins like the base, and "/services/../../evil.js" does too, though it
// resolves to "/evil.js". In the row with the user name, the real host stands behind the "@".
// Localhost needs no base at all.
test.each([
  ['inside the trusted folder', `${base}/widget/1.2/app.js`, [base], true],
  ['on the local machine', 'http://localhost:3000/app.js', [], true],
  [
    'a host that only begins like the trusted one',
    'https://static.host.example.evil.example/services/app.js',
    [base],
    false,
  ],
  ['a folder that only begins like the trusted one', 'https://static.host.example/services-evil/app.js', [base], false],
  ['a path that leaves the folder', `${base}/../../evil.js`, [base], false],
  ['another port', 'https://static.host.example:444/services/app.js', [base], false],
  ['the trusted host as a user name', 'https://static.host.example@evil.example/services/app.js', [base], false],
  ['localhost as a part of the host name', 'https://localhost.evil.example/app.js', [], false],
  ['without a trusted folder', `${base}/app.js`, [], false],
  ['a relative address', 'app.js', [base], false],
])('scripts: %s', (_, address, bases, isTrusted) => {
  expect(isTrustedScript(address, bases)).toBe(isTrusted)
})
