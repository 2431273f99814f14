// The site as site code sees it: its pages, the current one, and the events that components have.

import { withoutResetParam } from '../../../helpers/addresses/resetToken'
import type { PageItem } from '../../../helpers/addresses/site'
import { type Read, value } from '../../../model-runtime'
import { removeHash } from '../../../view-model/data/referenceFields'
import { rendererModel } from '../../../view-model/input/inputModel'
import { sharedBy } from '../../../view-model/joints'
import { mainPageId, pageDataItemsById, primaryPageData } from '../../../view-model/site/pages'
import { primaryPage } from '../../../view-model/site/site'
import { appPages, pagePath, popupPagesList } from '../../../view-model/site/siteMap'
import { componentsModel } from './components'

/** The names of component events. */
const EventTypes = {
  CLICK: 'click',
  DBL_CLICK: 'dblClick',
  MOUSE_IN: 'mouseenter',
  MOUSE_OUT: 'mouseleave',
  CHANGE: 'change',
  BLUR: 'blur',
  FOCUS: 'focus',
  IMAGE_CHANGED: 'imageChanged',
  IMAGE_EXPANDED: 'imageExpanded',
  ON_INPUT: 'onInput',
  ITEM_CLICKED: 'itemClicked',
  CELL_SELECT: 'cellSelect',
  CELL_EDIT: 'cellEdit',
  ROW_SELECT: 'rowSelect',
  FETCH_DATA: 'fetchData',
  DATA_CHANGE: 'dataChange',
  ON_TIMEOUT: 'onTimeout',
  ON_VERIFY: 'onVerify',
  ON_ERROR: 'onError',
  ON_PLAY: 'onPlay',
  ON_PAUSE: 'onPause',
  ON_PROGRESS: 'onProgress',
  ON_ENDED: 'onEnded',
  AUTOPLAY_OFF: 'autoplayOff',
  AUTOPLAY_ON: 'autoplayOn',
  PLAY_ENDED: 'playEnded',
  PLAY_PROGRESS: 'playProgress',
  KEY_PRESS: 'keyPress',
  SCREEN_IN: 'screenIn',
  VIEWPORT_ENTER: 'viewportEnter',
  VIEWPORT_LEAVE: 'viewportLeave',
  SCROLL: 'scroll',
  VALIDATE: 'validate',
  SET_CUSTOM_VALIDITY: 'setCustomValidity',
  SYNC_VALIDATION_DATA: 'syncValidationData',
  UPDATE_VALIDITY_INDICATION: 'updateValidityIndication',
  MESSAGE: 'message',
  UPLOAD_COMPLETE: 'uploadComplete',
  ITEM_READY: 'itemReady',
  ITEM_REMOVED: 'itemRemoved',
  TAG_CLICK: 'tagClick',
  QUICK_ACTION_BAR_ITEM_CLICKED: 'quickActionBarItemClicked',
  GOOGLE_MAP_MARKER_CLICKED: 'markerClicked',
  GOOGLE_MAP_CLICKED: 'mapClicked',
  ICON_MOUSE_IN: 'iconMouseIn',
  ON_STATE_CHANGE: 'onStateChange',
} as const

const routers = value($ => Object.entries($(rendererModel).routers?.configMap ?? {}))

const siteStructure = value($ => {
  const prefixOf = (pageId: string): string | undefined =>
    $(routers).findLast(([, { pages }]) => Object.values(pages ?? {}).includes(pageId))?.[1].prefix
  const ofRouters = $(routers).flatMap(([id, { prefix, pages, appDefinitionId }]) => {
    const type = appDefinitionId === 'quv-code' ? 'router' : 'dynamicPages'
    return Object.keys(pages ?? {}).map((role): [string, object] => [
      role,
      { name: prefix, prefix: `/${prefix}`, id, type },
    ])
  })
  const pages = Object.values($(pageDataItemsById)).filter(page => page && !page.isPopup) as PageItem[]
  return {
    lightboxes: $(popupPagesList),
    pages: pages.map(page => {
      const { id, title: name, tpaPageId } = page
      const [prefix, app] = [prefixOf(id), $(appPages, id)]
      return {
        id,
        name,
        url: pagePath($, page),
        isMainPage: id === $(mainPageId),
        prefix,
        type: prefix || app ? 'template' : 'static',
        tpaPageId: removeHash(tpaPageId),
        applicationId: app?.applicationId,
      }
    }),
    prefixes: Object.values({ ...$(appPages), ...Object.fromEntries(ofRouters) }),
  }
})

const noTags = { structuredData: [], metaTags: [], links: [], statusCode: null }
/** The page's title and tags. If their part couldn't be loaded, only the page's name is known. */
const headOf = ($: Read) => {
  const tags = sharedBy($, 'SeoAspect')
  const title = $(primaryPageData)?.title
  return {
    pageData: {
      ...(tags ? $(tags.currentPageHeadInfo) : { currentUrlPageTitle: title }),
      currentNavigationInfo: withoutResetParam($(primaryPage)),
    },
    seo: tags ? $(tags.seoHeadData) : { title, ...noTags },
  }
}

/** Everything that a context's code knows when it starts. */
export const contextModel = ($: Read, contextId: string) => ({
  EventTypes,
  appStudioWidgetData: { properties: {} },
  eventHandlers: {},
  ...headOf($),
  siteStructure: $(siteStructure),
  renderType: 'fesk',
  ...componentsModel($, contextId),
})
