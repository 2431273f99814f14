// The late code: computes grids for single containers and for whole pages.
export { layers } from '../../components/containers/layered'
export { renderMeshChildren } from './MeshGrid'
export { pageMeshResults } from './pageResults'
export { screenStyleCss } from '../../view-model/styles/byScreen'
