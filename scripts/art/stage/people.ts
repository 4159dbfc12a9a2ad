/*
 * Draws one character at a time on a shared GL canvas and returns a copy at the frame's size. A
 * full-screen shader draws the body, then the hair or fur is grown on the CPU and drawn as lines
 * over it with the same uniforms. `placeOn` repeats the pose in TypeScript, so that other drawings
 * can be attached to a head or chest.
 */
import { bustSource, hairFragmentSource, hairVertexSource } from './bustShader'
import { detailOf, type Frame, fullScreenSource, newCanvas, openGl, type Uniforms } from './gl'
import { growHair } from './hair'
import { hairStyles } from './hairStyles'
import { smoothstep, type Vector } from './vectors'
import { growFur, wolfSource } from './wolf'

/**
 * `key` and `rim` are sent as directions, the other three as light values.
 */
export type Light = { key: Vector; keyLight: Vector; rim: Vector; rimLight: Vector; fill: Vector }

/**
 * The shader gets the index of an outfit, so the order matters.
 */
const outfits = ['none', 'dress', 'suit', 'open shirt', 'cravat', 'pullover', 'cloak'] as const

export type Person = {
  /** Position of the eyes in the scene, and the size of 10 cm there. */
  x: number
  y: number
  size: number
  /**
   * Angles are in radians. `yaw`, `pitch` and `roll` turn the whole figure, `headYaw` and
   * `headTilt` only what lies above the chest.
   */
  yaw?: number
  pitch?: number
  roll?: number
  headYaw?: number
  headTilt?: number
  male?: true
  hair?: keyof typeof hairStyles | 'wolf'
  hairColor?: Vector
  skin?: Vector
  lips?: Vector
  eyes?: Vector
  /** From 0 (closed) to 1 (wide open). */
  lids?: number
  /**
   * A hat also stops hair from growing on the top of the head.
   */
  wears?: 'crown' | 'hat'
  outfit?: (typeof outfits)[number]
  cloth?: Vector
  cloth2?: Vector
  tie?: Vector
  metal?: Vector
  light?: Partial<Light>
}

/**
 * Each call of `drawPerson` overwrites this canvas, so its result must be copied before the next
 * one.
 */
const stage = openGl()
/**
 * A fixed seed gives a person the same hair in each shot.
 */
const seed = 7

/**
 * The keys are the names of uniforms in the shaders. The resolution includes the supersampling, so
 * it equals the size passed to `stage.clear`.
 */
const uniformsOf = (person: Person, light: Light, frame: Frame): Uniforms => {
  const { male, lids = male ? 0.72 : 0.86 } = person
  // A person can replace single lights and keeps the scene's others.
  const l = { ...light, ...person.light }
  return {
    turn: [person.yaw ?? 0, person.pitch ?? 0, person.roll ?? 0, person.headYaw ?? 0],
    at: [person.x, person.y, person.size, person.headTilt ?? 0],
    camera: [frame.x, frame.y, frame.half],
    resolution: [frame.width * detailOf(frame), frame.height * detailOf(frame)],
    male: male ? 1 : 0,
    lids,
    crown: person.wears === 'hat' ? 2 : person.wears ? 1 : 0,
    outfit: outfits.indexOf(person.outfit ?? 'none'),
    cloth: person.cloth ?? [0.03, 0.03, 0.04],
    cloth2: person.cloth2 ?? [0.5, 0.5, 0.5],
    metal: person.metal ?? [0.33, 0.25, 0.12],
    tieColor: person.tie ?? [0.04, 0.04, 0.06],
    skin: person.skin ?? (male ? [0.6, 0.37, 0.26] : [0.68, 0.43, 0.32]),
    lipColor: person.lips ?? [0.42, 0.05, 0.06],
    eyeColor: person.eyes ?? [0.16, 0.1, 0.05],
    hairColor: person.hairColor ?? [0.06, 0.035, 0.02],
    keyDirection: l.key,
    keyLight: l.keyLight,
    rimDirection: l.rim,
    rimLight: l.rimLight,
    fillLight: l.fill,
  }
}

