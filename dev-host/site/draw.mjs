// Draws the example site's pictures from "scenes" into "media": node dev-host/site/draw.mjs vases
// The results are kept with the code, so nobody else needs to wait for them.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import sharp from 'sharp'
import { requireChromium } from '../../scripts/chromium.mjs'

const folder = import.meta.dirname
const read = name => readFileSync(join(folder, 'scenes', `${name}.glsl`), 'utf8')
/** Landscapes have no lamp and little grain: they need fewer passes. */
const sizes = { bay: { width: 2000, height: 1250, passes: 10 } }

const args = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader']
const browser = await chromium.launch({ executablePath: requireChromium(), args })
for (const name of process.argv.slice(2)) {
  const { width, height, passes } = sizes[name] ?? { width: 1500, height: 1000, passes: 28 }
  const page = await browser.newPage()
  const scene = read(name)
  // What a still life says of its camera and lamp must be known before the light is followed. A landscape sees for itself.
  const constants = scene.match(/^const .*$/gm).join('\n')
  const light = scene.includes('vec3 look(') ? '' : read('light')
  const source = [constants, read('noise'), light, scene.replace(/^const .*$/gm, '')].join('\n')
  const pixels = await page.evaluate(draw, { source, width, height, passes })
  const file = join(folder, 'media', `${name}.jpg`)
  const film = sharp(Buffer.from(pixels, 'base64'), { raw: { width, height, channels: 4 } })
  await film.flip().removeAlpha().jpeg({ quality: 84, mozjpeg: true }).toFile(file)
  console.log(file)
  await page.close()
}
await browser.close()

/** Runs in the page: adds up the passes, then develops them like a film. */
async function draw({ source, width, height, passes }) {
  const gl = Object.assign(document.createElement('canvas'), { width, height }).getContext('webgl2')
  gl.getExtension('EXT_color_buffer_float')
  const compile = text => {
    const program = gl.createProgram()
    const everywhere = 'in vec2 at; void main() { gl_Position = vec4(at, 0, 1); }'
    for (const [type, code] of [[gl.VERTEX_SHADER, everywhere], [gl.FRAGMENT_SHADER, text]]) {
      const shader = gl.createShader(type)
      gl.shaderSource(shader, `#version 300 es\nprecision highp float;\n${code}`)
      gl.compileShader(shader)
      if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(shader))
      gl.attachShader(program, shader)
    }
    gl.linkProgram(program)
    return program
  }
  const follow = compile(`uniform vec2 size; uniform int pass; uniform sampler2D before; out vec4 color;\n${source}
    void main() {
      vec2 at = (2.0 * (gl_FragCoord.xy - 0.5 + vec2(random(), random())) - size) / size.y;
      color = texelFetch(before, ivec2(gl_FragCoord.xy), 0) + vec4(min(look(at), vec3(8)), 1);
    }`)
  const develop = compile(`uniform vec2 size; uniform int pass; uniform sampler2D before; out vec4 color;
    void main() {
      ivec2 at = ivec2(gl_FragCoord.xy);
      vec4 own = texelFetch(before, at, 0), sum = vec4(0);
      // Neighbours of like brightness take the grain out of each other.
      for (int i = 0; i < 25; i++) {
        vec4 other = texelFetch(before, clamp(at + ivec2(i % 5 - 2, i / 5 - 2), ivec2(0), ivec2(size) - 1), 0);
        vec3 gap = (sqrt(other.rgb) - sqrt(own.rgb)) / sqrt(own.a);
        sum += vec4(other.rgb, other.a) * exp(-dot(gap, gap) * 260.0);
      }
      vec3 x = sum.rgb / sum.a;
      vec2 off = gl_FragCoord.xy / size - 0.5;
      x *= 1.0 - 0.55 * dot(off, off);
      x = x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14);
      color = vec4(pow(clamp(x, 0.0, 1.0), vec3(1.0 / 2.2)), 1);
    }`)
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
  gl.enableVertexAttribArray(0)
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0)
  const films = [0, 1].map(() => {
    const texture = gl.createTexture()
    gl.bindTexture(gl.TEXTURE_2D, texture)
    gl.texStorage2D(gl.TEXTURE_2D, 1, gl.RGBA32F, width, height)
    // Browsers do not blend between such exact values, and give black when asked to.
    for (const filter of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER]) gl.texParameteri(gl.TEXTURE_2D, filter, gl.NEAREST)
    const frame = gl.createFramebuffer()
    gl.bindFramebuffer(gl.FRAMEBUFFER, frame)
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0)
    gl.clearBufferfv(gl.COLOR, 0, [0, 0, 0, 0])
    return { texture, frame }
  })
  const run = (program, from, to, pass) => {
    gl.useProgram(program)
    gl.uniform2f(gl.getUniformLocation(program, 'size'), width, height)
    gl.uniform1i(gl.getUniformLocation(program, 'pass'), pass)
    gl.bindTexture(gl.TEXTURE_2D, from.texture)
    gl.bindFramebuffer(gl.FRAMEBUFFER, to)
    gl.drawArrays(gl.TRIANGLES, 0, 3)
  }
  gl.viewport(0, 0, width, height)
  for (let pass = 0; pass < passes; pass++) {
    run(follow, films[pass % 2], films[(pass + 1) % 2].frame, pass)
    gl.finish()
    await new Promise(resolve => setTimeout(resolve))
  }
  run(develop, films[passes % 2], null, 0)
  const pixels = new Uint8Array(width * height * 4)
  gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, pixels)
  let text = ''
  for (let index = 0; index < pixels.length; index += 8190) text += String.fromCharCode(...pixels.subarray(index, index + 8190))
  return btoa(text)
}
