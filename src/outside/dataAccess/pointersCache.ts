// Remembers the path of each pointer's item. We check a remembered path on each use, and search for the item if it has
// moved. The displayed data is flat. The full data is nested, as in the page documents.
import { isOpenExperiment } from '../../helpers/addresses/site'
import { templateIdOf } from '../../helpers/copyIds'
import { STYLES_PER_PAGE_VER } from './constants'
import { handlersOf } from './observable'
import { type Path, pathValidationUtil, translationPath, validatePathExist, valueAt } from './paths'
import { type GetItem, type Pointer, type PointerType, pointerGeneratorsRegistry } from './pointer'

export interface BoundCache {
  /** Returns the path of an item. For writing, the item doesn't need to exist yet. */
  getPath(pointer: Pointer | undefined, isForWriting?: boolean): Path | undefined
  /** Returns a pointer to an item whose path is known. A given path is remembered first. */
  getPointer(id: string, type: string, path?: Path): Pointer | undefined
  setPath(pointer: Pointer, path: Path | undefined): void
  resolveId(id: string, type: string): string
  getAllPointers(pointer: Pointer): Pointer[]
  registerDisplayedOnlyComponent(templateId: string, id: string): void
  clearDisplayedOnlyComponents(templateId: string): void
  isMoveStyleExperimentOpen(): boolean
  /** Packages call this after they have changed the record. It does nothing, since each use checks its path again. */
  resetValidations(): void
  flat?: boolean
}

export class PointersCache {
  readonly getItemInPath: GetItem = path => (handlersOf(this.json)?.getItemInPath ?? valueAt)(this.json, path)
  readonly fullJsonGetItemInPath: GetItem = path => valueAt(this.fullJson, path)
  private readonly types: Readonly<Record<string, PointerType>> = { ...pointerGeneratorsRegistry.getAllTypes() }
  private readonly paths = new Map<string, Path>()
  private readonly copies = new Map<string, Set<string>>()

  constructor(
    private readonly siteData: any,
    private readonly json: any,
    private readonly fullJson: any,
  ) {}

  getBoundCacheInstance(isFull: boolean): BoundCache {
    const typeOf = (type: string): PointerType | undefined =>
      Object.hasOwn(this.types, type) ? this.types[type] : undefined
    const keyOf = (id: string, type: string): string =>
      `${type}${isFull && typeOf(type)?.isUsingDifferentNameSpaceForFull ? '|' : ','}${id}`
    const resolveId = (id: string, type: string): string =>
      isFull && typeOf(type)?.supportDisplayedOnlySplit ? templateIdOf(id) : id

    const getPath: BoundCache['getPath'] = (pointer, isForWriting = false) => {
      const type = pointer && typeOf(pointer.type)
      if (!type) return undefined
      const { innerPath } = pointer
      const id = resolveId(pointer.id, pointer.type)
      const key = keyOf(id, pointer.type)
      const isInFull = isFull && type.isExistInFullJson
      const root = isInFull ? this.fullJson : this.json
      const known = this.paths.get(key)
      const isItem = (value: unknown): boolean => type.identityCheckFunction?.(id, value) ?? true
      let path: Path | undefined
      if (isForWriting && !innerPath?.length) path = validatePathExist(root, known) ? known : undefined
      else if (pathValidationUtil.validatePathExistsAndCorrect(root, known, isItem)) path = known
      else {
        const getItem = isInFull ? this.fullJsonGetItemInPath : this.getItemInPath
        path = type.findItemFunction?.(
          this.siteData.getAllPossiblyRenderedRoots(),
          getItem,
          { ...pointer, id },
          this.staysOnShownPages(),
        )
        if (path) this.paths.set(key, path)
      }
      if (path && innerPath) {
        path = [...path, ...innerPath]
        if (!validatePathExist(root, path, !isForWriting)) return undefined
      }
      return path && this.translated(path, pointer, root)
    }

    const getPointer: BoundCache['getPointer'] = (id, type, path) => {
      if (!typeOf(type)) return undefined
      if (path) this.paths.set(keyOf(id, type), path)
      return this.paths.has(keyOf(id, type)) ? { type, id } : undefined
    }

    return {
      getPath,
      getPointer,
      resolveId,
      resetValidations: () => {},
      setPath: ({ id, type }, path) => void (path && this.paths.set(keyOf(resolveId(id, type), type), path)),
      getAllPointers: pointer => this.getAllPointers(pointer),
      registerDisplayedOnlyComponent: (templateId, id) =>
        void this.copies.set(templateId, (this.copies.get(templateId) ?? new Set()).add(id)),
      clearDisplayedOnlyComponents: templateId => void this.copies.delete(templateId),
      isMoveStyleExperimentOpen: () =>
        this.siteData.getMasterPageStyleSettings?.()?.stylesPerPage === STYLES_PER_PAGE_VER,
    }
  }

  private getAllPointers(pointer: Pointer): Pointer[] {
    const templateId = templateIdOf(pointer.id)
    const copies = this.copies.get(templateId)
    if (!copies) return [pointer]
    const displayed = this.getBoundCacheInstance(false)
    const { type, innerPath } = pointer
    const found = [...copies].filter(id => displayed.getPath({ type, id }))
    if (found.length) return found.map(id => ({ type, id, ...(innerPath?.length && { innerPath }) }))
    if (templateId !== pointer.id) return []
    this.copies.delete(templateId)
    return [pointer]
  }

  private readonly staysOnShownPages = (): boolean =>
    isOpenExperiment(
      { rendererModel: this.siteData.rendererModel ?? {} },
      'sv_componentPointersFindComponentInOtherPages',
    )

  private translated(path: Path, pointer: Pointer, root: unknown): Path {
    const { multilingual, useLanguage, useOriginalLanguage } = pointer
    const names = 'useLanguage' in pointer
    if (!multilingual || path[0] !== 'pagesData' || (names ? !useLanguage : useOriginalLanguage)) return path
    const language = useLanguage ?? this.siteData.multilingual?.currentLanguageCode
    const original = this.siteData.rendererModel?.sitePropertiesInfo?.multilingualInfo?.originalLanguage?.languageCode
    if (!this.siteData.multilingual || !language || language === original) return path
    const inLanguage = translationPath(language, path, Math.max(path.indexOf('data'), 0))
    return validatePathExist(root, path, true) && validatePathExist(root, inLanguage, multilingual === 'get')
      ? inLanguage
      : path
  }
}
