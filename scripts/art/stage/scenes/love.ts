/*
 * Holds four cover scenes as data: a `back` shader, people in painting order, light, details for
 * clips and lettering. Two of them add a `front` of petals or rain, the only layer that `layersOf`
 * repeats for different times. The lake scene shares one piece of sky shader between its
 * background and the pictures inside its two portraits. Horizons, floors and light sources are
 * plain numbers repeated within a string, so a change to one usually calls for the same change in
 * its neighbours.
 */
import type { Scene } from '../scene'

/**
 * The door is .30 wide to each side with a round top: its height is .62 at the sides and .94 in
 * the middle, and `max(0., ...)` keeps the root valid beyond the sides. Below -.48 `hall` turns
 * positive and the light on the aisle spreads and drifts left: at `hall` = .4 it is .46 wide to
 * each side. `edge` is the distance from the door frame, and its two formulas agree at w.y = .62,
 * so the flowers follow the frame without a jump. Three passes with cells of .115, .093 and .071
 * lay smaller flowers over larger ones.
 */
export const theWrongGroom: Scene = {
  back: `
    // A church door behind flowers, and its light on the aisle.
    vec2 w = p - vec2(.28, 0.); float arch = step(abs(w.x), .30) * step(w.y, .62 + .32 * sqrt(max(0., 1. - w.x * w.x / .09)));
    vec3 c = mix(vec3(.42, .15, .19), vec3(.12, .03, .06), smoothstep(.2, 1.5, length(w - vec2(0., .3)))) * (.7 + .4 * cloth(p, 11., 3.));
    float hall = -.48 - p.y, aisle = smoothstep(.05, -.05, abs(w.x + max(hall, 0.) * .35) - .26 - max(hall, 0.) * .5);
    c = mix(c, mix(vec3(1., .80, .64), vec3(.98, .58, .50), smoothstep(-.4, .9, p.y)), arch * step(-.48, p.y));
    if (hall > 0.) c = mix(vec3(.13, .035, .055), vec3(.95, .60, .50), aisle * exp(-hall * 1.6));
    c += vec3(1., .60, .48) * .42 * glow(w, vec2(0., .2), .75);
    float edge = w.y > .62 ? length((w - vec2(0., .62)) * vec2(1., .94)) - .34 : abs(w.x) - .34;
    for (int i = 0; i < 3; i++) { float cell = .115 - .022 * float(i); vec2 g = p / cell + float(i) * 3.7, k = floor(g), o = hash2(k) * .5 + .25; float d = length(fract(g) - o);
      float petal = .34 + .035 * sin(atan(fract(g).x - o.x, fract(g).y - o.y) * 5.), there = step(abs(edge - .02), .045 + .06 * hash(k + 2.)) * step(-.50, p.y);
      c = mix(c, mix(vec3(.62, .10, .18), vec3(1., .74, .68), hash(k + 9.)) * (.50 + 1.1 * d) * (.6 + .25 * float(i)), smoothstep(petal, petal - .08, d) * there); }
    return c;`,
  people: [
    {
      x: 0.3,
      y: 0.17,
      size: 0.041,
      male: true,
      yaw: 0.15,
      hair: 'short',
      outfit: 'suit',
      cloth: [0.05, 0.03, 0.035],
    },
    {
      x: -0.36,
      y: 0.3,
      size: 0.44,
      yaw: 2.75,
      headYaw: -0.2,
      hair: 'updo',
      hairColor: [0.2, 0.09, 0.04],
      outfit: 'dress',
      cloth: [0.45, 0.16, 0.2],
    },
  ],
  front: `
    float petals = flakes(p + 4., .30, t * .08, .45); return vec4(vec3(1., .84, .82), petals * .8);`,
  light: {
    key: [-0.7, 0.3, -0.6],
    keyLight: [1.0, 0.55, 0.45],
    rim: [0.85, 0.2, -0.5],
    rimLight: [2.2, 1.3, 1.0],
    fill: [0.05, 0.02, 0.025],
  },
  shade: '#33090f',
  details: [
    { x: 0.29, y: 0.1, half: 0.32 },
    { x: -0.34, y: 0.32, half: 0.45 },
  ],
  lettering: {
    font: 'Marck Script',
    contrast: 1.1,
    colors: ['#ffffff', '#ffe3df'],
    from: -1.36,
    to: -0.68,
    maxLines: 3,
    glow: 'rgba(70,10,25,.85)',
  },
}

/**
 * A fragment, not a whole shader: the code around it must declare `vec2 q` first, and it leaves
 * its result in `c` without returning. It also declares `clouds`, so it can be inserted only once
 * in the same scope, and the code after it can't declare either name again. Taking `q` instead of
 * `p` lets the caller choose which point of the sky to show, such as a mirrored one.
 */
