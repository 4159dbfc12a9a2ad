/*
 * Builds a wolf's head from one table of ellipsoids, used in two ways. growFur scatters strands
 * over their surfaces, while the shader source contains the same shapes, slightly shrunk, as the
 * dark body beneath the fur. An edit to the table therefore changes both. The shader text is put
 * together once, when the module loads.
 */
import { placeSource } from './bustShader'
import { newStrands } from './hair'
import { add, mix, scale, seededRandom, smoothstep, subtract, unit, type Vector } from './vectors'

/** Ellipsoids for skull, brows, muzzle, jaw, cheeks, ears and neck: centre, radii, length and brightness of the fur. */
const parts: [Vector, Vector, number, number][] = [
  [[0, 0.22, -0.12], [0.54, 0.4, 0.56], 0.2, 0.55],
  [[0.19, 0.3, 0.26], [0.2, 0.1, 0.2], 0.07, 0.75],
  [[-0.19, 0.3, 0.26], [0.2, 0.1, 0.2], 0.07, 0.75],
  [[0, 0.04, 0.42], [0.24, 0.24, 0.5], 0.07, 0.75],
  [[0, -0.02, 0.9], [0.145, 0.13, 0.44], 0.04, 0.9],
  [[0, -0.18, 0.65], [0.13, 0.11, 0.52], 0.07, 1.2],
  [[0.34, -0.06, -0.12], [0.3, 0.26, 0.3], 0.5, 1.05],
  [[-0.34, -0.06, -0.12], [0.3, 0.26, 0.3], 0.5, 1.05],
  [[0.38, 0.62, -0.22], [0.23, 0.3, 0.09], 0.26, 0.5],
  [[-0.38, 0.62, -0.22], [0.23, 0.3, 0.09], 0.26, 0.5],
  [[0, -0.6, -0.42], [0.62, 0.75, 0.5], 0.6, 0.8],
  [[0, -1.7, -0.6], [1.0, 1.2, 0.7], 0.7, 0.6],
]

/**
 * The limit of 0.97 matches the shrinking of the solid body, so roots in the thin shell where two
 * shapes meet are kept.
 */
const inside = (p: Vector, [centre, radii]: [Vector, Vector, number, number]) => {
  const d = subtract(p, centre)
  return Math.hypot(d[0] / radii[0], d[1] / radii[1], d[2] / radii[2]) < 0.97
}

/**
 * The seed fixes the whole coat. Skipped roots use fewer random numbers than grown ones, so a
 * change to one part also alters the strands after it.
 */
export const growFur = (seed: number) => {
  const random = seededRandom(seed)
  const strands = newStrands()
  for (const part of parts) {
    const [centre, radii, long, light] = part
    // The sum grows with the surface, which keeps the density similar. The skull gives 0.7424,
    // hence 31181 attempts before hidden roots are dropped.
    const amount = 42000 * (radii[0] * radii[1] + radii[1] * radii[2] + radii[0] * radii[2])
    for (let i = 0; i < amount; i++) {
      const height = random() * 2 - 1
      const angle = random() * 6.2832
      const ring = Math.sqrt(1 - height * height)
      const on: Vector = [ring * Math.cos(angle), height, ring * Math.sin(angle)]
      const root = add(centre, [on[0] * radii[0], on[1] * radii[1], on[2] * radii[2]])
      if (root[2] < -0.7 || parts.some((other) => other !== part && inside(root, other))) continue
      // Dividing by the radii once more gives the true normal of a stretched sphere; the plain
      // direction from the centre would lean wrongly on flat parts such as the ears.
      const normal = unit([on[0] / radii[0], on[1] / radii[1], on[2] / radii[2]])
      // The fur grows backwards from the nose, and outwards and down on cheeks and neck.
      const onEar = centre[1] > 0.6
      const flow: Vector = onEar
        ? [Math.sign(root[0]) * 0.1 - (root[0] - centre[0]) * 5, 1.6, 0]
        : [root[0] * 1.3, mix(-0.8, 0.25, smoothstep(-0.1, 0.4, root[1])), -0.6]
      let direction = unit(add(scale(normal, onEar ? 0.2 : 0.5), flow))
      const length = long * (0.6 + 0.7 * random())
      const points = [root]
      for (let step = 0; step < 5; step++) {
        direction = unit(add(direction, [(random() - 0.5) * 0.25, onEar ? 0 : -0.16, 0]))
        points.push(add(points[step] as Vector, scale(direction, length / 5)))
      }
      const mask = smoothstep(0.12, 0.3, Math.abs(root[0])) * smoothstep(0.55, 0.15, root[1])
      const tone = light * mix(0.55, 1.25, mask) * (0.55 + 0.75 * random())
      strands.add(points, (t) => tone * mix(0.35, 1.15, t))
    }
  }
  return strands.finish()
}

/**
 * The pattern adds a point to whole numbers, so 0 becomes 0. in the shader. It also hits the 3 in
 * vec3, which the last replacement repairs.
 */
const solid = parts
  .map(([c, r]) => `d = min(d, ell(p - vec3(${c.join(', ')}) , vec3(${r.join(', ')}) * .97));`)
  .join('\n  ')
  .replace(/(?<![\d.])(\d+)(?![\d.])/g, '$1.')
  .replaceAll('vec3.', 'vec3')

/**
 * The version line must stay the very first text of the string. Rays start at z = 9 and converge
 * slightly: .86 and .14 add up to 1, so at z = 0 each passes exactly through its uv. Steps are cut
 * to .85 because ell only estimates the distance. A miss writes a clear colour and the farthest
 * depth.
 */
export const wolfSource = `#version 300 es
precision highp float;
out vec4 color;
${placeSource}
uniform vec3 hairColor, keyDirection, keyLight, rimLight;
float ell(vec3 p, vec3 r) { float a = length(p / r), b = length(p / (r * r)); return a * (a - 1.) / b; }
float nose(vec3 p) { return ell(p - vec3(0., .01, 1.32), vec3(.10, .075, .08)); }
float map(vec3 p) {
  float d = 9.;
  ${solid}
  return min(d, nose(p));
}
void main() {
  vec2 uv = (gl_FragCoord.xy / resolution - .5) * 2. * camera.z * vec2(1., resolution.y / resolution.x) + camera.xy;
  uv = (uv - at.xy) / at.z;
  mat3 R = transpose(turned(turn.xyz));
  vec3 ro = R * vec3(uv * .86, 9.), rd = R * normalize(vec3(uv * .14, -9.));
  float t = 6.; bool hit = false;
  for (int i = 0; i < 90; i++) { float h = map(ro + rd * t); if (h < .001) { hit = true; break; } t += h * .85; if (t > 13.) break; }
  if (!hit) { color = vec4(0); gl_FragDepth = 1.; return; }
  vec3 p = ro + rd * t; vec2 e = vec2(.002, -.002);
  vec3 n = normalize(e.xyy * map(p + e.xyy) + e.yyx * map(p + e.yyx) + e.yxy * map(p + e.yxy) + e.xxx * map(p + e.xxx));
  gl_FragDepth = clamp((4. - (transpose(R) * p).z) / 8., 0., 1.);
  vec3 c = hairColor * .12, K = R * normalize(keyDirection);
  if (nose(p) < .004) c = vec3(.015) + keyLight * .35 * pow(max(dot(n, normalize(K - rd)), 0.), 30.);
  c = c * (2.51 * c + .03) / (c * (2.43 * c + .59) + .14);
  color = vec4(pow(c, vec3(1. / 2.2)), 1.);
}`
