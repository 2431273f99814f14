// The other way to the real-time database, for networks that refuse its usual line: requests that are answered only once
// there is news. Each answer is a script that calls the client, and is numbered. What the client says stands in the
// address, in pieces.
import { randomUUID } from 'node:crypto'
import { EventEmitter } from 'node:events'
import { type Answer, Refusal } from '../answers'

type Query = Readonly<Record<string, string>>

/** A client that asks for nothing during so many milliseconds has gone. */
const PATIENCE = 60_000

const script = (body: string): Answer => ({ type: 'text/javascript', body })

/** Looks like a socket to the database. */
class Line extends EventEmitter {
  private news: unknown[] = []
  private count = 0
  private pieces: string[] = []
  private reply: ((answer: Answer) => void) | undefined
  private timer: NodeJS.Timeout | undefined

  send(text: string): void {
    this.news.push(JSON.parse(text))
    this.answer()
  }
  terminate(): void {
    clearTimeout(this.timer)
    this.emit('close')
  }
  /** The next script with news, which may be none. */
  take(): string {
    return `pRTLPCB(${this.count++},${JSON.stringify(this.news.splice(0))});`
  }
  private answer(): void {
    const reply = this.reply
    this.reply = undefined
    reply?.(script(this.take()))
  }
  /** The client has one request open, and a second one while it says something. That ends the first. */
  ask(query: Query): Promise<Answer> {
    clearTimeout(this.timer)
    this.timer = setTimeout(() => this.terminate(), PATIENCE).unref()
    this.answer()
    return new Promise(resolve => {
      for (let index = 0; query[`d${index}`] !== undefined; index++) {
        this.pieces.push(query[`d${index}`]!.replace(/\./g, ''))
        if (this.pieces.length < Number(query[`ts${index}`])) continue
        this.emit('message', Buffer.from(this.pieces.splice(0).join(''), 'base64'))
      }
      this.reply = resolve
      if (this.news.length) this.answer()
    })
  }
}

export class LongRequests {
  private lines = new Map<string, Line>()

  constructor(private serve: (line: Line, host: string) => void) {}

  cut(): void {
    for (const line of this.lines.values()) line.terminate()
  }

  answer(query: Query, host: string): Answer | Promise<Answer> {
    if (query['start']) return this.start(query['cb'] ?? '', host)
    const line = this.lines.get(`${query['id']} ${query['pw']}`)
    if (!line) throw new Refusal(404, 'There is no such line.')
    if (query['disconn']) {
      line.terminate()
      return script('')
    }
    // This page goes with the client's, and says so.
    if (query['dframe'])
      return {
        type: 'text/html',
        body: `<script>onpagehide = () => navigator.sendBeacon(location.href.replace('dframe', 'disconn'))</script>`,
      }
    return line.ask(query)
  }

  private start(callback: string, host: string): Answer {
    const [id, password] = [String(this.lines.size), randomUUID()]
    const line = new Line()
    this.lines.set(`${id} ${password}`, line)
    line.on('close', () => this.lines.delete(`${id} ${password}`))
    this.serve(line, host)
    const calls = ['pLPCommand', 'pRTLPCB'].map(
      name => `function ${name}(...given) { parent[${JSON.stringify(name + callback)}]?.(...given) }`,
    )
    return script(`${calls.join('\n')}\npLPCommand('start', '${id}', '${password}');${line.take()}`)
  }
}