const lakeSky = `
    vec3 c = ramp((q.y + .5) / 1.9, vec3(1., .66, .25), vec3(.93, .32, .32), vec3(.20, .12, .38));
    c += vec3(1., .72, .35) * (.9 * glow(q, vec2(0., -.12), .42) + disc(q, vec2(0., -.12), .20));
    float clouds = smoothstep(.50, .75, fbm(q * vec2(1.1, 4.) + 7.)); c = mix(c, vec3(1., .55, .42), clouds * .5 * smoothstep(-.2, .6, q.y));`

/**
 * Below the shore line at -.42, `q` is the mirrored point -.84 - y, so the sky, hills and firs all
 * reflect without being drawn twice; the sun at -.12 returns at -.72. Moving the water means
 * changing -.42 and its double together. The jetty starts at -.60 and widens downwards, and `3. /
 * (jetty + .12)` spreads the gaps between its planks as they come nearer, with .12 keeping the
 * divisor above zero at the far end. The portraits vanish below -0.25, which leaves the lake free
 * for the small couple, painted last.
 */
export const lastSummerAtLakeWren: Scene = {
  back: `
    float water = step(p.y, -.42); vec2 q = water > .5 ? vec2(p.x + .015 * sin(p.y * 60. + t) / (1. + 2. * abs(p.y + .42)), -.84 - p.y) : p;
    ${lakeSky}
    float hills = -.40 + .20 * mountains(q.x, 3., 1.3) - .10; c = mix(c, vec3(.34, .10, .22), smoothstep(.004, -.004, q.y - hills) * .92);
    c = mix(c, vec3(.10, .035, .10), firs(q, -.44, .20, .06, 4.));
    if (water > .5) c = c * vec3(.72, .62, .74) + vec3(1., .6, .3) * .5 * smoothstep(.6, 1., noise(vec2(p.x * 6., p.y * 70. + t * .5))) * glow(p, vec2(0., -.8), .5);
    float jetty = -.60 - p.y; return mix(c, vec3(.06, .02, .06) * (1. + step(.9, fract(3. / (jetty + .12)))), smoothstep(.004, -.004, abs(p.x) - .09 - max(jetty, 0.) * .45) * step(0., jetty));`,
  people: [
    {
      x: -0.5,
      y: 0.56,
      size: 0.42,
      yaw: 1.3,
      hair: 'long',
      fade: [-0.25, 0.3],
      inside: `vec2 q = p; ${lakeSky} return c * .30;`,
    },
    {
      x: 0.52,
      y: 0.64,
      size: 0.42,
      male: true,
      yaw: -1.3,
      hair: 'tousled',
      fade: [-0.25, 0.3],
      inside: `vec2 q = p; ${lakeSky} return c * .30;`,
    },
    { x: -0.035, y: -0.245, size: 0.0225, yaw: 3.1, hair: 'long', outfit: 'dress' },
    { x: 0.04, y: -0.225, size: 0.024, male: true, yaw: 3.1, outfit: 'open shirt' },
  ],
  light: {
    key: [-0.7, -0.2, -0.5],
    keyLight: [2.4, 1.1, 0.5],
    rim: [0.7, -0.2, -0.5],
    rimLight: [2.4, 1.1, 0.5],
    fill: [0.03, 0.012, 0.03],
  },
  shade: '#1a0716',
  details: [
    { x: 0, y: -0.3, half: 0.22 },
    { x: 0, y: 0.55, half: 0.5 },
  ],
  lettering: {
    font: 'Marck Script',
    contrast: 1.1,
    colors: ['#fff8e6', '#ffd28a'],
    from: -1.36,
    to: -0.74,
    glow: 'rgba(50,5,30,.9)',
  },
}

/**
 * `ring` is the distance from a circle of radius .74 around (0, .5), used twice: a narrow white
 * core within .016 and a pink glow that falls to about a quarter at a distance of .1. The circle
 * spans y from -.24 to 1.24, so it clears the title, whose top is at -0.7. The two heads are
 * painted over it. The rain is faint, at most .22 of its pattern, and `drawFront` thins it further
 * over both faces.
 */
