// Skins of dialogs and of messages over the whole window, for components that ask for them by name.

import {
  color,
  el,
  extend,
  radius,
  type SkinTable,
  shadow,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'
import { settings } from '../../helpers/settings'
import { closing } from '../shared/controls'
import { tdr } from '../shared/rules'

/**
 * Defines the skins of dialogs that cover the window, together with the input fields and form
 * contents that go into them. Two dialogs are built before the table because it uses them more
 * than once: the password login lends single rules to the larger container skin, and the try-again
 * message is extended into a wide and a narrow form. Where a dialog holds other components, its
 * exports name the skins for them, some of which are entries of the same table. Colours that
 * should let the page show through get their opacity here, 0.75 for the layers behind the dialogs.
 */
const veil = (tint: string) => color(tint, { mutate: { alpha: 0.75 } })
/**
 * Colours shared by the password login and the container skin. Two of the names have a hyphen and
 * need quotes here; the rules address them as [bg-block] and [bg-border]. The second one is the
 * background of the dialog itself: the white wrapper lies inside its padding, so the
 * half-transparent grey shows as a rim, 20 pixels wide, or 10 on mobile.
 */
const frame = {
  txt: solidColor('#9c9c9c'),
  bg: color('#ffffff'),
  'bg-block': veil('#555555'),
  'bg-border': color('#aaaaaa', { mutate: { alpha: 0.7 } }),
}
/**
 * Names the skin of a text field for the exports below. The name has to match the key of that skin
 * in the table at the end, so the two can only be renamed together. Three skins export it, each
 * under the id of the part it is meant for: passwordInput, email and password.
 */
const squareInput = { skin: 'wysiwyg.viewer.skins.input.TextInputSquareSkin' }
/**
 * Three empty places without rules or values of their own. The table lists this skin under two
 * names, for registering and for applying for membership, so a change here reaches both. The
 * container skin in turn names the first of them in its exports, as the skin for register.
 */
const emailAndPasswords = skin({ parts: [el('div#email'), el('div#password'), el('div#re_password')] })

/**
 * The blocking layer stands before the dialog and both are fixed, so the dialog is painted over it
 * without a z-index of its own. The close button, 30 pixels wide, is placed 14 outside the
 * dialog's corner, so it sits nearly centred on it; on hover its picture moves up by 80 pixels,
 * the same number that closing gets as pressed. The mobile rules repeat a selector with the state
 * in front, which makes them more specific, and so they win over the general ones even where those
 * come later. Some of these rules are copied by their exact selector further down.
 */
const passwordLogin = skin({
  parts: [
    el('div#blockingLayer'),
    el(
      'div#dialog._content',
      {},
      el(
        'div._wrapper',
        {},
        el('div#xButton'),
        el(
          'div#header',
          {},
          el(
            'a#faveIconAhref',
            { href: `https://www.${settings.mainSiteDomain}`, target: '_blank' },
            el('img#favIcon', {
              src: `https://www.${settings.mainSiteDomain}/favicon.ico`,
              alt: 'Administrator login',
            }),
          ),
          el('h3#title'),
        ),
        el('div#passwordInput'),
        el('div._footer', {}, el('a#cancel'), el('input#submitButton', { type: 'button', value: 'Submit' })),
      ),
    ),
  ],
  params: { ...frame, shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)') },
  css: {
    '%': `position:fixed;width:100%;height:100%;z-index:${layers.memberDialogs};font-family:Arial, sans-serif;font-size:1em;color:[txt];`,
    '%blockingLayer':
      'background-color:[bg-block];position:fixed;top:0;right:0;bottom:0;left:0;visibility:visible;zoom:1;overflow:auto;',
    '%dialog': 'background-color:[bg-border];width:455px;position:fixed;padding:20px;',
    '%_wrapper': 'background-color:[bg];padding:45px 40px 0 40px;',
    '%xButton':
      `position:absolute;top:-14px;right:-14px;cursor:pointer;` +
      `background:#555 ${closing(30, { pressed: 80 })} no-repeat right top;border-radius:50%;height:30px;width:30px;`,
    '%xButton:hover': 'background-position:right -80px;',
    '%header': 'padding-bottom:25px;line-height:30px;',
    '%favIcon': 'float:left;margin:7px 7px 0 0;width:16px;height:16px;',
    '%title': 'font-size:20px;font-weight:bold;color:#555555;',
    '%[data-state~="mobile"]':
      `position:absolute;width:100%;height:100%;z-index:${layers.memberDialogs};font-family:Arial, sans-serif;font-size:1em;color:[txt];` +
      'top:0;',
    '%[data-state~="mobile"] %header': 'padding-bottom:10px;line-height:30px;',
    '%[data-state~="mobile"] %favIcon': 'display:none;',
    '%[data-state~="mobile"] %title': 'font-size:14px;',
    '%[data-state~="mobile"] %dialog': 'width:260px;padding:10px;position:absolute;',
    '%[data-state~="mobile"] %_footer': 'margin-top:0;padding-bottom:10px;',
    '%[data-state~="mobile"] %cancel': 'font-size:14px;line-height:30px;',
    '%[data-state~="mobile"] %_wrapper': 'padding:14px 12px 0 12px;',
    '%[data-state~="mobile"] %submitButton': 'height:30px;width:100px;font-size:14px;',
    '%_forgot': 'text-align:left;font-size:12px;',
    '%_forgot a': 'color:#0198ff;border-bottom:1px solid #0198ff;',
    '%_forgot a:hover': 'color:#0044ff;border-bottom:1px solid #0044ff;',
    '%_error': 'font-size:12px;color:#d74401;text-align:right;',
    '%_footer': 'width:100%;margin-top:27px;padding-bottom:40px;',
    '%cancel': 'color:[txt];font-size:18px;text-decoration:underline;line-height:36px;',
    '%cancel:hover': 'color:#9c3c3c;',
    '%passwordInput label': 'font-size:14px;',
    '%passwordInput label[data-type="password"]': 'font-size:14px;line-height:30px;height:30px;',
    '%submitButton':
      'float:right;cursor:pointer;border:solid 2px #0064a8;height:36px;width:143px;background:#0a80d0;' +
      'color:#ffffff;font-size:24px;font-weight:bold;[shd]',
    '%submitButton:hover': 'background:#0064a8;border-color:#004286;',
    '%[data-state="normal"] %error': 'display:none;',
    '%[data-state="error"] %error': 'display:block;font-size:12px;color:#d74401;text-align:right;',
    '%[data-state="error"] %passwordInput': 'border-color:#d74401;',
  },
  exports: { passwordInput: squareInput },
})
/**
 * Copies rules under the same selectors, so that both dialogs stay alike when the password login
 * changes. A selector has to be written exactly as it is there, since the exclamation mark keeps
 * the compiler from reporting one that doesn't exist. The copied text still contains its value
 * names: '%blockingLayer' needs [bg-block] and '%cancel' needs [txt], so the skin that takes them
 * must define these. The container skin gets both from frame.
 */
const sameAsPasswordLogin = (...selectors: string[]) =>
  Object.fromEntries(selectors.map(selector => [selector, passwordLogin.css[selector]!]))

/**
 * Here the dialog lies inside the blocking layer, so it scrolls and is hidden together with it. It
 * is centred by hand: the left edge starts at 50% and is pulled back by half the width. In a
 * window of 1000 pixels it runs from 260 to 740. The table below makes the mobile form by
 * replacing the texts -240px and 480px in this rule, so whoever changes the width here has to
 * change the replacements as well, or they find nothing and the narrow form is lost.
 */
const tryAgain = skin({
  parts: [
    el(
      'div#blockingLayer',
      {},
      el('div#dialog', {}, el('strong#title'), el('p#description'), el('div#okButton'), el('div#backButton')),
    ),
  ],
  params: { rd: radius('5px'), bg: veil('#000') },
  css: {
    '%':
      `position:fixed;width:100%;height:100%;z-index:${layers.memberDialogs};color:#404040;font-size:14px;` +
      'font-family:"Helvetica Neue", "HelveticaNeueW01-55Roma", "HelveticaNeueW02-55Roma", ' +
      '"HelveticaNeueW10-55Roma", Helvetica, Arial, sans-serif;',
    '%blockingLayer':
      'background-color:[bg];position:fixed;top:0;right:0;bottom:0;left:0;visibility:visible;zoom:1;overflow:auto;',
    '%dialog': '[rd]  position:absolute;top:35%;left:50%;margin-left:-240px;width:480px;background:#fdfdfd;',
    '%title':
      'padding:0 10px;line-height:34px;border-bottom:1px solid #ccc;display:block;font-size:15px;font-style:normal;' +
      'font-variant:normal;font-weight:700;',
    '%description': 'max-height:650px;min-height:10px;height:auto;padding:10px;',
    '%okButton': 'float:right;margin:10px;',
    '%backButton': 'float:left;margin:10px;text-decoration:underline;cursor:pointer;',
  },
})

/**
 * The container skin takes the submit button's rule without [shd], because its values come from
 * frame alone and have no shadow. The mobile message gets a width of 280 pixels and a margin of
 * -140, half of it, so it stays centred. In the square text field, the error message is hidden by
 * visibility and not by display: its 15 pixels stay reserved, and the form doesn't jump when an
 * error appears. There the rule for "%input" also outweighs the one for any input, so an invalid
 * field has a pure red border. ModalSkin moves its close picture by its own height of 50 on hover.
 */
export const dialogSkins: SkinTable = {
  'wysiwyg.viewer.skins.PasswordLoginSkin': passwordLogin,
  'wysiwyg.viewer.skins.sm.SMContainerSkin': skin({
    parts: [
      el('div#blockingLayer'),
      el(
        'div#dialog',
        {},
        el(
          'div._wrapper',
          {},
          el('div#xButton'),
          el('div._header', {}, el('p#infoTitle'), el('p#note'), el('h3#title')),
          el('div#content', {}, el('div#contentInner')),
          el(
            'div._confirm',
            {},
            el('p#confirmationTitleText'),
            el('p#confirmationText'),
            el('input#okButton', { type: 'submit', value: 'OK' }),
          ),
          el('div._footer', {}, el('p#errMsg'), el('a#cancel'), el('input#submitButton', { type: 'submit' })),
        ),
      ),
    ],
    params: frame,
    css: {
      '%': `position:fixed;width:100%;height:100%;z-index:${layers.memberDialogs};font-size:1em;color:[txt];`,
      '%[data-state~="mobile"]': `position:absolute;width:100%;height:100%;z-index:${layers.memberDialogs};font-size:1em;color:[txt];`,
      ...sameAsPasswordLogin('%blockingLayer'),
      '%dialog':
        'background-color:[bg-border];width:500px;position:fixed;padding:20px;top:50%;left:50%;box-sizing:border-box;',
      '%_wrapper': 'background-color:[bg];width:100%;height:100%;padding:20px 40px;box-sizing:border-box;',
      '%[data-state~="mobile"] %dialog':
        'background-color:[bg-border];width:260px;position:absolute;padding:10px;top:240px;left:50%;' +
        'box-sizing:border-box;',
      '%[data-state~="mobile"] %_wrapper':
        'background-color:[bg];width:100%;height:100%;padding:10px 20px;box-sizing:border-box;',
      ...sameAsPasswordLogin('%xButton', '%xButton:hover'),
      '%note': 'font-size:12px;text-align:right;padding-bottom:10px;',
      '%note a': 'color:#0198ff;border-bottom:1px solid #0198ff;',
      '%note a:hover': 'color:#0044ff;border-bottom:1px solid #0044ff;',
      '%title': 'font-size:25px;font-weight:bold;color:#555555;padding-bottom:15px;',
      '%infoTitle': 'display:none;color:#0198FF;font-size:18px;margin-bottom:28px;margin-top:10px;font-weight:normal;',
      '%[data-state~="mobile"] %title': 'font-size:14px;font-weight:bold;color:#555555;padding-bottom:15px;',
      '%[data-state~="mobile"] %infoTitle':
        'display:none;color:#0198FF;font-size:14px;margin-bottom:18px;margin-top:10px;font-weight:normal;',
      '%_footer': 'width:100%;padding-bottom:10px;',
      ...sameAsPasswordLogin('%cancel', '%cancel:hover'),
      '%[data-state~="mobile"] %cancel': 'color:[txt];font-size:14px;text-decoration:underline;line-height:30px;',
      '%[data-state~="mobile"] %passwordInput label': 'font-size:14px;',
      '%[data-state~="mobile"] %passwordInput input[data-type="password"]':
        'font-size:14px;line-height:30px;height:30px;',
      '%errMsg': 'font-size:12px;color:#d74401;height:34px;margin-top:5px;',
      '%[data-state~="mobile"] %errMsg': 'font-size:12px;color:#d74401;height:24px;margin-top:5px;',
      '%submitButton': passwordLogin.css['%submitButton']!.replace('[shd]', ''),
      '%[data-state~="mobile"] %submitButton':
        'float:right;cursor:pointer;border:solid 2px #0064a8;height:36px;width:100px;background:#0a80d0;' +
        'color:#ffffff;font-size:14px;font-weight:bold;',
      '%submitButton:hover': 'background:#0064a8;border-color:#004286;',
    },
    exports: { register: { skin: 'wysiwyg.viewer.skins.sm.SMRegisterSkin' } },
  }),
  'wysiwyg.viewer.skins.sm.SMLoginSkin': skin({
    parts: [el('div#email'), el('div#password'), el('div#rememberMe'), el('a', {}, el('div#forgotPass'))],
    css: {
      '% a': 'cursor:pointer;font-size:12px;line-height:25px;color:#0198FF;text-decoration:underline;',
      '% a %forgotPass': 'margin-top:10px;',
    },
    exports: { email: squareInput },
  }),
  'wysiwyg.viewer.skins.sm.SMRegisterSkin': emailAndPasswords,
  'wysiwyg.viewer.skins.sm.SMApplyForMembershipSkin': emailAndPasswords,
  'wysiwyg.viewer.skins.sm.SMResetPasswordEmailSkin': skin({ parts: [el('div#email')] }),
  'wysiwyg.viewer.skins.sm.SMResetPasswordSkin': skin({
    parts: [el('p#formMessage'), el('div#password'), el('div#passwordRetype')],
    css: { '% p': 'float:none;font-size:15px;font-weight:bold;line-height:25px;color:#585858;margin-bottom:10px;' },
    exports: { password: squareInput },
  }),
  'wysiwyg.viewer.skins.sm.SMProfileSkin': skin({ parts: [el('label', { for: 'name' }), el('div#name')] }),
  'wysiwyg.viewer.skins.input.TextInputSquareSkin': skin({
    // The label's text would replace a field inside the label.
    parts: [el('label#label._clearfix'), el('input#input', { type: 'text' }), el('p#errorMessage')],
    params: { tdr },
    css: {
      '%': 'font-size:1em;',
      '% label': 'float:none;font-size:17px;line-height:25px;color:#585858;',
      '%[data-state~="mobile"] label': 'float:none;font-size:14px;line-height:20px;color:#585858;',
      '%input':
        'padding:0 15px;width:100%;height:42px;font-size:19px;line-height:42px;color:#0198ff;margin:0 -3px;' +
        'background:transparent url([tdr]viewer_login_sprite.png) repeat-x right -170px;border:solid 1px #a1a1a1;' +
        'box-sizing:border-box;',
      '%[data-state~="mobile"] %input':
        'padding:0 15px;width:100%;height:30px;font-size:14px;line-height:30px;color:#0198ff;margin:0 -3px;' +
        'background:transparent url([tdr]viewer_login_sprite.png) repeat-x right -170px;border:solid 1px #a1a1a1;' +
        'box-sizing:border-box;',
      '%input[data-type="password"]': 'font-size:38px;',
      '%[data-state~="mobile"] %input[data-type="password"]': 'font-size:14px;',
      '%errorMessage': 'display:block;font-size:12px;color:#d74401;text-align:right;height:15px;',
      '%:not([data-state~="invalid"]) %errorMessage': 'visibility:hidden;',
      '%[data-state~="invalid"] %errorMessage': 'visibility:visible;',
      '%[data-state~="invalid"] input': 'border-color:#d74401;',
      '%[data-state~="invalid"] %input': 'border-color:#ff0000;',
    },
  }),
  'wysiwyg.viewer.skins.input.SMLoginCheckBoxSkin': skin({
    parts: [el('input#checkBox', { type: 'checkbox' }), el('label#label')],
    css: { '%label': 'font-size:12px;vertical-align:2px;', '%checkBox': 'margin:0 5px 0 0;' },
  }),
  'wysiwyg.viewer.skins.TryAgainMessageViewSkin': extend(tryAgain, {
    exports: { okButton: { skin: 'wysiwyg.viewer.skins.button.ViewerButtonBlueSkin' } },
  }),
  'wysiwyg.viewer.skins.MobileTryAgainMessageViewSkin': extend(tryAgain, {
    css: { '%dialog': tryAgain.css['%dialog']!.replace('-240px', '-140px').replace('480px', '280px') },
  }),
  'wysiwyg.viewer.skins.ModalSkin': skin({
    parts: [el('div#blockingLayer'), el('div#innerComponent'), el('div#close')],
    params: { 'bg-block': veil('#555555') },
    css: {
      '%blockingLayer':
        'background-color:[bg-block];position:fixed;top:0;right:0;bottom:0;left:0;width:100%;height:100%;overflow:hidden;',
      '%close':
        `position:fixed;cursor:pointer;background:transparent ${closing(50, { pressed: 50 })} no-repeat right top;` +
        'height:50px;width:50px;',
      '%close:hover': 'background-position:right -50px;',
      '%innerComponent iframe': 'border-radius:5px;',
    },
  }),
}
