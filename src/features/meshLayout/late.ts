// The late code: computes grids for single containers and for whole pages.
import { layers } from '../../components/containers/layered'
import { part } from '../../view-model/joints'
import { screenStyleCss } from '../../view-model/styles/byScreen'
import { renderMeshChildren } from './MeshGrid'

export { pageMeshResults } from './pageResults'

export default part({ layers, renderMeshChildren, screenStyleCss })
