// Serves the pages that applications show in their frames.
import { type Answer, type Question, Refusal } from '../answers'
import { sampleScript } from '../skins/route'

const fonts = ['work-sans', 'cormorant-garamond']
  .map(
    file => `@font-face{font-family:"${file.replace('-', ' ')}";src:url("/fonts/${file}.woff2");font-weight:100 900}`,
  )
  .join('')

const titles: Partial<Record<string, string>> = {
  days: 'Seats at the wheel',
  seat: 'Your seat',
  courses: 'Courses at the wheel',
  book: 'Book a seat',
  bring: 'What to bring',
  memory: 'Memory',
  stranger: 'A stranger',
}

export function applicationPage(_: Question, name: string): Answer {
  const title = Object.hasOwn(titles, name) && titles[name]
  if (!title) throw new Refusal(404, `The application has no page ${name}.`)
  const body = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>${fonts}</style>
<script type="module" src="/applications/tap.js"></script>
<script type="module" src="/applications/${name === 'stranger' ? '' : 'seats/'}${name}.js"></script>
<body></body>
</html>`
  return { type: 'text/html', body }
}

const scripts = new Map<string, Promise<Answer>>()
/** Widgets inside the page are no modules of the browser, and must leave no variables there. */
const forPages = ['seats/wheels']
const enclosed = async (answer: Promise<Answer>): Promise<Answer> => {
  const { body, ...more } = await answer
  return { ...more, body: `(() => {${body}})()` }
}
/** A script is built with its first request, for all frames of this host. */
export function applicationScript(_: Question, name: string): Promise<Answer> {
  const built = () => sampleScript(`applications/${name}.ts`)()
  const script = scripts.get(name) ?? (forPages.includes(name) ? enclosed(built()) : built())
  scripts.set(name, script)
  return script
}
