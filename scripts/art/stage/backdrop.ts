/*
 * Turns a piece of GLSL into a picture on a canvas. `paintBack` and `paintFront` both go through
 * `paint`, which wraps the piece in a complete fragment shader, draws it with the one WebGL stage
 * of this module and copies the result to a new canvas. Backgrounds are opaque and fixed at time
 * 0, while the front layer has its own opacity and takes a time, so it can move from frame to
 * frame. The stage is shared, so a picture must be copied before the next one is drawn.
 */
import { detailOf, type Frame, fullScreenSource, newCanvas, openGl } from './gl'

/** GLSL functions for the scenes. `p` is a position with y pointing up, `t` is the time in seconds. */
const brushes = `
float hash(vec2 p) { vec3 q = fract(vec3(p.xyx) * .1031); q += dot(q, q.yzx + 33.33); return fract((q.x + q.y) * q.z); }
vec2 hash2(vec2 p) { return vec2(hash(p), hash(p + 17.3)); }
float noise(vec2 p) {
  vec2 i = floor(p), f = fract(p); f = f * f * (3. - 2. * f);
  return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}
float fbm(vec2 p) { float s = 0., a = .5; for (int i = 0; i < 6; i++) { s += a * noise(p); p = mat2(1.6, 1.2, -1.2, 1.6) * p + 3.1; a *= .5; } return s; }
float ridge(vec2 p) { float s = 0., a = .5; for (int i = 0; i < 5; i++) { s += a * (1. - abs(2. * noise(p) - 1.)); p = mat2(1.6, 1.2, -1.2, 1.6) * p + 1.7; a *= .5; } return s; }
float glow(vec2 p, vec2 at, float size) { float d = length(p - at) / size; return exp(-d * d); }
float halo(vec2 p, vec2 at, float size) { return 1. / (1. + pow(length(p - at) / size, 2.)); }
vec3 ramp(float t, vec3 a, vec3 b, vec3 c) { return t < .5 ? mix(a, b, smoothstep(0., .5, t)) : mix(b, c, smoothstep(.5, 1., t)); }
float stars(vec2 p, float density) {
  vec2 i = floor(p * 34.), f = fract(p * 34.) - .5; vec2 o = (hash2(i) - .5) * .7; float h = hash(i + 5.);
  return step(1. - density, h) * smoothstep(.11 * hash(i + 9.) + .03, .0, length(f - o)) * (.4 + .6 * hash(i + 2.));
}
// Round, unfocused lights.
vec3 bokeh(vec2 p, float cell, float density, vec3 a, vec3 b) {
  vec3 c = vec3(0);
  for (int k = 0; k < 9; k++) {
    vec2 i = floor(p / cell) + vec2(k % 3 - 1, k / 3 - 1), o = hash2(i), at = (i + .15 + .7 * o) * cell; float h = hash(i + 4.7);
    float r = cell * (.16 + .30 * hash(i + 1.3)), d = length(p - at);
    float disc = smoothstep(r, r * .86, d) * (.55 + .45 * smoothstep(r * .5, r, d));
    c += step(1. - density, h) * disc * (.25 + .75 * hash(i + 8.1)) * mix(a, b, hash(i + 6.2));
  }
  return c;
}
// A skyline at night. Returns the light of the windows in x, and 1 in y where there is a house.
vec2 skyline(vec2 p, float base, float tall, float wide, float seed) {
  float column = floor(p.x / wide), h = hash(vec2(column, seed)), top = base + tall * (.25 + .75 * h * h) + .02 * step(.6, h) * step(.4, fract(p.x / wide)) ;
  float gap = step(.04, fract(p.x / wide)) * step(p.y, top);
  vec2 w = vec2(fract(p.x / wide) * floor(3. + 4. * h), p.y / .035), i = floor(w), f = fract(w);
  float lit = step(.60, hash(i + column * 7. + seed)) * step(.22, f.x) * step(f.x, .78) * step(.3, f.y) * step(f.y, .8);
  return vec2(lit * gap * (.3 + .7 * hash(i + 3. + column)) * step(p.y, top - .03), gap);
}
float mountains(float x, float seed, float rough) { return ridge(vec2(x * rough, seed)) ; }
float firs(vec2 p, float base, float tall, float wide, float seed) {
  float s = 0.;
  for (int k = -1; k < 2; k++) {
    float i = floor(p.x / wide) + float(k), h = tall * (.55 + .45 * hash(vec2(i, seed))), x = (i + .2 + .6 * hash(vec2(i, seed + 3.))) * wide;
    float v = (p.y - base) / h, w = wide * .62 * (1. - v) * (.62 + .38 * fract(-v * 7.)) + .004;
    s = max(s, smoothstep(.006, -.006, abs(p.x - x) - w) * step(v, 1.));
  }
  return s;
}
float cloth(vec2 p, float folds, float seed) { float x = p.x + .05 * sin(p.y * 1.7 + seed) + .04 * noise(p * vec2(2., .6) + seed); return .5 + .5 * sin(x * folds + 1.8 * sin(x * folds * .37 + seed)); }
float flakes(vec2 p, float cell, float t, float density) {
  p.x += .05 * sin(p.y * 3. + t); p.y += t; float s = 0.; vec2 i = floor(p / cell), o = hash2(i);
  float r = cell * (.05 + .13 * hash(i + 3.)), d = length(p - (i + .25 + .5 * o) * cell);
  return step(1. - density, hash(i + 7.)) * smoothstep(r, r * .25, d) * (.35 + .65 * hash(i + 1.));
}
float rain(vec2 p, float cell, float t, float density) {
  p.x += p.y * .10; vec2 q = vec2(p.x / cell, p.y / (cell * 14.) + t + hash(vec2(floor(p.x / cell), 2.)) * 9.), i = floor(q), f = fract(q);
  return step(1. - density, hash(i)) * smoothstep(.16, .0, abs(f.x - .5)) * smoothstep(0., .35, f.y) * smoothstep(1., .6, f.y) * .8;
}
float disc(vec2 p, vec2 at, float size) { return smoothstep(.006, -.006, length(p - at) - size); }
float box(vec2 p, vec2 at, vec2 size) { vec2 d = abs(p - at) - size; return smoothstep(.005, -.005, max(d.x, d.y)); }
`

