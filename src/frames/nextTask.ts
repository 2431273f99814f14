// Starts a task of the browser: with a message to ourselves, which nobody holds back.

/**
 * Resolves in the next task. Timers would delay it by 4 ms, and browsers hold them back in hidden tabs, like idle
 * callbacks.
 */
export const nextTask = (): Promise<void> =>
  new Promise(resolve => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
    // If the visitor leaves just now, WebKit loses the message, but keeps the page for his return.
    setTimeout(resolve, 100)
  })
