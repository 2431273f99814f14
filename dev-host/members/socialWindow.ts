// Stands in for the window of a log-in through another service. One click there sends the token.
import { type Answer, type Question, Refusal } from '../answers'
import { tryOut } from './accounts'

/**
 * Whatever the provider, the try-out account logs in. The page that opened the window receives the
 * token and trades it at "social/token/handle" within a minute.
 */
export function socialWindow({ members }: Question, provider: string): Answer {
  const account = members.find(tryOut.email)
  if (!account) throw new Refusal(404, `${provider} knows nobody here.`)
  // Becomes an object literal in the script below. The provider is put into the markup unescaped,
  // which works because the route admits only word characters. A wider pattern there would need
  // escaping here.
  const message = JSON.stringify({
    src: 'quv-social-login',
    type: provider,
    token: members.give('social', account, 60_000),
  })
  const body = `<!doctype html>
<html lang="en">
<meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Stand-in for ${provider}</title>
<style>
  body { display: grid; place-content: center; gap: 20px; min-height: 100vh; margin: 0; font: 16px/1.5 system-ui; text-align: center }
  button { padding: 12px 24px; font: inherit; cursor: pointer }
</style>
<p>This window stands in for ${provider}.</p>
<button>Go on as ${account.name}</button>
<script>
  document.querySelector('button').onclick = () => opener.postMessage(${message}, location.origin)
  addEventListener('message', ({ source, origin, data }) => {
    if (source === opener && origin === location.origin && data.action === 'revoke') close()
  })
</script>
</html>`
  return { type: 'text/html', body }
}
