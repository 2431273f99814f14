// Runs in a page. Renders a scene with many passes, whose light is added up, and turns the sum into a picture.

/** `scene` is the complete shader code. */
function openStudio(scene, width, height) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const gl = canvas.getContext('webgl2', { preserveDrawingBuffer: true })
  gl.getExtension('EXT_color_buffer_float')
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
  gl.enableVertexAttribArray(0)
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0)
  gl.viewport(0, 0, width, height)

  const compile = text => {
    const program = gl.createProgram()
    const everywhere = 'in vec2 at; void main() { gl_Position = vec4(at, 0, 1); }'
    const head = '#version 300 es\nprecision highp float;\nuniform vec2 size; uniform int pass, part; out vec4 color;\n'
    for (const [type, code] of [
      [gl.VERTEX_SHADER, `#version 300 es\n${everywhere}`],
      [gl.FRAGMENT_SHADER, head + text],
    ]) {
      const shader = gl.createShader(type)
      gl.shaderSource(shader, code)
      gl.compileShader(shader)
      if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(shader))
      gl.attachShader(program, shader)
    }
    gl.linkProgram(program)
    return program
  }
  const createFilm = () => {
    const texture = gl.createTexture()
    gl.bindTexture(gl.TEXTURE_2D, texture)
    gl.texStorage2D(gl.TEXTURE_2D, 1, gl.RGBA32F, width, height)
    // These exact textures can't be interpolated: the result would be black.
    for (const filter of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER])
      gl.texParameteri(gl.TEXTURE_2D, filter, gl.NEAREST)
    const frame = gl.createFramebuffer()
    gl.bindFramebuffer(gl.FRAMEBUFFER, frame)
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0)
    gl.clearBufferfv(gl.COLOR, 0, [0, 0, 0, 0])
    return { texture, frame }
  }
  /** Runs a program. It draws into a texture, or onto the canvas. */
  const run = (program, from, to, numbers = {}) => {
    gl.useProgram(program)
    const place = name => gl.getUniformLocation(program, name)
    gl.uniform2f(place('size'), width, height)
    for (const name of ['pass', 'part']) gl.uniform1i(place(name), numbers[name] ?? 0)
    gl.uniform1f(place('time'), numbers.time ?? 0)
    if (numbers.shares) gl.uniform1fv(place('shares'), numbers.shares)
    from.forEach(({ texture }, index) => {
      gl.activeTexture(gl.TEXTURE0 + index)
      gl.bindTexture(gl.TEXTURE_2D, texture)
      gl.uniform1i(place(`film${index}`), index)
    })
    gl.bindFramebuffer(gl.FRAMEBUFFER, to ? to.frame : null)
    gl.drawArrays(gl.TRIANGLES, 0, 3)
  }

  const follow = compile(`uniform sampler2D film0;\n${scene}
    void main() {
      vec2 at = (2.0 * (gl_FragCoord.xy - 0.5 + vec2(random(), random())) - size) / size.y;
      color = texelFetch(film0, ivec2(gl_FragCoord.xy), 0) + vec4(min(look(at), vec3(8)), 1);
    }`)
  const clean = compile(`uniform sampler2D film0;
    void main() {
      ivec2 at = ivec2(gl_FragCoord.xy);
      vec4 own = texelFetch(film0, at, 0), sum = vec4(0);
      // Removes noise by mixing neighbours of similar brightness.
      for (int i = 0; i < 25; i++) {
        vec4 other = texelFetch(film0, clamp(at + ivec2(i % 5 - 2, i / 5 - 2), ivec2(0), ivec2(size) - 1), 0);
        vec3 gap = (sqrt(other.rgb) - sqrt(own.rgb)) / sqrt(own.a);
        sum += vec4(other.rgb, other.a) * exp(-dot(gap, gap) * 260.0);
      }
      color = vec4(sum.rgb / sum.a, 1);
    }`)

  return {
    canvas,
    compile,
    run,
    /** Adds up the light of one part of the scene, or of all parts (-1). */
    async expose(passes, part = -1) {
      const films = [createFilm(), createFilm()]
      for (let pass = 0; pass < passes; pass++) {
        run(follow, [films[pass % 2]], films[(pass + 1) % 2], { pass, part })
        gl.finish()
        await new Promise(resolve => setTimeout(resolve))
      }
      run(clean, [films[passes % 2]], films[(passes + 1) % 2])
      return films[(passes + 1) % 2]
    },
  }
}

/** Turns light into colours, and darkens the corners. */
const DEVELOPED = `
  vec4 developed(vec3 x) {
    vec2 off = gl_FragCoord.xy / size - 0.5;
    x *= 1.0 - 0.55 * dot(off, off);
    x = x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14);
    return vec4(pow(clamp(x, 0.0, 1.0), vec3(1.0 / 2.2)), 1);
  }`

