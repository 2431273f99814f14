// The skin of the members' dialogs. It uses the colours and fonts of the site.

import { color, el, font, radius, type SkinTable, skin, solidColor } from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'

/**
 * Defines one dialog that serves ten skin names, and two bars that show a member's login state,
 * one for the small menu and one with a drop-down list. The dialog is a frame of empty slots for
 * title, fields, messages and buttons, and its rules hide some of those slots as long as they are
 * empty. Its colours and fonts are values bound to the theme, and a few helper strings repeat what
 * several rules need. The menu's bar has no values and takes its colour and font from its
 * surroundings.
 */
const field =
  'width:100%;height:46px;box-sizing:border-box;padding:0 14px;font:inherit;color:[txt];background:[bg];border:1px solid [brd];'
/** A red that is as dark as the text, or as light. Older browsers only know the first one. */
const red = 'color:#b3261e;color:color-mix(in srgb, #e5372b 70%, [txt]);'
/** White on dark colours, black on light ones. Older browsers always write in white. */
const textOn = (back: string): string => `color:[onMain];color:lab(from ${back} calc((62 - l) * 99) 0 0 / 1);`

/**
 * The auto margin centres the dialog in the flex root and, unlike centring by alignment, keeps its
 * top within reach of scrolling when it is taller than the window. The close button takes up 52
 * pixels from the edge; the title's 32 pixels of margin plus 20 of padding on narrow screens just
 * clear it. The description needs that margin if no title stands between. In textOn, a lightness
 * of 30 gives 3168, cut to 100, which is white; 80 gives a negative number, cut to 0, which is
 * black.
 */
const memberDialog = skin({
  parts: [
    el('div#overlay'),
    el(
      'div#dialog',
      {},
      el('button#xButton', { type: 'button' }, '×'),
      el('h2#title'),
      el('p#description'),
      el(
        'form#form',
        {},
        el('div#fields'),
        el('p#policies'),
        el('p#error'),
        el('p#status'),
        el('button#submit', { type: 'submit' }),
      ),
      el('div#providers'),
      el('div#links'),
    ),
  ],
  params: {
    // The theme's page and its text, which can be told apart on dark sites too.
    bg: color('color_11'),
    txt: solidColor('color_15'),
    brd: color('color_13'),
    main: color('color_18'),
    over: color('color_19'),
    onMain: solidColor('color_1'),
    rd: radius('3px'),
    head: font('font_4'),
    fnt: font('font_8'),
  },
  css: {
    '%':
      'position:fixed !important;inset:0;width:auto !important;height:auto !important;display:flex;overflow:auto;' +
      `z-index:${layers.memberDialogs};` +
      'padding:24px 16px;box-sizing:border-box;overscroll-behavior:contain;[fnt]',
    '%overlay': 'position:fixed;inset:0;background:rgba(20, 16, 12, 0.55);',
    '%dialog':
      'position:relative;margin:auto;width:100%;max-width:420px;box-sizing:border-box;padding:44px 40px 36px;outline:none;[rd]' +
      'background:[bg];color:[txt];box-shadow:0 24px 64px -16px rgba(20, 16, 12, 0.5);',
    '%title': '[head]margin:0 0 12px;margin-inline-end:32px;color:[txt];',
    // It may name the visitor's email address.
    '%description': 'margin:0 0 20px;line-height:1.5;overflow-wrap:anywhere;',
    '%xButton + %description': 'margin-inline-end:32px;',
    '%xButton':
      'position:absolute;top:12px;inset-inline-end:12px;width:40px;height:40px;border:0;background:none;color:[txt];font-size:26px;' +
      'line-height:1;cursor:pointer;',
    '%fields > div': 'margin-bottom:16px;',
    '%fields label': 'display:block;margin-bottom:6px;font-size:14px;',
    '%fields input': `${field}[rd]`,
    '%fields input:focus-visible': 'outline:2px solid [main];outline-offset:1px;',
    '%fields input[aria-invalid="true"]': 'border-color:#b3261e;',
    '%fields p': `margin:6px 0 0;font-size:13px;line-height:1.4;${red}`,
    '%fields [data-kind="checkbox"]': 'display:flex;align-items:center;gap:10px;',
    '%fields [data-kind="checkbox"] label': 'margin:0;',
    '%fields [data-kind="checkbox"] input': 'width:18px;height:18px;flex:none;accent-color:[main];',
    '%policies': 'margin:0 0 16px;font-size:13px;line-height:1.5;',
    '%policies a': 'color:inherit;text-decoration:underline;',
    '%error': `margin:0 0 14px;font-size:14px;line-height:1.4;${red}`,
    '%status': 'margin:0 0 14px;font-size:14px;',
    '%error:empty,%status:empty,%links:empty': 'display:none;',
    // Forced colours take the background away, and show the border.
    '%submit':
      'width:100%;min-height:48px;padding:9px 19px;border:1px solid transparent;font:inherit;font-weight:500;' +
      `${textOn('[main]')}background:[main];cursor:pointer;[rd]`,
    '%submit:hover': `${textOn('[over]')}background:[over];`,
    '%submit[aria-disabled="true"]': 'opacity:0.6;cursor:progress;',
    '%providers': 'display:grid;gap:10px;margin-top:12px;',
    '%providers button':
      'min-height:46px;padding:8px 20px;border:1px solid [brd];font:inherit;color:[txt];background:[bg];cursor:pointer;[rd]',
    '%providers button:hover': 'border-color:[txt];',
    '%links': 'display:flex;flex-wrap:wrap;justify-content:space-between;gap:4px 20px;margin-top:16px;',
    '%links button':
      'padding:8px 0;border:0;background:none;font:inherit;font-size:14px;color:[txt];text-decoration:underline;cursor:pointer;',
    '%links button:hover': 'color:[main];',
  },
  mediaQueries: [{ query: '@media (max-width: 480px)', css: { '%dialog': 'padding:36px 20px 24px;' } }],
})

