/*
 * Holds the snowy covers as plain scene data, with GLSL text for the surroundings and canvas code
 * only where lettering is needed on an actor. Two pieces of GLSL are shared by inserting them into
 * longer strings: one adds up falling flakes, the other prepares coloured lights in the sky. Both
 * declare variables in the function body they land in, so the code after them relies on those
 * names and must not declare them again.
 */
import type { Scene } from '../scene'

/**
 * Leaves the summed layers in s and has no return, so the string that includes it must supply one.
 * The offsets 3 and 8 keep the layers from sampling the same places. The sum can exceed 1, which
 * is why the scene limits it before using it as alpha.
 */
const snow = `float s = flakes(p, .11, t * .14, .55) * .8 + flakes(p + 3., .24, t * .22, .45) + flakes(p + 8., .46, t * .34, .35) * .8;`

/**
 * The tree is drawn in q, with its base at the origin and tall running from 0 to 1. fract(-tall *
 * 6.) makes six tiers, each widest at its lower edge and narrowing to .72 of the cone at its top.
 * The 70 lights get their places from hashes of k alone, so they stay put from frame to frame.
 * Halfway up, at k = .5, a light sits .81 above the base and at most .23 from the trunk.
 */
export const theChristmasBoyfriend: Scene = {
  back: `
    vec3 c = ramp((p.y + .5) / 1.9, vec3(.30, .22, .30), vec3(.06, .13, .26), vec3(.01, .03, .10)) + stars(p, .25) * .7;
    c = mix(c, vec3(.03, .09, .12), firs(p, -.5, .75, .24, 2.));
    // A Christmas tree: rows of lights on a dark cone, and a star.
    vec2 q = p - vec2(.42, -.62); float tall = q.y / 1.7, width = (1. - tall) * .56 * (.72 + .28 * fract(-tall * 6.));
    float tree = smoothstep(.01, -.01, abs(q.x) - width) * step(0., tall) * step(tall, 1.); c = mix(c, vec3(.012, .07, .05), tree);
    for (int i = 0; i < 70; i++) { float k = float(i) / 70.; vec2 at = vec2((hash(vec2(k, 2.)) * 2. - 1.) * (1. - k) * .46, k * 1.62);
      c += mix(vec3(1., .62, .22), vec3(1., .26, .16), step(.7, hash(vec2(k, 5.)))) * (.9 * halo(q, at, .012) + .10 * glow(q, at, .07)); }
    c += vec3(1., .80, .42) * (1.2 * halo(q, vec2(0., 1.72), .035) + .35 * glow(q, vec2(0., 1.7), .3) + .30 * glow(q, vec2(0., .5), .8));
    return c + vec3(1., .62, .28) * .45 * glow(p * vec2(.7, 1.), vec2(0., -.5), .45);`,
  people: [
    {
      x: 0.02,
      y: 0.08,
      size: 0.32,
      male: true,
      yaw: 2.85,
      headTilt: 0.2,
      hair: 'short',
      hairColor: [0.08, 0.04, 0.02],
      outfit: 'pullover',
      cloth: [0.03, 0.16, 0.09],
    },
    {
      x: -0.46,
      y: -0.03,
      size: 0.31,
      yaw: -2.75,
      headTilt: -0.24,
      hair: 'updo',
      hairColor: [0.34, 0.11, 0.04],
      outfit: 'pullover',
      cloth: [0.5, 0.035, 0.035],
    },
  ],
  front: `${snow} return vec4(1., 1., 1., min(s, 1.) * .92);`,
  light: {
    key: [-0.7, 0.45, -0.5],
    keyLight: [2.2, 1.3, 0.6],
    rim: [0.7, 0.45, -0.5],
    rimLight: [2.2, 1.3, 0.6],
    fill: [0.07, 0.07, 0.1],
  },
  shade: '#03130d',
  details: [
    { x: -0.2, y: 0.06, half: 0.45 },
    { x: 0.4, y: 0.6, half: 0.42 },
  ],
  lettering: {
    font: 'Marck Script',
    contrast: 1.1,
    colors: ['#ffffff', '#ffe2a6'],
    from: -1.36,
    to: -0.7,
    maxLines: 3,
    glow: 'rgba(140,10,10,.8)',
  },
}

