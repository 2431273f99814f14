// Puts the children of a container into its grid.
export { renderMeshChildren } from './MeshGrid'
