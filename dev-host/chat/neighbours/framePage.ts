// The page in the chat's frame: its address, and the globals that the server writes before the widget's scripts.
import { fullInit } from './services'

/** The chat's id, as the hosting service writes it. */
export const CHAT = 'd36a0f8b-5e17-4c92-8f4b-1a7e6d03c9b5'

/** The application's signed instance. Anonymous visitors have no `uid`. */
export const instance = (content: object = {}) =>
  'c2lnbmF0dXJl.' +
  btoa(
    JSON.stringify({
      instanceId: 'chat-instance-1',
      appDefId: CHAT,
      metaSiteId: 'site-1',
      aid: 'anonymous-1',
      biToken: 'bi-1',
      ...content,
    }),
  )

/** The keys in the frame's address on a site with two languages. Sites with one lack the last three. */
export const query = {
  compId: 'comp-chat',
  viewerCompId: 'comp-chat',
  deviceType: 'desktop',
  instance: instance(),
  locale: 'en',
  viewMode: 'site',
  pageId: 'masterPage',
  lang: 'fr',
  dateNumberFormat: 'fr-fr',
  isPrimaryLanguage: 'false',
}

/**
 * One entry for a page's `widgetComponents`, where it stands under the same `compId`. `content` is
 * spread last, so a case can add `style` or `data`, or replace one of the fixed fields.
 */
const widget = (compId: string, content: object) => ({ widgetId: 'chat-widget', compId, appDefId: CHAT, ...content })
/**
 * A chat with an empty `style` takes its colour from here: the first case expects `#2D41A9`, the
 * value whose reference is `color-8`, though its name is `color_18`. Whoever changes that value
 * must change the case too. The case with an empty site record expects the same colour without
 * this list, so there it has to come from elsewhere.
 */
const siteColors = [
  { name: 'color_1', value: '#FFFFFF', reference: 'white/black' },
  { name: 'color_11', value: '#112233', reference: 'color-1' },
  { name: 'color_15', value: '#222222', reference: 'color-5' },
  { name: 'color_18', value: '#2D41A9', reference: 'color-8' },
]
/**
 * All widgets lie on the master page, in the order in which the caller writes them. The case with
 * several chats depends on that order: `comp-old` comes first, `comp-chat` last. Without `appData`
 * the key is absent, not present with `undefined`, as for an application for which the owner has
 * set nothing.
 */
const site = (widgetComponents: object, appData?: object) => ({
  revision: { current: '37' },
  siteColors,
  textPresets: {},
  pages: { masterPage: { id: 'masterPage', widgetComponents } },
  applications: { [CHAT]: { appDefId: CHAT, pageIds: [], ...(appData && { appData }) } },
})

/**
 * The starting point for cases about settings. They spread it and replace what they are about, so
 * that the rest stays valid: with `chatOnboarded: false` alone the expected size is `0 x 0`. The
 * sender's identity and data belong together: `ANONYMOUS` goes with `null`, `STAFF` with a list of
 * people.
 */
export const settings = {
  publicVisibility: true,
  editorVisibility: true,
  chatOnboarded: true,
  businessChatEnabled: true,
  socialChatEnabled: false,
  widgetSenderIdentity: 'ANONYMOUS',
  widgetSenderData: null,
}

/** Experiments are texts, whatever they mean. */
const experiments = { 'specs.chat.LeanWidget': 'true', 'specs.chat.PresenceNG': 'false', 'specs.chat.PageSize': '500' }

/**
 * A page on which the chat works, with one widget that has neither colours nor texts of its own. A
 * case names just the globals in which its page differs. The widget's key is the `compId` of
 * `query`, so the two must change together. `Date.UTC` counts months from zero, which makes the 4
 * May.
 */
export const globals = {
  __LOCALE__: 'en',
  __WIDGET_MODE__: 'site',
  __UNPKG_URL__: '//static.example/unpkg/',
  __STATICS_BASE_URL__: '//static.example/services/chat-widget/1.1502.0/',
  __EXPERIMENTS__: experiments,
  __SETTINGS__: settings,
  __CHAT_INIT_URL__: '/_api/crm-inbox-server/chat/init',
  __CHAT_INIT_RESULT__: fullInit,
  __IS_LCF_MANDATORY__: { isContact: false, isMandatory: false },
  __SITE_JSON__: site({ 'comp-chat': widget('comp-chat', { style: {} }) }),
  __SITE_LANGUAGE__: 'en',
  __LOCALIZED_USER_TEXT__: { header: {} },
  __INSTALLATION_DATE__: Date.UTC(2021, 4, 1),
  __IS_SUPPORTED_BROWSER__: true,
}

/**
 * The `content` of a widget whose owner chose colours. Only the primary colour varies, since that
 * is what the cases compare: of `#AA0000` and `#00AA00` the page must show the second.
 */
const styled = (value: string) => ({ style: { colors: { primaryColor: { value }, textColor: { value: '#000000' } } } })

/** By what the page has in place of the usual globals, with what a visitor sees. */
export const cases = [
  { claim: 'a site without its own chat colours lends its eighth', sends: {}, expects: { color: '#2D41A9' } },
  {
    claim: 'of several chats in the site the last one counts',
    sends: {
      __SITE_JSON__: site({
        'comp-old': widget('comp-old', styled('#AA0000')),
        'comp-chat': widget('comp-chat', styled('#00AA00')),
      }),
    },
    expects: { color: '#00AA00' },
  },
  {
    claim: "what the owner set for this widget goes before the application's",
    sends: {
      __SITE_JSON__: site(
        { 'comp-chat': widget('comp-chat', { style: {}, data: { texts: { onlineTitle: 'Ask Ann' } } }) },
        { texts: { onlineTitle: 'Ask us' }, layout: { position: '2' } },
      ),
    },
    expects: { title: 'Ask Ann', corner: 'left' },
  },
  {
    claim: 'the site may be an empty record',
    sends: { __SITE_JSON__: {} },
    expects: { title: "Let's Chat!", color: '#2D41A9' },
  },
  {
    claim: "a header text that nobody translated stays in the owner's language",
    sends: {
      __SITE_JSON__: site({}, { texts: { onlineTitle: 'Ask us' } }),
      __LOCALIZED_USER_TEXT__: { header: { header_online_title: '', header_online_message: 'Bonjour' } },
    },
    expects: { title: 'Ask us', message: 'Bonjour' },
  },
  {
    claim: 'an owner who never finished the set-up shows no chat',
    sends: { __SETTINGS__: { ...settings, chatOnboarded: false } },
    expects: { size: '0 x 0' },
  },
  {
    claim: 'known senders have a face',
    sends: {
      __SETTINGS__: {
        ...settings,
        widgetSenderIdentity: 'STAFF',
        widgetSenderData: [{ userId: 'owner-1', image: 'https://media.example/ann.png', name: 'Ann' }],
      },
    },
    expects: { senders: [{ id: 'owner-1', profileImage: 'https://media.example/ann.png', userName: 'Ann' }] },
  },
]
