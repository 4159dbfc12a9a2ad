/*
 * Holds five cover scenes as plain data, plus one callback that draws a mop. `layersOf` hands each
 * `back` to `paintBack` as GLSL that returns a colour for the point `p`, then draws the `people`
 * over it in array order, so a later person covers an earlier one. None of these scenes has a
 * `front`, so their layers are the back, the people, the glare and the corners. Heights inside a
 * shader string and heights in the person objects share the same scene coordinates but are typed
 * separately, so a floor line that occurs in both must be changed in both.
 */
import type { Scene } from '../scene'

/**
 * The roof edge is written twice: `step(p.y, -.655)` paints the wet roof and `floor: -0.655`
 * mirrors the two small figures at the same height. If only one changes, the reflections come
 * loose from the roof. The large man comes first so that the small pair is painted over him,
 * although his size gives him the greater depth: 0.25 + 1.4 * 0.5 = 0.95 against about 0.31 for
 * them. His `fade` makes him invisible below -0.3 and opaque from 0.3 upwards, so the skyline of
 * `back` shows where his body would end.
 */
export const signedByTheBillionaire: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.) / 2.4, vec3(1., .58, .20), vec3(.42, .17, .13), vec3(.03, .03, .09));
    c += vec3(1., .70, .30) * .8 * glow(p, vec2(-.1, -.45), .75);
    vec2 far = skyline(p, -.62, .75, .10, 3.), near = skyline(p + vec2(.03, 0.), -.9, .72, .15, 8.);
    c = mix(c, vec3(.42, .20, .13) + vec3(1., .75, .40) * far.x * .5, far.y * .75);
    c = mix(c, vec3(.12, .06, .07) + vec3(1., .76, .38) * near.x * .8, near.y * .9);
    float roof = step(p.y, -.655); vec3 wet = vec3(.035, .022, .03) + vec3(1., .6, .25) * .5 * glow(vec2(p.x * .8, (p.y + .66) * .7), vec2(-.1, 0.), .28);
    return mix(c, wet, roof);`,
  people: [
    {
      x: 0.24,
      y: 0.66,
      size: 0.5,
      male: true,
      yaw: -1.3,
      pitch: 0.06,
      hair: 'slick',
      outfit: 'suit',
      cloth: [0.02, 0.02, 0.03],
      fade: [-0.3, 0.3],
      inside: `vec2 s = skyline(p * vec2(1.5, 1.2) + vec2(.3, .1), -.5, 1.3, .13, 5.); return (vec3(1., .72, .34) * s.x * .9 + vec3(.5, .22, .1) * .5 * (1. - s.y)) * smoothstep(.95, -.1, p.y);`,
    },
    {
      x: -0.38,
      y: 0.008,
      size: 0.0425,
      yaw: 2.7,
      hair: 'long',
      outfit: 'dress',
      cloth: [0.5, 0.25, 0.06],
      floor: -0.655,
    },
    { x: -0.16, y: 0.053, size: 0.045, male: true, yaw: -2.7, outfit: 'suit', floor: -0.655 },
  ],
  light: {
    key: [-0.85, 0.1, -0.45],
    keyLight: [2.6, 1.5, 0.6],
    rim: [0.9, 0.3, -0.5],
    rimLight: [1.6, 0.7, 0.3],
    fill: [0.03, 0.02, 0.03],
  },
  shade: '#0b0609',
  details: [
    { x: -0.16, y: -0.12, half: 0.56 },
    { x: 0.12, y: 0.62, half: 0.44 },
  ],
  lettering: {
    font: 'Cinzel',
    cyrillic: 'Playfair Display',
    upper: true,
    colors: ['#fff1c4', '#d99a38'],
    from: -1.34,
    to: -0.76,
    tracking: 0.02,
  },
}

/**
 * The shader paints in covering order: sun, rays, bed, pillows, then the sheet over them all. The
 * factor 3.8197 makes 24 rays, because the angle `a` spans 2π and 2π * 3.8197 = 24, and `step(.72,
 * ...)` starts them at the rim of the sun. The loop places one pillow at x = -.42 and one at .42.
 * The edge of the sheet follows y = -.78 + .035 * cos(2.4x), which is -.745 in the middle and
 * about -.806 at x = ±1. The top of the title, -0.84, is below even that, so the lettering has the
 * plain sheet behind it.
 */
export const mrsHaleForThirtyDays: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.2) / 2.6, vec3(.30, .13, .10), vec3(.07, .20, .25), vec3(.01, .05, .10));
    c += vec3(1., .50, .20) * .75 * glow(p, vec2(0., .02), .95); c = mix(c, mix(vec3(1., .60, .26), vec3(1., .84, .52), smoothstep(-.6, .6, p.y)), disc(p, vec2(0., .02), .72));
    float a = atan(p.x, p.y - .02); c += vec3(1., .62, .30) * .05 * step(.5, fract(a * 3.8197)) * step(.72, length(p - vec2(0., .02)));
    // A bed with two pillows.
    c = mix(c, vec3(.10, .035, .03), max(box(p, vec2(0., -.72), vec2(.86, .34)), disc(vec2(p.x * .40, p.y), vec2(0., -.50), .335)) * step(-1.2, p.y));
    for (int i = 0; i < 2; i++) { vec2 q = abs(p - vec2(i == 0 ? -.42 : .42, -.62)) / vec2(.36, .19); c = mix(c, mix(vec3(.10, .16, .19), vec3(.62, .40, .28), smoothstep(-.66, -.42, p.y)), smoothstep(1.03, .97, pow(q.x, 3.6) + pow(q.y, 3.6))); }
    vec3 sheet = mix(vec3(.04, .20, .23), vec3(.005, .05, .08), smoothstep(-.8, -1.3, p.y)) * (.92 + .08 * cloth(p, 8., 2.));
    return mix(c, sheet, smoothstep(.004, -.004, p.y + .78 - .035 * cos(p.x * 2.4)));`,
  people: [
    {
      x: 0.17,
      y: 0.42,
      size: 0.075,
      male: true,
      yaw: 1.15,
      hair: 'tousled',
      outfit: 'suit',
      cloth: [0.02, 0.1, 0.12],
      cloth2: [0.4, 0.36, 0.32],
    },
    { x: -0.16, y: 0.36, size: 0.071, yaw: -1.15, hair: 'bob', outfit: 'dress', cloth: [0.45, 0.12, 0.04] },
  ],
  light: {
    key: [-0.85, 0.25, -0.5],
    keyLight: [2.6, 1.4, 0.6],
    rim: [0.85, 0.25, -0.5],
    rimLight: [2.6, 1.4, 0.6],
    fill: [0.03, 0.035, 0.045],
  },
  shade: '#02161c',
  details: [
    { x: 0, y: 0.12, half: 0.5 },
    { x: 0, y: -0.3, half: 0.5 },
  ],
  lettering: {
    font: 'Fraunces',
    cyrillic: 'Playfair Display',
    colors: ['#fff3dc', '#ffc98a'],
    from: -1.34,
    to: -0.84,
    glow: 'rgba(2,22,28,.9)',
  },
}

