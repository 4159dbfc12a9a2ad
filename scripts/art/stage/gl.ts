/**
 * Provides the canvases to draw on: a WebGL 2 context for shaders and 2D contexts for the rest. A
 * caller clears the GL canvas to the size it needs, then selects a program with its uniforms and
 * issues its own draw calls. Linked programs are kept for the life of the context, so later
 * pictures skip compilation.
 */
export type Uniforms = Record<string, number | readonly number[]>

/**
 * The part of a scene that a picture shows: its centre, half of its width, and its size in pixels. `detail` is the
 * supersampling factor in each direction, 2 by default.
 */
export type Frame = { x: number; y: number; half: number; width: number; height: number; detail?: number }

/**
 * Needs no vertex buffer: vertices 0, 1 and 2 land at (-1, -1), (3, -1) and (-1, 3), a single
 * triangle that covers the whole picture.
 */
export const fullScreenSource = `#version 300 es
void main() { gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4. - 1., 0, 1); }`

export const detailOf = (frame: Frame) => frame.detail ?? 2

export const openGl = () => {
  const canvas = document.createElement('canvas')
  // The buffer is preserved so that the drawing can still be copied after the browser has
  // composited the page. Alpha isn't premultiplied, so shaders must write plain colours.
  const gl = canvas.getContext('webgl2', {
    preserveDrawingBuffer: true,
    premultipliedAlpha: false,
    antialias: false,
  })
  if (!gl) throw new Error('This browser draws no WebGL')
  const programs = new Map<string, WebGLProgram>()

  const compile = (type: number, source: string) => {
    const shader = gl.createShader(type) as WebGLShader
    gl.shaderSource(shader, source)
    gl.compileShader(shader)
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) throw new Error(`${gl.getShaderInfoLog(shader)}`)
    return shader
  }

  const use = (vertex: string, fragment: string, uniforms: Uniforms) => {
    const key = vertex + fragment
    let program = programs.get(key)
    if (!program) {
      program = gl.createProgram() as WebGLProgram
      gl.attachShader(program, compile(gl.VERTEX_SHADER, vertex))
      gl.attachShader(program, compile(gl.FRAGMENT_SHADER, fragment))
      gl.linkProgram(program)
      if (!gl.getProgramParameter(program, gl.LINK_STATUS))
        throw new Error(`${gl.getProgramInfoLog(program)}`)
      programs.set(key, program)
    }
    gl.useProgram(program)
    for (const [name, value] of Object.entries(uniforms)) {
      // A uniform that the program doesn't use has no location, and WebGL ignores writes to null.
      // This lets different programs share one set of uniforms, sent as floats.
      const place = gl.getUniformLocation(program, name)
      const values = typeof value === 'number' ? [value] : value
      if (values.length === 1) gl.uniform1fv(place, values)
      else if (values.length === 2) gl.uniform2fv(place, values)
      else if (values.length === 3) gl.uniform3fv(place, values)
      else gl.uniform4fv(place, values)
    }
  }

  const clear = (width: number, height: number) => {
    // Setting the size reallocates the buffer, even if the value is the same.
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height })
    gl.viewport(0, 0, width, height)
    gl.clearColor(0, 0, 0, 0)
    gl.clear(gl.COLOR_BUFFER_BIT | gl.DEPTH_BUFFER_BIT)
  }

  return { canvas, gl, use, clear }
}

export const newCanvas = (width: number, height: number) => {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D
  context.imageSmoothingQuality = 'high'
  return context
}