/** Draws a picture, and returns it as a data address. */
async function drawPicture({ scene, width, height, passes }) {
  const { canvas, compile, run, expose } = openStudio(scene, width, height)
  const print = compile(`uniform sampler2D film0;${DEVELOPED}
    void main() { color = developed(texelFetch(film0, ivec2(gl_FragCoord.xy), 0).rgb); }`)
  run(print, [await expose(passes)])
  return canvas.toDataURL('image/png')
}

/**
 * The strength of each part of the light at a time between 0 and 1. At both ends all parts are at full strength, so the
 * film can repeat.
 */
const flicker = (time, parts) =>
  Array.from({ length: parts }, (_, part) => {
    const waves = [
      [2, 0.2],
      [5, 0.17],
      [9, 0.13],
      [16, 0.07],
    ]
    return waves.reduce((sum, [rounds, strength], index) => {
      const start = part * 2.4 + index * 1.7
      return sum + strength * (Math.sin(2 * Math.PI * rounds * time + start) - Math.sin(start))
    }, 1)
  })

/** Records a film in several sizes. The result has the encoded frames of each size, as { time, isKey, data }. */
async function record(canvas, { seconds, rate, sizes }, draw) {
  const count = seconds * rate
  const reels = sizes.map(({ width, height, bitrate }) => {
    const frames = []
    const encoder = new VideoEncoder({
      output(chunk) {
        const time = Math.round(chunk.timestamp / 1000) - seconds * 1000
        if (time < 0) return
        const data = new Uint8Array(chunk.byteLength)
        chunk.copyTo(data)
        frames.push({ time, isKey: chunk.type === 'key', data: btoa(String.fromCharCode(...data)) })
      },
      error: reportError,
    })
    encoder.configure({ codec: 'vp09.00.31.08', framerate: rate, latencyMode: 'quality', bitrate, width, height })
    return { frames, encoder, size: { resizeWidth: width, resizeHeight: height, resizeQuality: 'high' } }
  })
  // Encoders begin with frames of low quality, which would be visible in each repetition. So everything is encoded
  // twice, and the first round is dropped.
  for (let index = 0; index < 2 * count; index++) {
    draw((index % count) / count)
    for (const { encoder, size } of reels) {
      const frame = new VideoFrame(await createImageBitmap(canvas, size), { timestamp: (index * 1e6) / rate })
      encoder.encode(frame, { keyFrame: index % count === 0 })
      frame.close()
      while (encoder.encodeQueueSize > 8) await new Promise(resolve => setTimeout(resolve, 20))
    }
  }
  for (const { encoder } of reels) await encoder.flush()
  return reels.map(({ frames }) => frames)
}

/** Records the fire. */
async function filmFire({ scene, movement, width, height, passes, ...reel }) {
  const { canvas, compile, run, expose } = openStudio(scene, width, height)
  const parts = [0, 1, 2, 3, 4]
  const films = []
  for (const part of parts) films.push(await expose(passes, part))
  const print =
    compile(`${parts.map(part => `uniform sampler2D film${part};`).join('')} uniform float time, shares[5];${DEVELOPED}
    vec3 lightAt(vec2 at) {
      ivec2 place = clamp(ivec2(at * size), ivec2(0), ivec2(size) - 1);
      return ${parts.map(part => `shares[${part}] * texelFetch(film${part}, place, 0).rgb`).join(' + ')};
    }
    ${movement}
    void main() { color = developed(filmed(gl_FragCoord.xy / size)); }`)
  return record(canvas, reel, time => run(print, films, null, { time, shares: flicker(time, parts.length) }))
}

/** Records only the sparks. The upper half of each frame has their colours, the lower half their opacity. */
async function filmSparks({ scene, movement, width, height, ...reel }) {
  const { canvas, compile, run } = openStudio(scene, width, height * 2)
  const print = compile(`uniform float time;${DEVELOPED}
    vec3 lightAt(vec2 at) { return vec3(0); }
    ${movement}
    void main() {
      vec2 at = gl_FragCoord.xy / size * vec2(1, 2);
      vec3 light = sparks(vec2(at.x, mod(at.y, 1.0)));
      color = at.y < 1.0 ? vec4(vec3(min(1.0, light.r)), 1) : vec4(mix(vec3(1.0, 0.36, 0.08), vec3(1.0, 0.85, 0.5), min(1.0, light.g)), 1);
    }`)
  return record(canvas, reel, time => run(print, [], null, { time }))
}