/** A neon heart in front of a contract. */
export const boyfriendByContract: Scene = {
  back: `
    vec3 c = ramp((p.y + .75) / 2.1, vec3(.34, .03, .20), vec3(.17, .02, .17), vec3(.03, .01, .07));
    vec2 q = mat2(.985, .17, -.17, .985) * (p - vec2(.05, .40)); float sheet = box(q, vec2(0.), vec2(.74, .98));
    float row = floor(q.y * 10.), line = step(.72, fract(q.y * 10.)) * step(abs(q.x), .56 - .35 * step(.72, hash(vec2(row, 3.))));
    c = mix(c, mix(vec3(.36, .07, .26), vec3(.16, .02, .15), line), sheet * .55);
    vec2 h = (p - vec2(0., .32)) / .66; h.y -= .62 * sqrt(abs(h.x) + .002); float d = dot(h, h) - .8;
    c += vec3(1., .10, .36) * (.85 * exp(-abs(d) * 2.6) + .22 * smoothstep(.1, -.7, d)) + vec3(1., .72, .84) * exp(-d * d * 700.);
    float floorAt = step(p.y, -.71); vec3 wet = vec3(.04, .005, .035) + vec3(1., .12, .38) * .42 * glow(vec2(p.x * .8, (p.y + .71) * .9), vec2(0.), .34);
    return mix(c, wet, floorAt);`,
  people: [
    {
      x: 0.17,
      y: 0.42,
      size: 0.072,
      male: true,
      yaw: -1.2,
      hair: 'short',
      outfit: 'suit',
      cloth: [0.02, 0.02, 0.05],
      cloth2: [0.4, 0.35, 0.4],
      floor: -0.71,
    },
    {
      x: -0.15,
      y: 0.35,
      size: 0.068,
      yaw: 1.2,
      hair: 'bob',
      outfit: 'dress',
      cloth: [0.4, 0.2, 0.02],
      floor: -0.71,
    },
  ],
  light: {
    key: [-0.85, 0.2, -0.5],
    keyLight: [2.8, 0.7, 1.4],
    rim: [0.85, 0.2, -0.5],
    rimLight: [2.8, 0.7, 1.4],
    fill: [0.035, 0.02, 0.04],
  },
  shade: '#12020f',
  details: [
    { x: 0, y: 0.3, half: 0.46 },
    { x: 0, y: 0.6, half: 0.6 },
  ],
  lettering: {
    font: 'Jakarta',
    cyrillic: 'Oswald',
    upper: true,
    colors: ['#ffffff', '#ffc2d8'],
    from: -1.34,
    to: -0.8,
    tracking: -0.02,
    glow: 'rgba(120,0,50,.6)',
  },
}

