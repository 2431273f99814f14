// The dialogs of members: one form in a box over the page. What somebody types stays in its fields until it is sent.
// `forms.ts` says what is in each of them.
import { defineComponent } from '../../componentsCore'
import { type DialogType, dialogNodes } from './dialogNodes'
import { formParts } from './formParts'
import { forms } from './forms'

/** Texts that a notification brings in place of its form's. */
interface Notice {
  title?: string
  description?: string
  buttonText?: string
}

const memberDialog = (type: DialogType) =>
  defineComponent({
    displayName: dialogNodes[type].componentType.split('.').at(-1)!,
    statics: { compType: dialogNodes[type].componentType },
    mixins: [formParts],
    given: {} as Notice,
    form: forms[type],
    getDefaultSkinName: () => dialogNodes[type].skin,

    getSkinProperties() {
      const { id, direction, language, notClosable, title, description, buttonText } = this.props
      const { isBusy, isSlow, error } = this.state
      const { form } = this
      const heading = title || (form.title && this.text(form.title))
      const intro = description ?? (form.intro && this.text(form.intro))
      const submit = buttonText ?? (form.submit && this.text(form.submit))
      return {
        '': { onKeyDown: this.preventTabbingOut, dir: direction, lang: language },
        overlay: { onClick: this.onEscapeKey },
        dialog: {
          role: 'dialog',
          'aria-modal': true,
          tabIndex: -1,
          'aria-busy': Boolean(isBusy),
          'aria-labelledby': `${id}${heading ? 'title' : 'description'}`,
          ...(heading && intro && { 'aria-describedby': `${id}description` }),
        },
        xButton: notClosable ? 'remove' : { 'aria-label': this.text('SMContainer_Close'), onClick: this.close },
        title: heading ? { children: heading } : 'remove',
        description: intro ? { children: intro } : 'remove',
        // Where a password manager sends the form without its event, the method keeps the password out of the address.
        form: { noValidate: true, method: 'dialog', onSubmit: this.send },
        fields: { children: this.fields() },
        policies: this.policies(),
        error: { role: 'alert', children: error },
        status: { role: 'status', children: isSlow ? this.text('SMForm_Waiting') : undefined },
        submit: submit ? { 'aria-disabled': Boolean(isBusy), children: submit } : 'remove',
        providers: this.providers(),
        links: { children: form.links?.map(([text, action]) => this.link(text, action)) },
      }
    },
  })

export const memberDialogs = (Object.keys(dialogNodes) as DialogType[]).map(memberDialog)
