// A grid of pictures. It brings its own layout.
define(['dorvo-components', 'componentsCore', 'skins', 'layout'], function (library, core, skins, layout) {
  const keys = library.dorvoTypesDefinitions
  const type = 'quvui.Gallery'
  const { patchNodeImage } = layout.specificComponents.imageLayout

  const gallery = {
    displayName: 'Gallery',
    mixins: [core.mixins.skinBasedComp, core.mixins.createChildComponentMixin],
    propTypes: {
      ...library.utils.dorvoTypesUtils.getDorvoTypesByDefinition(library.components.Image),
      id: keys.Component.id.isRequired,
      compData: keys.Component.compData.isRequired,
      compProp: keys.Component.compProp.isRequired,
    },
    // The containers' sizes are 0 because the real ones are known only after measuring; the
    // patcher then sets them. The item's id serves as key, and the layout finds the child's node
    // by it.
    createItem(item) {
      return this.createChildComponent(item, 'core.components.Image', 'imageItem', {
        key: item.id,
        imageData: item,
        containerWidth: 0,
        containerHeight: 0,
        displayMode: 'fill',
        style: { position: 'absolute' },
      })
    },
    // The attributes carry columns and margin to the measuring step, which reads them back from
    // the node.
    getSkinProperties() {
      const { compData, compProp } = this.props
      return {
        '': { 'data-num-cols': compProp.numCols, 'data-margin': compProp.margin },
        itemsContainer: { children: compData.items.map(this.createItem) },
      }
    },
  }

  layout.registerRequestToMeasureChildren(type, (_id, _nodesMap, { dataItem }) =>
    dataItem.items.map(item => ({ pathArray: [item.id], type: 'core.components.Image' })),
  )

  layout.registerCustomMeasure(type, (id, measureMap, nodesMap, { dataItem }) => {
    const columns = Number(nodesMap[id].getAttribute('data-num-cols'))
    const margin = Number(nodesMap[id].getAttribute('data-margin'))
    const rows = Math.ceil(dataItem.items.length / columns)
    // With a width of 320, 3 columns and a margin of 10, a cell is (320 - 20) / 3 = 100 wide. The
    // fifth item (i = 4) stands in column 1 of row 1, so its left is 110. Rounding down keeps the
    // grid inside its box.
    const width = Math.floor((measureMap.width[id] - margin * (columns - 1)) / columns)
    const height = Math.floor((measureMap.height[id] - margin * (rows - 1)) / rows)
    measureMap.custom[id] = dataItem.items.map((item, i) => ({
      item,
      box: { width, height, left: (i % columns) * (width + margin), top: Math.floor(i / columns) * (height + margin) },
    }))
  })

  // Uses the boxes that measuring left in measureMap.custom. The picture gets the same box as its
  // frame, so that it fills the cell.
  layout.registerPatcher(type, (id, patchers, measureMap, _structureInfo, layoutAPI) => {
    for (const { item, box } of measureMap.custom[id]) {
      patchers.css(id + item.id, box)
      patchNodeImage(id + item.id, patchers, measureMap, layoutAPI, { ...item, displayMode: 'fill' }, box)
    }
  })

  core.compRegistrar.register(type, gallery)
  skins.skinsMap.addBatch({
    'quvui.Gallery': {
      react: [['div', 'itemsContainer', [], {}]],
      exports: { imageItem: { skin: 'skins.core.ImageNewSkin' } },
      css: { '%itemsContainer': 'position:absolute;width:100%;height:100%;' },
    },
  })

  return { gallery }
})
