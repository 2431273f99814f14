// The owner's settings and the site's colours, as the page around knows them now. The frame's own page may be older.
import type { Chat, ChatStore } from '../chat'
import { actions } from '../store/state'
import type { SiteColor } from './page'

export function followHostSettings({ host, operations }: Chat, { dispatch }: ChatStore): void {
  const tabs = { texts: actions.updateTexts, design: actions.updateDesign, behaviour: actions.updateBehaviour }
  /** What the page can't give stays as it was. */
  const ignore = (): void => {}
  const others = Object.entries(tabs).map(([tab, update]) =>
    host.getPublicData(tab).then(found => void (found && dispatch(update(found as never))), ignore),
  )
  const layout = host
    .getPublicData('layout')
    .then(found => void (found && dispatch(actions.updateLayout(found))), ignore)

  const styles = host.getStyleParams().then(async ({ colors, fonts, booleans }) => {
    if (colors) dispatch(actions.updateStyleParamsColors(colors))
    if (fonts) dispatch(actions.updateStyleParamsFonts(fonts))
    await layout
    if (booleans?.['collapsedAsRounded']) dispatch(actions.updateLayout({ collapsedAsRounded: true }))
  }, ignore)
  void Promise.all([...others, layout, styles]).then(() => operations.appLoadingPhaseStart('ReceivedSettingsAndStyles'))
  host
    .getSiteColors()
    .then(colors => void (colors.length && dispatch(actions.updateSiteColors(colors.map(named)))), ignore)
}

/** The palette that designers choose from begins at the theme's eleventh colour. The chat's defaults are in its terms. */
function named(color: SiteColor): SiteColor {
  const place = Number(/^color_(\d+)$/.exec(color.name)?.[1])
  return color.reference || !(place > 10) ? color : { ...color, reference: `color-${place - 10}` }
}
