// Draws what the forms of members consist of: fields, links, other ways in, and the site's policies.
import type { VNode } from 'preact'
import { defineMixin, type SkinProperties } from '../../componentsCore'
import { element } from '../../componentsCore/element'
import type { Action, CommunityProps, Field } from './forms'
import { sending } from './sending'

interface FormProps extends CommunityProps {
  checkCommunityCheckbox?: boolean
  email?: string | undefined
  policies?: readonly { label: string; href: string }[]
  /** Other services that let members in: their names by id. */
  providers?: Readonly<Record<string, string>>
}
type Part = SkinProperties[string]

export const formParts = defineMixin({
  mixins: [sending],
  given: {} as FormProps,

  fields(): readonly VNode<any>[] {
    return (this.form.fields ?? []).filter(({ isShown }) => isShown?.(this.props) ?? true).map(this.field)
  },
  field({ name, label, type, autocomplete }: Field): VNode<any> {
    const id = `${this.props.id}${name}`
    const error = this.state.errors?.[name]
    const isCheckbox = type === 'checkbox'
    const { email } = this.props
    const input = element('input', {
      id,
      name,
      type,
      autocomplete,
      'aria-invalid': Boolean(error),
      ...(error && { 'aria-describedby': `${id}-error` }),
      ...(type === 'email' && email && { defaultValue: email }),
      ...(isCheckbox && { defaultChecked: this.props.checkCommunityCheckbox ?? false }),
    })
    const caption = element('label', { htmlFor: id }, this.text(label))
    const message = error && element('p', { id: `${id}-error`, role: 'alert' }, error)
    return element(
      'div',
      { key: name, 'data-kind': type },
      ...(isCheckbox ? [input, caption] : [caption, input]),
      message,
    )
  },

  link(text: string, action: Action): VNode<any> {
    const onClick = () => this.waitFor(() => this.act(action))
    return element('button', { key: text, type: 'button', onClick }, this.text(text))
  },
  providers(): Part {
    const providers = Object.entries(this.props.providers ?? {})
    if (!providers.length) return 'remove'
    const button = ([id, name]: [string, string]) => {
      const label = this.text('SMContainer_Continue_With').replace('{0}', () => name)
      return element('button', { key: id, type: 'button', onClick: () => this.comeThrough(id) }, label)
    }
    return { children: providers.map(button) }
  },
  policies(): Part {
    const { policies = [] } = this.props
    if (!policies.length) return 'remove'
    const links = policies.flatMap(({ label, href }, index) => [
      index ? ', ' : ' ',
      element('a', { key: label, href, target: '_blank', rel: 'noopener' }, this.text(label)),
    ])
    return { children: [this.text('SMContainer_Agree'), ...links] }
  },
})
