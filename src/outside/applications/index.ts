// The module "tpaComponents": the frames, windows and widgets of applications, and what packages need to draw others.
import { mapValues } from 'es-toolkit'
import { TPAGluedWidget, TPAWidget } from '../../features/applicationFrames/AppFrame'
import * as definitions from '../../features/applicationFrames/definitions'
import frames from '../../features/applicationFrames/late'
import { TPAMultiSection, TPASection } from '../../features/applicationFrames/SectionFrame'
import { siteEvents } from '../../features/applicationFrames/siteEvents'
import widgets from '../../features/nativeWidgets/late'
import { TPAWidgetNative, TPAWidgetNativeDeadcomp } from '../../features/nativeWidgets/NativeWidget'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { layoutOf } from '../layout/layoutOf'
import { register } from '../registries'
import { pageService, sitePages } from '../sitePages'
import { viewer } from '../viewer'
import { tpaPreviewEditorCommunicationService } from './editorChannel'
import { tpaMixins } from './frameMixins'
import { getGluedWidgetMeasurements } from './gluedWidget'
import { clientSpecMapService, metaData, utils } from './lookups'
import { TPABaseUrlBuilder, TPAUrlBuilder } from './urlBuilder'

const nativeCompRequireService = {
  // Makes a promise of a call that answers through a callback. The callback has one argument for
  // both outcomes, so the type decides: an `Error` rejects, and everything else resolves.
  requireComponentFromUrl: (address: string): Promise<unknown> =>
    new Promise((resolve, reject) =>
      viewer()?.$call('requireTPANativeCode', address, answer => (answer instanceof Error ? reject : resolve)(answer)),
    ),
}

/** The action in the bar of phones is no event of the site. */
const { QUICK_ACTION_TRIGGERED: _, ...events } = siteEvents
/**
 * Each name leads to itself, so packages can use the entries as constants for the names of events.
 * The handlers behind them stay inside.
 */
const supportedSiteEvents = mapValues(events, (_, name) => name)

/**
 * The object is put together once, when the module loads. Both patchers are therefore looked up at
 * that time, and the layouters of the frames must already be there, long before a package asks for
 * anything.
 */
const tpaComponents = {
  widget: TPAWidget,
  section: TPASection,
  multiSection: TPAMultiSection,
  gluedWidget: TPAGluedWidget,
  /** Packages only need its type. */
  worker: {},
  tpaWidgetNative: TPAWidgetNative,
  tpaWidgetNativeDeadComp: TPAWidgetNativeDeadcomp,
  nativeCompRequireService,
  tpaMixins,
  gluedWidgetMeasuringUtils: getGluedWidgetMeasurements,
  GluedWidgetPatcher: layoutOf(`${FRAMES}.TPAGluedWidget`, frames.layouters!).patch,
  tpaSectionPatcher: { patchTPASection: layoutOf(`${FRAMES}.TPASection`, frames.layouters!).patch },
  common: { metaData, TPAUrlBuilder, TPABaseUrlBuilder, utils, supportedSiteEvents },
  services: { tpaPreviewEditorCommunicationService, clientSpecMapService, pageService },
  sitePages,
  bi: { errors: definitions.errors, events: definitions.events },
}

/** Packages create these components by type, so they are registered first. */
export function applicationsPackage(): typeof tpaComponents {
  // Registering happens on each call and not on loading, so merely importing the module leaves the
  // registries alone. The returned object is the same one each time, and a change that one caller
  // makes to it is seen by the others.
  register([...frames.components!, ...widgets.components!])
  return tpaComponents
}