/**
 * Five lamps hang at x = -1 to 1 in steps of .5, and their beams lean towards the middle. For the
 * first lamp, i - 2 is -2, so its beam moves .6 to the right for each unit it falls; the middle
 * one drops straight. On the ice, below p.y = -.22, dividing by the distance from the horizon
 * spreads the scratches towards the viewer.
 */
export const troubleWearsEleven: Scene = {
  back: `
    vec3 c = ramp((p.y + .2) / 1.6, vec3(.30, .70, .86), vec3(.05, .26, .44), vec3(.01, .05, .13));
    c *= .75 + .35 * noise(vec2(p.x * 26., floor(p.y * 16.))) * smoothstep(.0, .3, p.y) * step(p.y, 1.);
    for (int i = 0; i < 5; i++) { vec2 at = vec2(-1.0 + .5 * float(i), 1.26), d = p - at; float down = max(-d.y, 0.);
      c += vec3(.80, .96, 1.) * (.9 * halo(p, at, .035) + .42 * smoothstep(1., .0, abs(d.x + down * .30 * (float(i) - 2.)) / (.04 + .22 * down)) * exp(-down * .9) * step(d.y, 0.)); }
    float ice = -.22 - p.y; if (ice > 0.) { c = mix(vec3(.62, .90, .98), vec3(.08, .36, .52), smoothstep(.0, .9, ice)) * (.82 + .18 * noise(vec2(p.x * 3. / (ice + .2), 9. * log(ice + .1)))); c += vec3(1.) * .5 * glow(p * vec2(1., 2.4), vec2(-.42, -1.), .34); }
    return c + vec3(.5, .9, 1.) * .3 * glow(p, vec2(-.4, .1), .55);`,
  people: [
    {
      x: -0.46,
      y: 0.12,
      size: 0.034,
      yaw: 0.4,
      hair: 'updo',
      outfit: 'dress',
      cloth: [0.75, 0.12, 0.3],
      floor: -0.41,
    },
    {
      x: 0.28,
      y: 0.5,
      size: 0.47,
      male: true,
      yaw: 2.85,
      headYaw: 0.5,
      hair: 'short',
      hairColor: [0.2, 0.11, 0.05],
      outfit: 'pullover',
      cloth: [0.01, 0.1, 0.24],
      // Writes the number on the back of the pullover. The position is in scene units, so it has
      // to be moved by hand when the actor's place or size changes.
      extras: (context) => {
        context.save()
        context.translate(0.29, -0.64)
        // The scale brings the 100px font down to an em height of 0.45 scene units. The negative
        // sign turns the text upright, as y points upwards here while canvas text expects it to
        // point down.
        context.scale(0.0042, -0.0045)
        context.font = '100px Oswald'
        context.textAlign = 'center'
        context.fillStyle = 'rgba(225,244,255,.92)'
        // The text is centred sideways, but its baseline lies on the origin, so the digits rise
        // from y = -0.64.
        context.fillText('11', 0, 0)
        context.restore()
      },
    },
  ],
  front: `float s = flakes(p, .05, -t * .2, .4) + flakes(p + 3., .11, -t * .3, .3); return vec4(1., 1., 1., s * .7);`,
  light: {
    key: [-0.75, 0.5, -0.45],
    keyLight: [1.7, 2.6, 3],
    rim: [0.75, 0.6, -0.4],
    rimLight: [1.5, 2.4, 2.8],
    fill: [0.03, 0.06, 0.09],
  },
  shade: '#02192e',
  details: [
    { x: -0.46, y: 0.02, half: 0.28 },
    { x: 0.27, y: 0.5, half: 0.46 },
  ],
  lettering: {
    font: 'Oswald',
    upper: true,
    colors: ['#ffffff', '#c9f2ff'],
    from: -1.34,
    to: -0.8,
    slant: 0.12,
    glow: 'rgba(0,40,80,.9)',
  },
}

/**
 * Used twice, for the sky and for the inside of the king's figure, so that the same lights run
 * through both. Scaling p.y far less than p.x stretches the noise into upright curtains. It
 * defines a, b and lights for the code that follows.
 */