export const midnightAtHotelAurelia: Scene = {
  back: `
    vec3 c = mix(vec3(.05, .004, .03), vec3(.30, .02, .13), cloth(p, 12., 4.) * .7);
    vec2 m = p - vec2(0., .5); float ring = abs(length(m) - .74);
    c += vec3(1., .16, .48) * (1.2 * glow(p, vec2(.0, .5), .30) + .55 * glow(p, vec2(.0, .5), .80));
    return c + vec3(1., .25, .6) * (.9 * exp(-ring * 14.)) + vec3(1., .85, .95) * smoothstep(.016, .006, ring);`,
  people: [
    {
      x: -0.405,
      y: 0.46,
      size: 0.43,
      yaw: 1.32,
      headTilt: -0.06,
      hair: 'long',
      outfit: 'dress',
      cloth: [0.12, 0.005, 0.025],
      lids: 0.1,
    },
    {
      x: 0.43,
      y: 0.55,
      size: 0.44,
      male: true,
      yaw: -1.32,
      roll: 0.07,
      hair: 'short',
      outfit: 'open shirt',
      cloth: [0.012, 0.01, 0.015],
      cloth2: [0.2, 0.1, 0.15],
      lids: 0.1,
    },
  ],
  front: `return vec4(1., .75, .88, rain(p, .04, t * 2.2, .4) * .22);`,
  light: {
    key: [-0.8, 0.3, -0.8],
    keyLight: [3, 0.45, 1.3],
    rim: [0.8, 0.3, -0.8],
    rimLight: [3, 0.45, 1.3],
    fill: [0.018, 0.004, 0.014],
  },
  shade: '#16010c',
  details: [
    { x: 0, y: 0.46, half: 0.34 },
    { x: 0.1, y: 0.8, half: 0.5 },
  ],
  lettering: {
    font: 'Playfair Italic',
    colors: ['#ffffff', '#ffc3dc'],
    from: -1.34,
    to: -0.7,
    glow: '#ff1f78',
  },
}

/**
 * Everything above the horizon `h` returns early, because the sea below uses `log(d + .08)` and
 * divides by `d + .2`, which only work for depths `d` from zero up. The logarithm crowds the waves
 * near the horizon: the first .08 of depth covers about 6.2 units of noise, the same step from .24
 * only 2.0. The sun, its path on the water and the gleam on the sand share x = .05 and must move
 * together. The shore wavers between -.545 and -.455, so the `floor` at -0.64 mirrors the couple
 * in the sand, not in the sea.
 */
export const saltOnYourSkin: Scene = {
  back: `
    float h = -.16; vec3 c = ramp((p.y - h) / 1.6, vec3(1., .80, .52), vec3(.98, .50, .42), vec3(.16, .40, .52));
    c += vec3(1., .82, .55) * (disc(p, vec2(.05, .16), .30) + .7 * glow(p, vec2(.05, .16), .55));
    float clouds = smoothstep(.5, .8, fbm(p * vec2(1., 4.5) + 2.)); c = mix(c, vec3(1., .62, .50), clouds * .55 * smoothstep(.1, .7, p.y));
    float rocks = -.20 + .34 * mountains(p.x, 5., 1.6) * smoothstep(.25, 1., abs(p.x + .1)); c = mix(c, vec3(.16, .17, .24), smoothstep(.006, -.006, p.y - rocks) * step(h, p.y) * .9);
    float d = h - p.y; if (d < 0.) return c;
    float wave = fbm(vec2(p.x * 3. / (d + .25), 9. * log(d + .08) + t * .3)); vec3 sea = mix(vec3(.02, .25, .30), vec3(.20, .66, .62), wave);
    sea += vec3(1., .68, .42) * (.35 + smoothstep(.5, .8, noise(vec2(p.x * 9. / (d + .2), 26. * log(d + .06) + t)))) * glow(vec2(p.x - .05, 0.), vec2(0.), .20 + d * .35);
    float shore = -.50 + .03 * sin(p.x * 3.5 + 1.) + .015 * sin(p.x * 9.); vec3 sand = mix(vec3(.52, .27, .22), vec3(.10, .09, .13), smoothstep(-.5, -1.2, p.y)) + vec3(1., .6, .35) * .45 * glow(vec2(p.x - .05, 0.), vec2(0.), .25);
    return mix(mix(sea, vec3(1., .93, .85), smoothstep(.03, .0, abs(p.y - shore)) * .8), sand, smoothstep(.006, -.006, p.y - shore));`,
  people: [
    {
      x: 0.16,
      y: 0.241,
      size: 0.056,
      male: true,
      yaw: 2.75,
      hair: 'slick',
      outfit: 'open shirt',
      cloth: [0.1, 0.1, 0.12],
      floor: -0.64,
    },
    {
      x: -0.09,
      y: 0.179,
      size: 0.0525,
      yaw: -2.8,
      hair: 'long',
      outfit: 'dress',
      cloth: [0.35, 0.2, 0.18],
      floor: -0.64,
    },
  ],
  light: {
    key: [-0.85, 0.1, -0.45],
    keyLight: [2.6, 1.5, 0.8],
    rim: [0.85, 0.1, -0.45],
    rimLight: [2.6, 1.5, 0.8],
    fill: [0.03, 0.03, 0.04],
  },
  shade: '#071a22',
  details: [
    { x: 0.03, y: -0.1, half: 0.36 },
    { x: 0, y: -0.35, half: 0.5 },
  ],
  lettering: {
    font: 'Playfair Italic',
    colors: ['#ffffff', '#ffe6cf'],
    from: -1.34,
    to: -0.74,
    glow: 'rgba(0,30,40,.75)',
  },
}
