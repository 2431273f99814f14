// Draws transparent videos. The upper half of each frame has the colours, the lower half the opacity as grey. Both are
// combined with WebGL.

/** Counts the WebGL contexts of the page, which are limited. */
export interface Contexts {
  add(): boolean
  remove(): void
}

const everywhere = `attribute vec2 corner; varying vec2 at;
void main() { at = corner * 0.5 + 0.5; gl_Position = vec4(corner, 0, 1); }`
const mixed = `precision mediump float; varying vec2 at; uniform sampler2D frame;
void main() {
  vec3 color = texture2D(frame, vec2(at.x, 0.5 + at.y * 0.5)).rgb;
  float share = dot(texture2D(frame, vec2(at.x, at.y * 0.5)).rgb, vec3(0.2126, 0.7152, 0.0722));
  gl_FragColor = vec4(color * share, share);
}`

export class ClearPicture {
  private context: WebGLRenderingContext | undefined
  private hasUnit = false
  private request = 0
  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly video: HTMLVideoElement,
    private readonly contexts: Contexts,
  ) {
    canvas.addEventListener('webglcontextlost', event => {
      // Without this, the browser doesn't restore the context.
      event.preventDefault()
      this.context = undefined
    })
    canvas.addEventListener('webglcontextrestored', () => this.request && this.prepare())
  }

  /** Starts drawing. Returns whether that is possible. */
  start(): boolean {
    this.hasUnit ||= this.contexts.add()
    if (!this.hasUnit || !(this.context || this.prepare())) {
      this.stop()
      return false
    }
    cancelAnimationFrame(this.request)
    this.draw()
    return true
  }
  /** Stops drawing. The last frame stays visible. */
  stop(): void {
    cancelAnimationFrame(this.request)
    this.request = 0
    if (this.hasUnit) this.contexts.remove()
    this.hasUnit = false
  }
  end(): void {
    this.stop()
    this.context?.getExtension('WEBGL_lose_context')?.loseContext()
  }

  private prepare(): boolean {
    const gl = this.canvas.getContext('webgl', { preserveDrawingBuffer: true })
    // A lost context is restored later, so this doesn't count as a failure.
    if (!gl || gl.isContextLost()) return Boolean(gl)
    const program = gl.createProgram()
    for (const [type, text] of [
      [gl.VERTEX_SHADER, everywhere],
      [gl.FRAGMENT_SHADER, mixed],
    ] as const) {
      const shader = gl.createShader(type)!
      gl.shaderSource(shader, text)
      gl.compileShader(shader)
      gl.attachShader(program, shader)
    }
    gl.linkProgram(program)
    if (!gl.getProgramParameter(program, gl.LINK_STATUS)) return false
    gl.useProgram(program)
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
    gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
    const corner = gl.getAttribLocation(program, 'corner')
    gl.enableVertexAttribArray(corner)
    gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0)
    gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
    gl.pixelStorei(gl.UNPACK_FLIP_Y_WEBGL, true)
    for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE)
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR)
    this.context = gl
    return true
  }

  private readonly draw = (): void => {
    this.request = requestAnimationFrame(this.draw)
    const { context: gl, video, canvas } = this
    if (!gl || video.readyState < HTMLMediaElement.HAVE_CURRENT_DATA) return
    const [width, height] = [video.videoWidth, Math.floor(video.videoHeight / 2)]
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height })
    gl.viewport(0, 0, width, height)
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, video)
    gl.drawArrays(gl.TRIANGLES, 0, 3)
  }
}
