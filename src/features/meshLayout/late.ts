// The code that makes grids: for one container while it is drawn, or for a whole page before.
export { renderMeshChildren } from './MeshGrid'
export { pageMeshResults } from './pageResults'
