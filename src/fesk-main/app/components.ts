// The components that come with the viewer. All others are rows in `packages.ts`.
export { everydayComponents } from '../../components'
