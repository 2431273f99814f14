// The grid of a container as it is stored and drawn: its CSS, and the elements that it has besides the children.
import { cssName, cssText } from '../../helpers/look/css'
import { type MeshContainer, type MeshRule, structure2mesh } from './structure2mesh'

export interface MeshResults {
  css: Record<string, string>
  /** Ids of the invisible elements that hold gaps open. */
  wedges: string[]
  /** The rotated children, each of which has a wrapper. */
  rotatedComponents: string[]
}
interface MeshOwner {
  id: string
  /** The part that holds the children. */
  part: string
  /** Whether the container is inside a repeater. Then the rules apply to all its copies too. */
  isRepeated?: boolean
  /** If given, the rules apply only while the container's element has this class. */
  className?: string
}

export function getMeshResults(container: MeshContainer, owner: MeshOwner): MeshResults {
  const { id, part } = owner
  const { rules, wedges, rotatedComponents } = structure2mesh(container, part)
  const text = rules.map(rule => `${selectorsOf(rule, owner).join(',')} {${declarations(rule)}}`)
  return { css: { [`${id}-mesh-styles`]: text.join('\n') }, wedges: wedges.map(wedge => id + wedge), rotatedComponents }
}

const declarations = ({ style }: MeshRule): string =>
  Object.entries(style)
    .map(([name, value]) => `${name}:${cssText(value)}`)
    .join(';')

const WRAPPER = '-rotated-wrapper'
export const wrapperIdOf = (id: string): string => id + WRAPPER

/**
 * The selectors of a rule. Plain ones use a single id: those for copies take the browser ten times as long, on every
 * element.
 */
function selectorsOf(rule: MeshRule, { id, part, isRepeated, className }: MeshOwner): string[] {
  const elementId = { own: id + rule.id, child: rule.id, turned: rule.id, wrapper: wrapperIdOf(rule.id) }[rule.of]
  const within = className ? `#${cssName(id)}.${cssName(className)} ` : ''
  const plain = `${within}#${cssName(elementId)}`
  if (!isRepeated) return [plain]
  const own = (name: string): string => `${copiesOf(id)}[id$=${JSON.stringify(name)}]`
  const child = `${own(`${part}-gridContainer`)} > ${copiesOf(rule.id)}`
  const wrapper = `${child}[id$="${WRAPPER}"]`
  return [plain, { own: own(rule.id), child, wrapper, turned: `${wrapper} > ${copiesOf(rule.id)}` }[rule.of]]
}
const copiesOf = (id: string): string => `[id^="${cssName(id)}__"]`