/**
 * Ends with a dot because the names are appended to it as they are.
 */
const dialogs = 'wysiwyg.viewer.skins.dialogs.'
/**
 * The first two lie directly under the prefix, the other eight one level deeper:
 * 'welcomeDialogSkinMaterial' becomes 'siteMembersDialogs.welcomeDialogSkinMaterial'. The endings
 * differ, since two names have no "DialogSkin", so they are written out and not put together from
 * a pattern.
 */
const names = [
  'notificationDialogSkinMaterial',
  'enterPasswordDialogSkinMaterial',
  ...[
    'memberLoginDialogSkinMaterial',
    'signUpDialogSkinMaterial',
    'requestPasswordResetDialogSkinMaterial',
    'resetPasswordDialogSkinMaterial',
    'emailVerificationDialogSkinMaterial',
    'sentConfirmationEmailMaterial',
    'welcomeDialogSkinMaterial',
    'noPermissionsToPageMaterial',
  ].map(name => `siteMembersDialogs.${name}`),
]
/**
 * All ten names lead to the same object, so a change to the dialog shows in each of them. What
 * differs between the dialogs has to come from what is put into the slots.
 */
export const memberDialogSkins: SkinTable = Object.fromEntries(names.map(name => [dialogs + name, memberDialog]))

/** Drawings of one colour. Where the owner has chosen none, theirs is almost black, and can't be seen on dark sites. */
const plainDrawing = '%bar svg:is([data-type="shape"],:not([data-type]))'

/**
 * The list has order 1 and the full width as its basis, so it wraps to a row of its own below the
 * other entries, wherever it stands in the markup. A button directly in the bar is pushed to the
 * far end by its auto margin. If it is the first child there is nothing to be pushed away from,
 * and the later, more specific rule puts it back at the start.
 */
