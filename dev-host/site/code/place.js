// The form knows members by their names.
const [greeting, visitor, evenings, keep, answer] = ['greeting', 'visitor', 'evenings-wanted', 'keep', 'answer'].map(
  find,
)

const member = await site.ask('smCurrentUser').catch(() => undefined)
const name = member?.attributes?.nickname || member?.name || member?.loginEmail?.split('@')[0]
if (name) {
  greeting.text = `Good to see you, ${name}`
  visitor.value = name
}

keep.on('click', () => {
  const count = Math.max(1, Number(evenings.value) || 1)
  answer.text = visitor.value
    ? `${visitor.value}, we keep you a wheel for ${count === 1 ? 'one evening' : `${count} evenings`}.`
    : 'Whose wheel is it?'
})