/**
 * The halves meet on the slanted line x = -.16y, blue on the left and red on the right, and each
 * person's own `light` has a key in the colour of their half. The key and rim colours of the scene
 * are black, so `fill` is the one light it adds; swapping the two people means swapping their
 * lights too. The white beam on the border is zero below y = -1.2 and full above .2. At the top of
 * the title, -0.74, about a quarter of it is left, which keeps it from cutting through the
 * letters.
 */
export const objectionMyLove: Scene = {
  back: `
    float side = p.x + p.y * .16; vec3 c = mix(vec3(.03, .12, .50), vec3(.72, .05, .07), smoothstep(-.01, .01, side));
    float column = abs(fract(p.x * 2.2 + .5) - .5); c *= .30 + .75 * smoothstep(.46, .16, column) * (.8 + .2 * sin(p.x * 80.));
    c *= .35 + 1.2 * glow(p, vec2(0., .35), 1.);
    return c + vec3(1., .95, .9) * (1.1 * smoothstep(.016, .0, abs(side)) + .55 * exp(-abs(side) * 9.)) * smoothstep(-1.2, .2, p.y);`,
  people: [
    {
      x: -0.5,
      y: 0.38,
      size: 0.47,
      yaw: 1.3,
      pitch: -0.05,
      hair: 'updo',
      outfit: 'open shirt',
      cloth: [0.012, 0.015, 0.035],
      cloth2: [0.1, 0.12, 0.2],
      skin: [0.5, 0.3, 0.2],
      light: {
        key: [-0.75, 0.35, -0.8],
        keyLight: [0.3, 0.7, 3],
        rim: [0.9, 0.15, -0.75],
        rimLight: [2.4, 2.1, 2.0],
      },
    },
    {
      x: 0.53,
      y: 0.48,
      size: 0.48,
      male: true,
      yaw: -1.3,
      hair: 'slick',
      outfit: 'suit',
      cloth: [0.016, 0.012, 0.014],
      cloth2: [0.15, 0.1, 0.1],
      light: {
        key: [0.75, 0.35, -0.8],
        keyLight: [3, 0.4, 0.3],
        rim: [-0.9, 0.15, -0.75],
        rimLight: [2.4, 2.1, 2.0],
      },
    },
  ],
  light: {
    key: [0, 0, -1],
    keyLight: [0, 0, 0],
    rim: [0, 0, -1],
    rimLight: [0, 0, 0],
    fill: [0.02, 0.02, 0.035],
  },
  shade: '#07071a',
  details: [
    { x: -0.32, y: 0.36, half: 0.4 },
    { x: 0.36, y: 0.46, half: 0.4 },
  ],
  lettering: { font: 'Oswald', upper: true, colors: ['#ffffff', '#f4e9d8'], from: -1.34, to: -0.74 },
}