const drawStrands = (hair: ReturnType<typeof growHair>, uniforms: Uniforms) => {
  const { gl } = stage
  const vertices = gl.createVertexArray()
  gl.bindVertexArray(vertices)
  const attributes = [
    [hair.positions, 3],
    [hair.tangents, 3],
    [hair.tones, 2],
  ] as const
  // The index in the list is the attribute's location: 0 for positions, 1 for tangents, 2 for
  // tones. The vertex shader has to use the same numbers.
  const buffers = attributes.map(([data, size], location) => {
    const buffer = gl.createBuffer()
    gl.bindBuffer(gl.ARRAY_BUFFER, buffer)
    gl.bufferData(gl.ARRAY_BUFFER, data, gl.STATIC_DRAW)
    gl.enableVertexAttribArray(location)
    gl.vertexAttribPointer(location, size, gl.FLOAT, false, 0, 0)
    return buffer
  })
  const segments = gl.createBuffer()
  // The vertex array records this binding, so it must be bound at this point.
  gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, segments)
  gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, hair.segments, gl.STATIC_DRAW)
  stage.use(hairVertexSource, hairFragmentSource, uniforms)
  gl.drawElements(gl.LINES, hair.segments.length, gl.UNSIGNED_INT, 0)
  gl.bindVertexArray(null)
  // Strands are grown anew for each picture, so their buffers would otherwise pile up on the GPU.
  for (const buffer of [...buffers, segments]) gl.deleteBuffer(buffer)
  gl.deleteVertexArray(vertices)
}

/** Draws a person or the wolf on a transparent picture. */
export const drawPerson = (person: Person, light: Light, frame: Frame) => {
  const { gl } = stage
  const uniforms = uniformsOf(person, light, frame)
  stage.clear(frame.width * detailOf(frame), frame.height * detailOf(frame))
  // Hair is tested against the depth that the first pass leaves, so the body has to be drawn
  // before the strands.
  gl.enable(gl.DEPTH_TEST)
  gl.depthFunc(gl.LEQUAL)
  stage.use(fullScreenSource, person.hair === 'wolf' ? wolfSource : bustSource, uniforms)
  gl.drawArrays(gl.TRIANGLES, 0, 3)
  if (person.hair === 'wolf') drawStrands(growFur(seed), uniforms)
  else {
    // The wolf has no entry in `hairStyles`, which is why it is handled before this lookup.
    const style = hairStyles[person.hair ?? (person.male ? 'short' : 'long')]
    drawStrands(growHair(style, Boolean(person.male), person.wears === 'hat', seed), uniforms)
  }
  // Scaling down smooths the edges: with a detail of 2, a frame of 480 by 686 is drawn at 960 by
  // 1372.
  const picture = newCanvas(frame.width, frame.height)
  picture.drawImage(stage.canvas, 0, 0, frame.width, frame.height)
  return picture.canvas
}

/**
 * Turns the first axis towards the negative second one: (1, 0) becomes (0, -1) after a quarter
 * turn.
 */
const rotate = (a: number, b: number, angle: number): [number, number] => [
  Math.cos(angle) * a + Math.sin(angle) * b,
  -Math.sin(angle) * a + Math.cos(angle) * b,
]

/** Converts a point on a person's head or chest to a position in the scene. */
export const placeOn = (person: Person, point: Vector): [number, number] => {
  // The order matters: the head turns on the neck first, then the whole figure yaws, pitches and
  // rolls. Offsets of 0.2 in z and 1.15 in y move the pivot, and a later step takes each of them
  // back.
  let [x, y, z] = point
  // Head turns fade out down the neck: full above -1.1, half at -1.475, none below -1.85.
  const bend = smoothstep(-1.85, -1.1, y)
  ;[x, z] = rotate(x, z + 0.2, (person.headYaw ?? 0) * bend)
  ;[x, y] = rotate(x, y + 1.15, -(person.headTilt ?? 0) * bend)
  ;[x, z] = rotate(x, z - 0.2, person.yaw ?? 0)
  ;[y, z] = rotate(y - 1.15, z, -(person.pitch ?? 0))
  ;[x, y] = rotate(x, y, -(person.roll ?? 0))
  // Weak perspective: a point at z = 1 appears about 1.6 % larger than one at z = 0.
  const near = person.size / (1 - 0.01556 * z)
  return [person.x + x * near, person.y + y * near]
}
