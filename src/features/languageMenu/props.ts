/*
 * Ties two property paths to what supplies them: the site's languages, and a handler made from the
 * name `navigateToLanguage`.
 */
import { handler, type SiteProps } from '../../view-model/props/rows'
import { siteLanguages } from '../../view-model/site/languages'

export const siteProps = {
  'RendererModel.multilingual.languages': siteLanguages,
  'RendererModel.multilingual.setCurrentLanguageCode': handler('navigateToLanguage'),
} satisfies SiteProps
