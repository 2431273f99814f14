import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { tellPopupScroll } from './scrolling'

/** A site with a page that opens a popup when it has loaded. */
function openSite({ params = { openInDesktop: true }, compId = 'home', ...more }: Record<string, any> = {}) {
  const navigateTo = vi.fn()
  const open = {
    action: { name: 'load', sourceId: compId },
    behavior: { type: 'site', name: 'openPopup', targetId: 'offer', params },
  }
  const pages = { home: { type: 'Page' }, shop: { type: 'Page' }, offer: { type: 'Page', isPopup: true } }
  const site = testSite({
    nodes: { home: { type: 'Page' }, masterPage: {}, shop: {}, other: {}, [compId]: { behaviorQuery: '#b' } },
    data: {
      document_data: { masterPage: { mainPageId: 'home' }, ...pages },
      behaviors_data: { b: { items: JSON.stringify([open]) } },
    },
    library: { navigateTo, runNavigationCallbacks() {} },
    ...more,
  })
  const go = (pageId: string) => site.setRootNavigationInfos({ primaryPage: { pageId } })
  /** Marks the pages as drawn, and waits for their actions. */
  const load = async () => {
    site.setCompRefs({ masterPage: {}, home: {}, shop: {} })
    await vi.waitFor(() =>
      expect([site.$model.BehaviorsAspect.behaviorsToExecute, site.$model.PageAspect.handledPages]).toEqual([
        {},
        { [compId]: true },
      ]),
    )
  }
  return { site, navigateTo, go, load }
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout'] }))
afterEach(() => void vi.useRealTimers())

test.each<[string, Record<string, any>, number]>([
  ['after its delay', { params: { openInDesktop: true, delay: 60 } }, 1],
  ['not on devices that it is not for', { isMobileView: true }, 0],
  [
    'not over another popup',
    { navigationInfos: { primaryPage: { pageId: 'home' }, popupPage: { pageId: 'other' } } },
    0,
  ],
  ['not where it is for members only', { rendererModel: { pageList: { pages: [{ pageId: 'offer' }] } } }, 0],
])('a popup that comes with a page opens %s', async (_, more, times) => {
  const { navigateTo, load } = openSite(more)
  await load()
  vi.advanceTimersByTime(50_000)
  expect(navigateTo).not.toHaveBeenCalled()
  vi.advanceTimersByTime(10_000)
  expect(navigateTo.mock.calls).toEqual(times ? [[{ pageId: 'offer', isUnasked: true }]] : [])
})

test.each([
  ['home', 0],
  ['masterPage', 1],
])('who has left the page meanwhile sees only what opens on all pages: %s', async (compId, times) => {
  const { navigateTo, load, go } = openSite({ compId, params: { openInDesktop: true, delay: 60 } })
  await load()
  go('shop')
  vi.advanceTimersByTime(60_000)
  expect(navigateTo).toHaveBeenCalledTimes(times)
})

test('it leaves the visitor the button to try again for a page that did not load', async () => {
  const { site, navigateTo, load } = openSite()
  site.setFailedNavigation({ pageId: 'shop' })
  await load()
  vi.runAllTimers()
  expect(navigateTo).not.toHaveBeenCalled()
  site.setFailedNavigation(null)
  vi.runAllTimers()
  expect(navigateTo).toHaveBeenCalledTimes(1)
})

test('it opens once, also for who comes back', async () => {
  const { site, navigateTo, load, go } = openSite()
  await load()
  vi.advanceTimersByTime(0)
  go('shop')
  site.updateHandledPage('home', undefined)
  go('home')
  await load()
  vi.advanceTimersByTime(0)
  expect(navigateTo).toHaveBeenCalledTimes(1)
})

test('the second of two popups waits for the first, also when the transition of their page ends meanwhile', async () => {
  const { site, navigateTo, load } = openSite()
  await load()
  vi.advanceTimersByTime(0)
  const second = { compId: 'home', targetId: 'other', params: { openInDesktop: true } }
  site.setDuePopups([...site.$model.PopupPageAspect.duePopups, second])
  site.$model.NavigationBaseAspect.navigationCallbacks.forEach(tell => tell())
  expect(navigateTo.mock.calls).toEqual([[{ pageId: 'offer', isUnasked: true }]])
  const primaryPage = { pageId: 'home' }
  site.setRootNavigationInfos({ primaryPage, popupPage: { pageId: 'offer' } })
  site.setRootNavigationInfos({ primaryPage })
  expect(navigateTo.mock.calls).toEqual([
    [{ pageId: 'offer', isUnasked: true }],
    [{ pageId: 'other', isUnasked: true }],
  ])
})

test('a popup closes onto the page below, where the visitor left it, and who waits for it gets the answer', () => {
  const { site, navigateTo } = openSite({
    navigationInfos: {
      primaryPage: { pageId: 'shop', anchorData: 'a', restoreScrollTo: 300 },
      popupPage: { pageId: 'offer' },
    },
  })
  const handler = vi.fn()
  site.$call('registerCloseHandler', 'offer', handler)
  site.$call('closePopupPageIfOpen', 'yes')
  site.$call('closePopupPageIfOpen', 'again')
  expect(handler.mock.calls).toEqual([['yes']])
  expect(navigateTo).toHaveBeenCalledWith({ pageId: 'shop' })
  site.setRootNavigationInfos({ primaryPage: { pageId: 'shop' } })
  navigateTo.mockClear()
  site.$call('closePopupPageIfOpen', null)
  expect(navigateTo).not.toHaveBeenCalled()
})

test('components in a popup hear of its scrolling', () => {
  const { site } = openSite()
  const onScroll = vi.fn()
  site.$call('registerToPopupScroll', { props: { id: 'a' }, onScroll })
  const scroll = (scrollTop: number, scrollHeight: number) =>
    tellPopupScroll(site, { scrollLeft: 0, scrollTop, scrollHeight, clientHeight: 100 })
  scroll(50, 201)
  scroll(0, 100)
  expect(onScroll.mock.calls).toEqual([
    [{ x: 0, y: 50, progressY: 0.5 }, 'DOWN'],
    [{ x: 0, y: 0, progressY: 0 }, 'UP'],
  ])
})
