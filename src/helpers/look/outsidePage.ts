/** Whether an element isn't the site's: a window that one of the owner's tools shows above the page, for example. */
export function isOutsidePage(element: Element): boolean {
  const page = document.getElementById('SITE_CONTAINER')
  return Boolean(page) && !page!.contains(element) && !element.contains(page)
}
