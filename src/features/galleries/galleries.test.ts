import { expect, test } from 'vitest'
import { componentClass, defineComponent } from '../../componentsCore/defineComponent'
import { keys } from '../../componentsCore/keys'
import { parts } from '../../view-model/joints'
import { testSite } from '../../view-model/testSite'
import './late'

test('a gallery grows by whole rows when site code adds pictures, and keeps its height while they fit', async () => {
  const type = 'wysiwyg.viewer.components.MatrixGallery'
  const pictures = (count: number) => ({
    type: 'ImageList',
    items: Array.from({ length: count }, () => ({ type: 'Image' })),
  })
  const gallery = (id: string) => ({
    componentType: type,
    layout: { height: 210 },
    dataQuery: `#${id}`,
    propertyQuery: '#grid',
  })
  const site = testSite({
    compClasses: { [type]: componentClass(defineComponent({ propTypes: { style: keys.Component.style } })) },
    nodes: { grown: gallery('six'), same: gallery('five') },
    data: {
      document_data: { six: pictures(6), five: pictures(5) },
      component_properties: { grid: { type: 'MatrixGalleryProperties', numCols: 3, maxRows: 9, margin: 10 } },
    },
    runtime: { data: { document_data: { grown_runtime_six: pictures(7), same_runtime_five: pictures(6) } } },
  })
  await expect.poll(() => site.$read(parts, 'galleries')).toBeTruthy()
  const heightOf = (id: string) => (site.compProps[id]!['style'] as { height: number }).height
  expect([heightOf('grown'), heightOf('same')]).toEqual([320, 210])
})