const menuSection = skin({
  parts: [el('div#bar')],
  params: {},
  css: {
    // The menu's own rules place its entries below.
    '%': 'position:static !important;',
    '%bar': 'display:flex;flex-wrap:wrap;align-items:center;gap:0 14px;padding:0 12px;line-height:48px;',
    '%bar a,%bar button':
      'border:0;padding:0;background:none;font:inherit;line-height:inherit;color:inherit;text-decoration:none;cursor:pointer;',
    '%bar span': 'overflow:hidden;text-overflow:ellipsis;white-space:nowrap;',
    '%bar > button': 'margin-inline-start:auto;text-decoration:underline;',
    '%bar > button:first-child': 'margin:0;text-decoration:none;',
    '%bar ul': 'order:1;flex-basis:100%;',
    '%bar i': 'display:flex;flex:none;',
    '%bar img,%bar svg': 'width:24px;height:24px;flex:none;border-radius:50%;object-fit:cover;',
    [plainDrawing]: 'fill:currentColor;',
  },
})

/**
 * In the second skin, fillcolor is derived from txt, so plain drawings match the text until they
 * get a colour of their own. The list is placed below the details element, which is positioned for
 * that reason. The browser's marker is removed twice, through list-style and through the WebKit
 * pseudo-element, as browsers differ in which one they heed. The small arrow in its place is an
 * empty box of 7 pixels with a right and a bottom border, turned by 45 degrees so that the corner
 * points down.
 */
export const loginBarSkins: SkinTable = {
  'wysiwyg.viewer.skins.mobile.TinyMenuMemberSectionSkin': menuSection,
  'wysiwyg.viewer.skins.LoginSocialBarSkin': skin({
    parts: [el('div#bar')],
    params: {
      txt: solidColor('color_15'),
      fillcolor: solidColor(['txt']),
      over: solidColor('color_18'),
      fnt: font('font_8'),
      bgDrop: color('color_11'),
    },
    css: {
      '%bar':
        'display:flex;align-items:center;justify-content:flex-end;gap:14px;width:100%;height:100%;white-space:nowrap;color:[txt];[fnt]',
      '%bar a,%bar button':
        'border:0;padding:0;background:none;font:inherit;color:inherit;text-decoration:none;cursor:pointer;',
      '%bar a:hover,%bar button:hover,%bar [aria-current]': 'color:[over];',
      // Between "Hello" and the name, a narrow bar has a second line.
      '%bar span':
        'display:-webkit-box;-webkit-box-orient:vertical;-webkit-line-clamp:2;white-space:normal;line-height:1.2;' +
        'overflow:hidden;text-overflow:ellipsis;',
      // What the service doesn't say in time is no longer waited for.
      '%bar[data-waits] > :is(i,span)': 'animation:await-name 3s;',
      '@keyframes %await-name': 'from,to{visibility:hidden;}',
      '%bar:has(details) > *': 'cursor:pointer;',
      '%bar details': 'position:relative;flex:none;',
      '%bar summary':
        'display:flex;align-items:center;justify-content:center;width:32px;height:32px;cursor:pointer;list-style:none;',
      '%bar summary::-webkit-details-marker': 'display:none;',
      '%bar summary::after':
        'content:"";width:7px;height:7px;margin-top:-4px;border:solid currentColor;border-width:0 1.5px 1.5px 0;transform:rotate(45deg);',
      '%bar ul':
        'position:absolute;top:100%;right:0;z-index:10;min-width:160px;margin:0;padding:8px 0;list-style:none;' +
        'outline:0;background:[bgDrop];box-shadow:0 12px 32px -12px rgba(0, 0, 0, 0.5);',
      '%bar li a,%bar li button': 'display:block;width:100%;padding:8px 18px;text-align:start;',
      '%bar i': 'display:flex;flex:none;',
      '%bar img,%bar svg': 'width:24px;height:24px;flex:none;border-radius:50%;object-fit:cover;',
      [plainDrawing]: 'fill:[fillcolor];',
    },
  }),
}
