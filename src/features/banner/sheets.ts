// The style sheets of the banners. All rules begin with the class of the banner, so they don't affect the site.

import { layers } from '../../helpers/look/layers'

/**
 * Ends with a semicolon, so other declarations can follow. A rule's own size or weight must come
 * later to win, as the classic tab's 13px does over these 14px.
 */
const font =
  'font-family:Helvetica Neue,Helvetica,Arial,メイリオ,meiryo,ヒラギノ角ゴ pro w3,hiragino kaku gothic pro,sans-serif;font-size:14px;'
/**
 * With border-box, a strip's height includes its padding and border: a 3px border leaves 47px of
 * the free site's 50px. A rule that needs another display states it after this, as the buttons do
 * with inline-flex.
 */
const row = 'display:flex;align-items:center;justify-content:center;box-sizing:border-box;text-decoration:none;'

/**
 * A phone held sideways shows so little of a page that a banner and a header which stay in the window would leave a line
 * of it, or nothing. There, both scroll away. But not at once: when a phone is turned, browsers hold on to what is at the
 * window's top, and would follow them to the top of the page.
 */
const scrolledAway = (name: string): string => `@media (max-height:240px){
.${name} .mobile-top.fixed-ad-mobile{position:absolute;${later}}
.${name}:has(.fixed-ad-mobile)~#SITE_ROOT #SITE_HEADER{position:absolute !important;margin-top:0 !important;${later}}}`
/**
 * With no duration and a delay of .3s, both properties jump together after 0.3 seconds. Without
 * allow-discrete, the position would change at once. Only the media query declares this
 * transition, so the way back to a higher window has no delay. It must be set before the first
 * call of places below, which reads it through scrolledAway.
 */
const later = 'transition:position 0s .3s allow-discrete,margin-top 0s .3s'

/** The position: fixed above the page on desktops, and part of the page on phones, unless the header is fixed. */
const places = (name: string): string => `
.${name}{width:100%;z-index:${layers.banner};pointer-events:auto}
.${name}.hidden{display:none}
.${name}.desktop{position:fixed;top:0;left:0}
.${name} .desktop-top{${row}width:100%;height:50px}
.${name} .mobile-top{${row}position:relative;top:0;width:100%;height:38px;z-index:1}
.${name} .mobile-top.fixed-ad-mobile{position:fixed;width:320px;z-index:${layers.pinnedBanner}}
.${name} .overlay{background:#f00;border:0;box-shadow:none}
${scrolledAway(name)}`

/**
 * The .com group runs left to right in every language, so the logo stays before it. In the phone
 * strip, white-space:pre keeps the spaces beside the logo, which a flex container would drop. Up
 * to 760px the sentence may wrap: three lines of 14px take 42px and still fit above the border.
 */
export const freeSiteSheet = `${places('quv-ads-2')}
.quv-ads-2 .desktop-top,.quv-ads-2 .mobile-top{background:#eff1f2;border-bottom:3px solid #a0138e}
.quv-ads-2 .contents{display:flex;align-items:center}
.quv-ads-2 .text{${font}font-weight:bold;color:#20303c;line-height:24px;flex-shrink:0}
.quv-ads-2 .com{direction:ltr;display:inline-flex;align-items:baseline}
.quv-ads-2 .quv-logo{color:#20303c;width:36px;height:14px}
.quv-ads-2 .dot{fill:#fc0}
.quv-ads-2 .button{${font}${row}display:inline-flex;font-weight:bold;color:#a0138e;border:1px solid #a0138e;
  width:112px;height:35px;border-radius:17px;flex-shrink:0;margin-inline-start:6px}
.quv-ads-2 .desktop-top:not(.overlay):hover{cursor:pointer;background:#fff}
.quv-ads-2 .desktop-top:not(.overlay):hover .button{color:#fff;background:#a0138e}
.quv-ads-2 .content{${font}font-weight:bold;color:#20303c;line-height:10px;letter-spacing:.05em;
  display:flex;align-items:baseline;white-space:pre}
.quv-ads-2 .content .quv-logo{width:auto;height:10.5px;padding:0 5px}
.quv-ads-2 .one-app-banner .content{font-size:16px;font-weight:normal;color:#1c1c1c;line-height:38px;align-items:center}
.quv-ads-2 .download-logo{height:22px;padding-left:10px;margin-left:-4px}
@media (max-width:760px){.quv-ads-2 .desktop-top{padding:0 10px}
.quv-ads-2 .desktop-top .text{font-size:11px;line-height:14px;flex-shrink:1}
.quv-ads-2 .desktop-top .quv-logo{width:28px;height:11px}
.quv-ads-2 .desktop-top .button{width:auto;height:32px;padding:0 12px;font-size:12px;white-space:nowrap}}`

/**
 * Here the outer element is the visible strip: 50px less twice 9px of padding leaves the 32px of
 * the button. Its display:flex can't show a hidden banner, because the rule for .hidden has two
 * classes and outweighs it. At exactly 365px both media queries match and the later one wins, so
 * the padding is 17px and the button looks like a link.
 */