const aurora = `
    float a = fbm(vec2(p.x * 1.5 + 3., p.y * .35)), b = fbm(vec2(p.x * 2.3 - 2., p.y * .5 + 4.));
    vec3 lights = vec3(.20, 1., .80) * smoothstep(.40, .75, a) + vec3(.35, .55, 1.) * smoothstep(.45, .8, b);`

/**
 * As 5 and 13 share no factor, (i * 5) % 13 gives each of the 13 tower places once but in mixed
 * order: 0, 5, 10, 2 and so on. Neighbours therefore overlap irregularly instead of from left to
 * right. The towers spread around x = -.14, where the bride stands, and lose height towards the
 * sides; the middle one ends between about -.07 and .45, depending on k.
 */
export const brideOfTheWinterKing: Scene = {
  back: `${aurora}
    vec3 c = ramp((p.y + .7) / 2.1, vec3(.72, .90, 1.), vec3(.18, .42, .70), vec3(.02, .07, .20)) + stars(p, .3) * smoothstep(.2, 1., p.y);
    c += lights * .5 * smoothstep(-.1, .9, p.y);
    for (int i = 0; i < 13; i++) { float k = hash(vec2(float(i), 4.)), x = (float((i * 5) % 13) - 6.) * .085 - .14, h = -.50 + (.95 - abs(x + .14) * 1.35) * (.45 + .55 * k), w = .026 + .022 * k, side = p.x - x;
      float tower = smoothstep(.004, -.004, abs(side) - w * min(1., (h - p.y) / .20)) * step(-.56, p.y); vec3 ice = mix(vec3(.78, .95, 1.), vec3(.12, .34, .62), smoothstep(-w * .4, w * .4, side)) * (.50 + .5 * smoothstep(.3, -.5, p.y));
      ice += vec3(1., .9, .6) * .9 * step(abs(side), .006) * step(.62, fract(p.y * 13. + k)) * step(p.y, h - .22); c = mix(c, ice, tower * .94); }
    c += vec3(.8, .95, 1.) * .75 * glow(p * vec2(1., 1.3), vec2(0., -.52), .40);
    float hills = -.50 - .05 * sin(p.x * 2.) - .03 * noise(p * 3.); return mix(c, mix(vec3(.70, .88, .98), vec3(.12, .28, .48), smoothstep(-.5, -1.1, p.y)) * (.9 + .1 * noise(p * vec2(3., 14.))), smoothstep(.005, -.005, p.y - hills));`,
  people: [
    {
      x: 0.3,
      y: 0.72,
      size: 0.5,
      male: true,
      yaw: -1.25,
      pitch: 0.1,
      hair: 'slick',
      hairColor: [0.3, 0.36, 0.42],
      wears: 'crown',
      metal: [0.28, 0.36, 0.46],
      skin: [0.35, 0.45, 0.55],
      fade: [-0.2, 0.4],
      inside: `${aurora} return (vec3(.02, .08, .20) + lights * .45) * smoothstep(1., .3, p.y) + stars(p, .4);`,
    },
    {
      x: -0.14,
      y: -0.09,
      size: 0.036,
      yaw: 3.14,
      hair: 'long',
      hairColor: [0.5, 0.08, 0.02],
      outfit: 'cloak',
      cloth: [0.5, 0.02, 0.04],
    },
  ],
  front: `float s = flakes(p, .09, t * .14, .5) * .8 + flakes(p + 3., .2, t * .22, .4) + flakes(p + 8., .4, t * .34, .3) * .7; return vec4(1., 1., 1., min(s, 1.) * .9);`,
  light: {
    key: [-0.75, 0.5, -0.42],
    keyLight: [1.0, 2.1, 2.6],
    rim: [0.8, 0.4, -0.42],
    rimLight: [1.2, 2.2, 3],
    fill: [0.03, 0.06, 0.1],
  },
  shade: '#0a2748',
  details: [
    { x: -0.14, y: -0.28, half: 0.24 },
    { x: 0.18, y: 0.72, half: 0.42 },
  ],
  lettering: {
    font: 'Cinzel',
    cyrillic: 'Playfair Display',
    upper: true,
    colors: ['#ffffff', '#bfe6ff'],
    from: -1.34,
    to: -0.78,
    glow: 'rgba(10,50,110,.95)',
  },
}
