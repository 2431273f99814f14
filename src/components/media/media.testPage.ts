// Draws photos with their skins and the custom elements that load the pictures.
import { createElement, render } from 'preact'
import { compRegistrar, skinsMap } from '../../componentsCore'
import { startCustomElements } from '../../fesk-custom-elements'
import { completeAllElements } from '../../model-runtime/binding/elements'
import { imageSkins, photoSkins } from '../../skins/photos/everyday'
import { framedPhotoSkins } from '../../skins/photos/framed'
import { mediaComponents } from '.'
import { addDrawings } from './drawings'

completeAllElements()

const written: unknown[] = []

export function start(): void {
  skinsMap.addBatch({ ...imageSkins, ...photoSkins, ...framedPhotoSkins })
  for (const { type, definition } of mediaComponents) compRegistrar.register(type, definition)
  const serviceTopology = { mediaRootUrl: '/pictures/', staticMediaUrl: '/pictures' }
  Object.assign(window, { serviceTopology, rendererModel: { runningExperiments: {} } })
  startCustomElements(window)
  addDrawings()
}

export interface Photo {
  type?: string
  data?: object
  [prop: string]: unknown
}
const picture = { uri: 'a.jpg', width: 1200, height: 800, alt: 'A bowl' }

export function show({ type = 'wysiwyg.viewer.components.WPhoto', data, ...props }: Photo = {}): string {
  const all = {
    id: 'p',
    styleId: 's',
    skin: 'wysiwyg.viewer.skins.photo.NoSkinPhoto',
    cssFiltersSupported: true,
    style: { position: 'absolute', top: 10, left: 10, width: 400, height: 300 },
    compProp: { displayMode: 'fill' },
    compData: { ...picture, ...data },
    setCompData: (id: string, change: object) => written.push([id, change]),
    ...props,
  }
  render(createElement(compRegistrar.getCompReactClass(type)! as any, all), document.body)
  return document.body.innerHTML
}
export const changes = (): unknown[] => written
/** The left, top, width and height of an element, measured from the photo's corner. */
export const boxOf = (id: string): number[] => {
  const [photo, inner] = ['p', id].map(name => document.getElementById(name)!.getBoundingClientRect())
  return [inner!.left - photo!.left, inner!.top - photo!.top, inner!.width, inner!.height]
}