export const responsiveSheet = `${places('quv-ads-responsive')}
.quv-ads-responsive{${row}height:50px;padding:9px 0;background:#fff;box-shadow:0 2px 12px 0 rgba(164,168,192,.2)}
.quv-ads-responsive.overlay{background:#f00}
.quv-ads-responsive .desktop-top{height:auto}
.quv-ads-responsive .contents{display:flex;align-items:center}
.quv-ads-responsive .text{${font}font-weight:300;line-height:24px;color:#000;flex-shrink:0}
.quv-ads-responsive .logo{display:inline-flex}
.quv-ads-responsive .logo svg{width:10px;height:10px}
.quv-ads-responsive .button{${font}font-weight:300;color:#5a48f5;border:1px solid #cfd1dc;border-radius:5px;padding:0 16px;height:32px;
  display:inline-flex;align-items:center;flex-shrink:0;margin-inline-start:8px}
.quv-ads-responsive .preview:hover .button{border-color:#5a48f5}
.quv-ads-responsive :not(.preview):hover .text{color:#333850;fill:#333850}
@media (min-width:365px) and (max-width:1001px){.quv-ads-responsive{padding:9px 24px}}
@media (max-width:365px){.quv-ads-responsive{padding:17px 0}
.quv-ads-responsive .button{border:0;padding:0;height:auto;line-height:24px;text-decoration:underline;text-transform:lowercase}}`

/**
 * Has no semicolon, so it must stay last in its rule.
 */
const shadow = 'box-shadow:0 2px 4px 0 rgba(22,45,61,.12),0 0 6px 0 rgba(22,45,61,.12)'
/**
 * Text of 18px and margins of 16px above and below fill the 50px of the desktop strip. Up to
 * 478px, a responsive site's strip reverses the order, so that the logo ends the sentence.
 * Left-to-right strips also hide the brand's name there, because the logo stands for it.
 */
export const coBrandingSheet = `${places('quv-co-branding-banner')}
.quv-co-branding-banner .desktop-top,.quv-co-branding-banner .mobile-top{background:#fff;${shadow}}
.quv-co-branding-banner .desktop-top{justify-content:space-between}
.quv-co-branding-banner .with-link:hover{cursor:pointer}
.quv-co-branding-banner .desktop-top.responsive{padding:15px 28px}
.quv-co-branding-banner .logo-container{display:flex;margin:16px 0;margin-inline-start:30px}
.quv-co-branding-banner .text-container{${font}font-weight:300;height:18px;line-height:1.29;color:#162d3d}
.quv-co-branding-banner .desktop-top .text-container{margin:16px 0;margin-inline-end:31px}
.quv-co-branding-banner .brand-name{font-weight:normal}
.quv-co-branding-banner .brand-name.with-link{text-decoration:underline}
.quv-co-branding-banner .brand-logo{object-fit:contain;max-height:18px;max-width:84px;vertical-align:top}
@media (max-width:478px){.quv-co-branding-banner .desktop-top.responsive{justify-content:center;flex-direction:row-reverse}
.quv-co-branding-banner .ltr.logo-container{margin:0}
.quv-co-branding-banner .ltr.text-container{margin-right:4px}
.quv-co-branding-banner .ltr .brand-name{display:none}}`

/**
 * This sheet doesn't use places, so it has its own rules for hiding, layers and positions. The top
 * tab opens on keyboard focus as well as on hover. The bottom strip is 40px high but at most a
 * tenth of the window, so 30px in one of 300px. The rule for .fixed-ad-mobile must follow the one
 * for .mobile-top: both weigh the same, and the later position wins.
 */
export const classicSheet = `
.wrapper.hidden{display:none}
.wrapper a{text-decoration:none;cursor:pointer}
.wrapper .dot{fill:#fc0}
.wrapper .desktop-top,.wrapper .desktop-bottom,.wrapper .mobile-top{${font}
  color:#fff;letter-spacing:.05em;z-index:${layers.banner};pointer-events:auto}
.wrapper .desktop-top{position:fixed;top:0;right:39px;border-top:2px solid #459fed;border-radius:0 0 10px 10px;overflow:hidden;
  font-size:13px;background:#20303c}
.wrapper .main{display:block;padding:0 6px 0 10px;text-align:center;line-height:26px}
.wrapper .main .quv-logo{width:28px;height:14px;padding:0 1px 4px;vertical-align:middle}
.wrapper .hover1,.wrapper .hover2,.wrapper .desktop-top .arrow{display:none;padding:0 10px 0 14px;line-height:20px}
.wrapper .hover2{color:#459fed;padding-right:4px}
.wrapper .arrow{stroke:#459fed;stroke-width:2;fill:none;width:6px;height:10px}
.wrapper[dir=rtl] .arrow{transform:scaleX(-1)}
.wrapper .desktop-top:is(:hover,:focus){min-height:72px;background:#43515c;padding-bottom:6px}
.wrapper .desktop-top:is(:hover,:focus) .hover1{display:block;padding-top:4px;font-weight:100}
.wrapper .desktop-top:is(:hover,:focus) :is(.hover2,.arrow){display:inline}
.wrapper .desktop-top .arrow{padding:0}
.wrapper .desktop-bottom{position:fixed;bottom:0;left:0;width:100%;height:40px;max-height:10vh;line-height:40px;text-align:center;
  background:#20303c;transition:background .15s}
.wrapper .desktop-bottom:not(.preview):hover{background:#43515c}
.wrapper .desktop-bottom .quv-logo{width:36px;height:16px;padding-bottom:6px;vertical-align:middle}
.wrapper .second{color:#459fed;padding:0 5px 0 6px}
.wrapper .mobile-top{${row}position:relative;width:100%;height:38px;background:#20303c}
.wrapper .mobile-top .quv-logo{width:30px;height:15px;padding-bottom:4px;vertical-align:middle}
.wrapper .fixed-ad-mobile{position:fixed;width:320px;z-index:${layers.pinnedBanner}}
@media (orientation:landscape) and (max-width:600px){.wrapper .mobile-top.not-preview{display:none}}`
