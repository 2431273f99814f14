// The form knows members by their names.
const words =
  site.language === 'pt'
    ? {
        hello: name => `Olá de novo, ${name}`,
        kept: (name, count) => `${name}, guardamos-lhe uma roda para ${count === 1 ? 'um serão' : `${count} serões`}.`,
        nobody: 'De quem é a roda?',
      }
    : {
        hello: name => `Good to see you, ${name}`,
        kept: (name, count) => `${name}, we keep you a wheel for ${count === 1 ? 'one evening' : `${count} evenings`}.`,
        nobody: 'Whose wheel is it?',
      }
const [greeting, visitor, evenings, keep, answer] = ['greeting', 'visitor', 'evenings-wanted', 'keep', 'answer'].map(
  find,
)

/**
 * A failed request counts as having no member. Without the catch, the rejection would end the
 * script here, before the button gets its handler.
 */
const member = await site.ask('smCurrentUser').catch(() => undefined)
/**
 * The first name that isn't empty wins: nickname, name, then the part of the email address before
 * the @.
 */
const name = member?.attributes?.nickname || member?.name || member?.loginEmail?.split('@')[0]
if (name) {
  greeting.text = words.hello(name)
  visitor.value = name
}

keep.on('click', () => {
  // Empty, zero or unreadable input becomes 1, and so does a negative number.
  const count = Math.max(1, Number(evenings.value) || 1)
  // A name of nothing but spaces counts as none, so the answer asks whose wheel it is.
  const guest = visitor.value?.trim()
  answer.text = guest ? words.kept(guest, count) : words.nobody
})
