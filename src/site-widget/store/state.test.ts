import { expect, test } from 'vitest'
import { getRgbA } from '../look/colors'
import { getSvgWithColor } from '../look/patterns'
import { selectAvatar, selectHeaderTexts, selectPrimaryColor, selectTheme, shouldShowChat } from './selectors'
import { hasResponseTime, startSettings } from './settings'
import { actions, type ChatState, initialState, reducer } from './state'

const after = (...all: { type: string }[]) => all.reduce(reducer, initialState)
const site = (...colors: [reference: string, value: string][]) =>
  actions.updateSiteColors(colors.map(([reference, value]) => ({ name: reference, reference, value })))

test('an action changes its own part, and none that is unknown changes anything', () => {
  const state = after(actions.updateLayout({ position: '2' }), actions.updateLayout({ collapsedAsRounded: true }))
  expect(state.editorSettingsLayout).toEqual({ position: '2', collapsedAsRounded: true })
  expect(reducer(state, { type: 'constructor' })).toBe(state)
  expect(reducer(state, actions.updateUnreadCount(0))).toBe(state)
})

test.each<[claim: string, color: string, ...Parameters<typeof after>]>([
  [
    "the owner's colour counts, even white",
    '#FFFFFF',
    actions.updateStyleParamsColors({ primaryColor: { value: '#FFFFFF' } }),
  ],
  ['else that of the site', '#123456', site(['color-8', '#123456'])],
  ['white can not be seen on white', '#654321', site(['color-8', '#ffffff'], ['color-1', '#654321'])],
  ['short white was chosen on purpose', '#fff', site(['color-8', '#fff'], ['color-1', '#654321'])],
  [
    'new choices replace all old ones',
    '#1',
    site(['color-8', '#1']),
    actions.updateStyleParamsColors({ primaryColor: { value: '#2' } }),
    actions.updateStyleParamsColors({}),
  ],
])('%s', (_, color, ...all) => expect(selectPrimaryColor(after(...all))).toBe(color))

test('a radius that is no number leaves the corners alone', () => {
  expect(selectTheme(after(actions.updateDesign({ selectedRadiusOption: '8px' }))).widget.borderRadius).toBeUndefined()
})

test('texts have the fonts that the designer has chosen, whether the page names only the family or all of it', () => {
  const header = { value: "font:normal normal 400 16px/1.65em 'work sans',sans-serif;" }
  const messages = { value: 'font-family:georgia,serif;font-style:normal;' }
  const families = (fonts: ChatState['fonts']) => {
    const { header, room } = selectTheme(after(actions.updateStyleParamsFonts(fonts)))
    return [header.fontFamily, room.fontFamily]
  }
  expect(families({ header, messages })).toEqual(["'work sans',sans-serif", 'georgia,serif'])
  expect(families({ header: 'arial', messages: messages.value })).toEqual(['arial', 'georgia,serif'])
})

test("a visitor of another language reads the owner's translation, or else his own text", () => {
  const texts = actions.updateTexts({ onlineTitle: 'Hello', onlineMessage: 'Ask' })
  const state = { ...after(texts), isPrimaryLanguage: false, localizedUserText: { header_online_title: 'Olá' } }
  expect(selectHeaderTexts(state)).toMatchObject({ onlineTitle: 'Olá', onlineMessage: 'Ask' })
})

test.each<[claim: string, isShown: boolean, state: Partial<ChatState>]>([
  ['visitors see the chat on its pages', true, { chatOnPage: true }],
  ['not on others', false, {}],
  ['but wherever they are, once they have messages', true, { hasMessages: true }],
  ['not before the owner has set it up', false, { chatOnPage: true, visibilitySettings: { publicVisibility: true } }],
  ['designers see it when they want', false, { chatOnPage: true, viewMode: 'preview' }],
  ['a template shows it', true, { isInTemplate: true, visibilitySettings: {} }],
])('%s', (_, isShown, state) => {
  const visibilitySettings = { publicVisibility: true, chatOnboarded: true, editorVisibility: false }
  expect(shouldShowChat({ ...initialState, visibilitySettings, ...state })).toBe(isShown)
})

test('the last design of a page counts, and each of its choices over the usual ones', () => {
  const publicData = { layout: { position: '2' }, behaviour: { onNewMessage: 'showNotification' } }
  const style = { styleParams: { colors: undefined, fonts: {}, booleans: { collapsedAsRounded: true } }, publicData }
  const state = startSettings(style as never, key => key, undefined)
  expect(state.editorSettingsLayout).toEqual({ position: '2', collapsedAsRounded: true })
  expect(state.editorSettingsBehaviour).toMatchObject({ onNewMessage: 'showNotification', pagesWithChat: ['*'] })
  const dates = [0, new Date(2019, 10, 9).getTime(), new Date(2019, 10, 11).getTime(), undefined]
  expect(dates.map(hasResponseTime)).toEqual([true, false, true, false])
})

test.each([
  ['ana_logo~mv2.png', 'ana_logo~mv2.png/v1/fill/w_180,h_180,al_c,q_85/picture.png'],
  ['ana.jpg', 'ana.jpg/v1/fill/w_180,h_180,al_c,q_85/picture.jpg'],
  ['grün & blau.svg', 'gr%C3%BCn%20%26%20blau.svg'],
])('the owner’s picture %s is asked for in its own format', (relativeUri, path) => {
  const editorSettingsDesign = { selectedImageOption: '3', customImg: [{ relativeUri }] }
  const imgUrl = `https://static.quv.example/media/${path}`
  expect(selectAvatar({ ...initialState, editorSettingsDesign })).toEqual({ avatarType: 'image', imgUrl })
})

test('only colours get into drawings', () => {
  const bad = 'rgb(1,2,3)"/><script>alert(1)</script><path fill="'
  expect(getRgbA(bad, 0.5)).toBe('')
  const drawn = getSvgWithColor('<path fill="#000"/><text fill=\'red\'>ł</text>', bad)
  const svg = new TextDecoder().decode(
    Uint8Array.from(atob(/base64,([^"]+)/.exec(drawn)![1]!), sign => sign.charCodeAt(0)),
  )
  expect(svg).toBe('<path fill=""/><text fill="">ł</text>')
  expect(atob(/base64,([^"]+)/.exec(getSvgWithColor('<path fill="x"/>', 'rgba(1,2,3,0.5)'))![1]!)).toBe(
    '<path fill="rgba(1,2,3,0.5)"/>',
  )
})