/** A cleaner mops the floor. Her reflection wears a crown. */
export const theHeiressOnFloorNine: Scene = {
  back: `
    float floorAt = -.155, down = floorAt - p.y;
    vec3 c = ramp((p.y - floorAt) / 1.6, vec3(.98, .50, .62), vec3(.44, .18, .62), vec3(.07, .03, .20));
    vec2 far = skyline(p, -.2, .75, .11, 5.), near = skyline(p + vec2(.05, 0.), -.3, .62, .16, 12.);
    c = mix(c, vec3(.36, .14, .44) + vec3(1., .76, .5) * far.x * .4, far.y * .8); c = mix(c, vec3(.13, .05, .20) + vec3(1., .78, .45) * near.x * .7, near.y * .92);
    c += vec3(1., .55, .75) * .45 * glow(p, vec2(0., .25), .55);
    float frame = min(abs(fract(p.x * 1.25 + .5) - .5) / 1.25, abs(fract((p.y - floorAt) / .92 + .04) - .5 + .5) ); c *= smoothstep(.010, .016, frame) * .94 + .06;
    if (down > 0.) { float k = exp(-down * .8); c = mix(vec3(.06, .015, .13), vec3(.46, .17, .58), k * glow(vec2(p.x, 0.), vec2(0.), .75)) + bokeh(p + 4., .20, .55, vec3(1., .76, .34), vec3(1., .55, .80)) * .42;
      c += vec3(1., .72, .40) * .34 * glow(p * vec2(1., .8), vec2(0., -.56), .40); c *= .9 + .1 * noise(vec2(p.x * 3., p.y * 60.)); }
    return c;`,
  people: [
    {
      x: 0,
      y: -1.0,
      size: 0.053,
      yaw: 0.35,
      roll: Math.PI,
      hair: 'updo',
      outfit: 'dress',
      cloth: [0.75, 0.4, 0.1],
      wears: 'crown',
      light: { key: [-0.6, -0.3, 0.5], keyLight: [0.9, 0.65, 0.45] },
    },
    {
      x: 0,
      y: 0.685,
      size: 0.053,
      yaw: -0.35,
      hair: 'updo',
      outfit: 'pullover',
      cloth: [0.05, 0.1, 0.16],
      // Runs inside `inScene`, so the numbers are scene units with y pointing up, and the styles
      // set here are undone by its `restore`. The mop belongs to this person alone. Her reflection
      // is a separate person turned by `Math.PI`, because the clothes differ and a `floor` would
      // only mirror her as she is. Its height comes from the floor line at -.155: 2 * -.155 -
      // 0.685 = -0.995, rounded to -1.0. If she moves, the mop and the reflection must be moved by
      // hand.
      extras: (context) => {
        context.strokeStyle = '#150a1e'
        context.lineWidth = 0.012
        context.beginPath()
        // The handle ends at -0.13, below the top of the mop head at -0.1, so the head covers its
        // end and no gap shows.
        context.moveTo(0.075, 0.42)
        context.lineTo(0.2, -0.13)
        context.stroke()
        context.fillStyle = '#150a1e'
        // Starts a new path so that the head is a shape of its own. It widens from 0.04 at the top
        // to 0.15 at the bottom, and its lower edge at -0.165 reaches just past the floor line at
        // -.155, so the mop touches the floor.
        context.beginPath()
        context.moveTo(0.185, -0.1)
        context.lineTo(0.225, -0.1)
        context.lineTo(0.285, -0.165)
        context.lineTo(0.135, -0.165)
        // `fill` joins the last point to the first by itself, so the path needs no `closePath`.
        context.fill()
      },
    },
  ],
  light: {
    key: [-0.8, 0.3, -0.55],
    keyLight: [2.6, 1.4, 1.9],
    rim: [0.8, 0.3, -0.55],
    rimLight: [2.6, 1.4, 1.9],
    fill: [0.02, 0.012, 0.03],
  },
  shade: '#1a0b33',
  details: [
    { x: 0, y: -0.62, half: 0.4 },
    { x: 0, y: 0.38, half: 0.44 },
  ],
  lettering: {
    font: 'DM Serif Display',
    cyrillic: 'Playfair Display',
    colors: ['#ffffff', '#f3dcff'],
    from: 0.86,
    to: 1.34,
    maxLines: 2,
    glow: 'rgba(40,5,70,.9)',
  },
}
