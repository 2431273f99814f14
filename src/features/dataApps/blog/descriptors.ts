// The description of each package: its parts, their views, and their texts in all languages.
import { joinURL } from '../../../helpers/addresses/address'
import { isRecord } from '../../../helpers/records'
import { value } from '../../../model-runtime'
import { effect, input, type ViewerSite } from '../../../view-model/input/inputModel'
import { mayAsk } from '../visits'
import { packageOfPart, partsHere } from './parts'

const states = input('AppPartAspect/metadata/descriptor')
/**
 * Only a package without any state is missing. Once it is loading, loaded or failed it drops out,
 * so a failed one isn't asked for again from here. Several parts of one package name it once.
 */
export const missingDescriptors = value($ =>
  $(mayAsk)
    ? [...new Set(Object.values($(partsHere)).map(packageOfPart))].filter(name => $(states)[name] === undefined)
    : [],
)

const getDescriptorUrl = (dorvoBase: string, packageName: string): string =>
  joinURL(dorvoBase, 'static/quvapps/apps', encodeURIComponent(packageName), 'descriptor.json')

/** Some descriptions keep a part of their views apart. */
function readDescriptor(reply: unknown): object {
  // The caller catches this and marks the package as failed.
  if (!isRecord(reply)) throw new Error('The description of an older application is no record.')
  const { generatedViews, ...descriptor } = reply
  // The views kept apart go after the package's own, which may be absent altogether.
  return Array.isArray(generatedViews)
    ? { ...descriptor, views: [...viewsIn(descriptor), ...generatedViews] }
    : descriptor
}
const viewsIn = ({ views }: Record<string, unknown>): unknown[] => (Array.isArray(views) ? views : [])

export const descriptorRequests = effect(
  askForDescriptors,
  $ => $(missingDescriptors).length > 0 && [$(missingDescriptors)],
)
function askForDescriptors(this: ViewerSite, packageNames: readonly string[]): void {
  for (const name of packageNames) {
    const failed = (): void => this.setDescriptorMetadata(name, 'error')
    const arrived = (reply: unknown): void => {
      try {
        const descriptor = readDescriptor(reply)
        // In one batch, so that nobody sees the package as loaded without its description.
        this.$runInBatch(() => {
          this.setQuvappsPackageProperty(name, 'descriptor', descriptor)
          this.setDescriptorMetadata(name, 'loaded')
        })
      } catch {
        failed()
      }
    }
    // Set before the call, which takes the package off `missingDescriptors` while the answer is on
    // its way.
    this.setDescriptorMetadata(name, 'loading')
    this.$call('fetch', getDescriptorUrl(this.$model.dorvoBase, name), { method: 'GET' }, 'json', arrived, failed)
  }
}
