// The code that makes grids, for one container while it is drawn or for a whole page before, and the layers around
// them.
export { layers } from '../../components/containers/layered'
export { renderMeshChildren } from './MeshGrid'
export { pageMeshResults } from './pageResults'
export { screenStyleCss } from '../../view-model/styles/byScreen'