/**
 * `body` becomes the inside of a GLSL function, so it must return a value of `kind` and can call
 * the brushes, which are declared before it. The camera's z is half of the visible width, and the
 * height follows from the shape of the picture: with a half width of 1.7 and 720 by 208 pixels, y
 * reaches 1.7 * 208 / 720 = 0.49 above and below the centre. The `#version` line must stay the
 * very first characters of the string, or the shader does not compile.
 */
const shader = (body: string, kind: 'vec3' | 'vec4') => `#version 300 es
precision highp float;
out vec4 color;
uniform vec3 camera; uniform vec2 resolution; uniform float time;
${brushes}
${kind} paint(vec2 p, float t) { ${body} }
void main() {
  vec2 p = (gl_FragCoord.xy / resolution - .5) * 2. * camera.z * vec2(1., resolution.y / resolution.x) + camera.xy;
  vec4 c = ${kind === 'vec3' ? 'vec4(paint(p, time), 1.)' : 'paint(p, time)'};
  // Dithering, against visible bands in smooth gradients.
  c.rgb += (hash(gl_FragCoord.xy + time) - .5) / 255.;
  color = vec4(clamp(c.rgb, 0., 1.), clamp(c.a, 0., 1.));
}`

const stage = openGl()

/**
 * Runs without a pause from clearing to copying. Two calls therefore can't mix their pictures on
 * the shared stage, and the copy is taken before the browser gets a chance to drop the contents of
 * the WebGL canvas.
 */
const paint = (body: string, kind: 'vec3' | 'vec4', frame: Frame, time: number) => {
  const { gl } = stage
  const [width, height] = [frame.width * detailOf(frame), frame.height * detailOf(frame)]
  stage.clear(width, height)
  // `resolution` must be the enlarged size and not that of the frame, because `gl_FragCoord`
  // counts the pixels that are really drawn. Only then does their quotient run from 0 to 1 across
  // the picture.
  stage.use(fullScreenSource, shader(body, kind), {
    camera: [frame.x, frame.y, frame.half],
    resolution: [width, height],
    time,
  })
  // Three vertices make one triangle, which has to cover the whole canvas, as the fragment shader
  // does all of the painting.
  gl.drawArrays(gl.TRIANGLES, 0, 3)
  const picture = newCanvas(frame.width, frame.height)
  // Scales the drawing from the enlarged size to that of the frame. The caller owns this canvas;
  // later calls don't touch it.
  picture.drawImage(stage.canvas, 0, 0, frame.width, frame.height)
  return picture.canvas
}

/** Draws the background. `body` is GLSL that returns the colour at `p`. */
export const paintBack = (body: string, frame: Frame) => paint(body, 'vec3', frame, 0)

/** Draws fog, snow or light in front of the people. `body` is GLSL that returns colour and opacity at `p`. */
export const paintFront = (body: string, frame: Frame, time: number) => paint(body, 'vec4', frame, time)
