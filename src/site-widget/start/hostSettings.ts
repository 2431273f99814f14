// The owner's settings and the site's colours, as the page around knows them now. The frame's own page may be older.
import type { Chat, ChatStore } from '../chat'
import { actions } from '../store/state'
import type { SiteColor } from './page'

/** What the page can't give stays as it was. */
export async function followHostSettings({ host, operations }: Chat, { dispatch, getState }: ChatStore): Promise<void> {
  const tabs = {
    texts: actions.updateTexts,
    layout: actions.updateLayout,
    design: actions.updateDesign,
    behaviour: actions.updateBehaviour,
  }
  const ownerSettings = Object.entries(tabs).map(async ([tab, update]) => {
    const found = await host.getPublicData(tab)
    if (found) dispatch(update(found as never))
  })
  const styles = host.getStyleParams()
  const looks = await Promise.allSettled([
    styles.then(({ colors, fonts }) => {
      if (colors) dispatch(actions.updateStyleParamsColors(colors))
      if (fonts) dispatch(actions.updateStyleParamsFonts(fonts))
    }),
    host.getSiteColors().then(colors => colors.length && dispatch(actions.updateSiteColors(colors.map(named)))),
  ])
  // The pattern behind the messages is painted in these colours.
  if (looks.some(({ status }) => status === 'fulfilled'))
    dispatch(actions.updateDesign(getState().editorSettingsDesign))

  await Promise.allSettled(ownerSettings)
  const { booleans } = await styles.catch(() => ({ booleans: undefined }))
  // The site's designer has the last word on the shape of the button.
  if (booleans?.['collapsedAsRounded']) dispatch(actions.updateLayout({ collapsedAsRounded: true }))
  operations.appLoadingPhaseStart('ReceivedSettingsAndStyles')
}

/** The palette that designers choose from begins at the theme's eleventh colour. The chat's defaults are in its terms. */
function named(color: SiteColor): SiteColor {
  const place = Number(/^color_(\d+)$/.exec(color.name)?.[1])
  return color.reference || !(place > 10) ? color : { ...color, reference: `color-${place - 10}` }
}
