// The values of a deployment that only some pages need: see `settings.ts`. They come with the code that reads them.
export const rareSettings = {
  /** The editor, which shows a site's preview in a frame. */
  editorOrigin: 'https://editor.quv.example',
  /** Where owners buy a plan, and where visitors can get the service's app. */
  premiumHost: 'premium.quv.example',
  appHost: 'app.quv.example',
  /** The address that stands for sites which aren't published yet. */
  unpublishedSite: 'https://www.mysite.example',
  /** Applications whose iframes load before the page can be used, by id: all of their widgets, or those named. */
  earlyApplications: {} as Readonly<Record<string, true | readonly string[]>>,
  /** An application in a trial. Its iframes load early wherever they stand on the page. */
  trialApplication: { id: '3f2d8a61-0c7b-4e95-b1a4-6d9e57c20f38', widgetId: '9c41e7b3-62fa-4d08-8e5b-f07a1d34c962' },
  /** The shop. The page's address may hold parameters for it. */
  shopApplication: '9f0c6e3d-18b4-4a2e-b5d7-3e81a0c69f24',
  /** In the preview of a template, this application keeps the instance with which the page began. */
  applicationOfTemplates: '27e9c4b0-a3f6-4d15-9b8c-e0d2f71a46e3',
  /** Where reports are sent if the page doesn't say, by brand. */
  reportHosts: { quv: 'bi.quv.example', bramlo: 'bi.bramlo.example' },
  /** Checks the sign-ins to the real-time database. */
  identityService: 'https://www.googleapis.com',
  fontService: 'https://fonts.googleapis.com/css',
  /** The application with which owners write to their contacts. */
  mailApplication: 'c4f7a9e2-6b18-4d53-8f07-91e3d2b5a640',
  /** Widgets of applications that the editor's preview shows in frames, though they have a component. */
  widgetsWithoutPreview: [] as readonly string[],
  /** Applications whose scripts run on every page, also where they have no widget. */
  programsOfEveryPage: [] as readonly string[],
  /** The site that holds the widgets of applications that don't name their own. */
  studioSite: {
    siteId: 'f1b86c2d-9e40-4a3b-b7e5-2c09d6a48f13',
    metaSiteId: '4c2e7a90-e1d6-4b8f-93a0-b6f52d1e07c8',
    siteRevision: '3',
  },
  /** For so many milliseconds, a page waits for the first changes of its code before it is shown without them. */
  siteCodePatience: 3000,
  /** Other sites that may show the site in a frame and speak with its code, besides those of the hosting service. */
  trustedParents: [] as readonly string[],
} as const
