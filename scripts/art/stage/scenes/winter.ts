import type { Actor, Scene } from '../scene'

const snow = `float s = flakes(p, .11, t * .14, .55) * .8 + flakes(p + 3., .24, t * .22, .45) + flakes(p + 8., .46, t * .34, .35) * .8;`

export const theChristmasBoyfriend: Scene = {
  back: `
    vec3 c = mix(vec3(.03, .10, .09), vec3(.02, .04, .10), smoothstep(-.3, 1.4, p.y)); c += vec3(1., .6, .25) * .3 * glow(p, vec2(.0, .0), .9);
    c = mix(c, vec3(.02, .13, .08), firs(p, -.6, 1.5, .44, 2.)); c = mix(c, vec3(.01, .07, .045), firs(p + .2, -.9, 1.5, .52, 6.));
    return c + bokeh(p, .27, .75, vec3(1., .72, .28), vec3(1., .32, .16)) * .55;`,
  people: [
    {
      x: 0.38,
      y: 0.52,
      size: 0.42,
      male: true,
      yaw: -0.35,
      headTilt: 0.1,
      hair: 'tousled',
      hairColor: [0.14, 0.07, 0.03],
      outfit: 'pullover',
      cloth: [0.04, 0.2, 0.12],
      beard: 0.65,
      smile: 0.8,
    },
    {
      x: -0.32,
      y: 0.28,
      size: 0.41,
      yaw: 0.32,
      headTilt: -0.12,
      hair: 'long',
      hairColor: [0.38, 0.11, 0.03],
      outfit: 'pullover',
      cloth: [0.62, 0.05, 0.05],
      lips: [0.6, 0.08, 0.08],
      smile: 0.9,
      eyes: [0.1, 0.2, 0.1],
    },
  ],
  front: `${snow} return vec4(1., 1., 1., min(s, 1.) * .92);`,
  light: {
    key: [-0.45, 0.35, 0.9],
    keyLight: [1.35, 0.98, 0.62],
    rim: [0.8, 0.5, -0.5],
    rimLight: [1.9, 1.2, 0.6],
    fill: [0.06, 0.08, 0.1],
  },
  shade: '#03130d',
  lettering: {
    font: 'Marck Script',
    contrast: 1.1,
    colors: ['#ffffff', '#ffe2a6'],
    from: -1.36,
    to: -0.66,
    maxLines: 3,
    glow: 'rgba(140,10,10,.8)',
  },
}

const ryder: Actor = {
  x: 0.12,
  y: 0.46,
  size: 0.46,
  male: true,
  yaw: 0.12,
  headYaw: -0.2,
  hair: 'tousled',
  hairColor: [0.36, 0.2, 0.08],
  outfit: 'pullover',
  cloth: [0.02, 0.2, 0.38],
  smile: 0.7,
  eyes: [0.08, 0.24, 0.34],
}

export const troubleWearsEleven: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.43) / 2.86, vec3(.62, .90, .97), vec3(.16, .52, .72), vec3(.02, .10, .22));
    for (int i = 0; i < 5; i++) { vec2 at = vec2(-1.1 + .55 * float(i), 1.22); c += vec3(.85, .97, 1.) * (.5 * halo(p, at, .05) + .30 * smoothstep(.25, .0, abs((p.x - at.x) - (at.y - p.y) * .22 * (float(i) - 2.)) / (.1 + .35 * max(at.y - p.y, 0.))) * smoothstep(-.5, 1.2, p.y) * step(p.y, at.y)); }
    return c + .06 * fbm(p * vec2(2., 12.));`,
  people: [
    ryder,
    {
      x: -0.5,
      y: -0.16,
      size: 0.27,
      yaw: 0.6,
      headYaw: 0.35,
      hair: 'updo',
      hairColor: [0.07, 0.03, 0.02],
      outfit: 'dress',
      cloth: [0.9, 0.3, 0.45],
      lips: [0.65, 0.12, 0.2],
      skin: [0.62, 0.4, 0.28],
    },
  ],
  extras: (context) => {
    context.save()
    context.translate(0.2, -0.93)
    context.scale(0.0052, -0.0056)
    context.font = '100px Oswald'
    context.textAlign = 'center'
    context.fillStyle = 'rgba(235,248,255,.9)'
    context.fillText('11', 0, 0)
    context.restore()
  },
  front: `float s = flakes(p * vec2(.7, 1.) + 2., .16, -t * .2, .5) + flakes(p, .07, -t * .3, .4); return vec4(1., 1., 1., s * smoothstep(.5, -.9, p.y));`,
  light: {
    key: [-0.5, 0.7, 0.7],
    keyLight: [1.15, 1.15, 1.15],
    rim: [0.85, 0.6, -0.35],
    rimLight: [1.0, 2.1, 2.6],
    fill: [0.08, 0.14, 0.18],
  },
  shade: '#02192e',
  lettering: {
    font: 'Oswald',
    upper: true,
    colors: ['#ffffff', '#c9f2ff'],
    from: -1.34,
    to: -0.66,
    slant: 0.12,
    glow: 'rgba(0,40,80,.9)',
  },
}

export const brideOfTheWinterKing: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.43) / 2.86, vec3(.86, .95, 1.), vec3(.50, .75, .93), vec3(.10, .24, .46));
    float a = fbm(vec2(p.x * 1.6 + 3., p.y * .4)); c += vec3(.2, .9, .8) * .45 * smoothstep(.4, .75, a) * smoothstep(.1, 1.2, p.y);
    for (int i = 0; i < 9; i++) { float x = -1.2 + .3 * float(i), h = .25 + .95 * hash(vec2(float(i), 4.)) * (1.2 - abs(x) * .4), w = .13 * (1. - (p.y + .5) / (h + .5)); float d = abs(p.x - x - .04 * hash(vec2(float(i), 9.))) - w;
      c = mix(c, mix(vec3(.70, .88, .98), vec3(.26, .48, .72), step(0., p.x - x)) * (.8 + .3 * p.y), smoothstep(.004, -.004, d) * step(p.y, h) * .8); }
    return c;`,
  people: [
    {
      x: 0.16,
      y: 0.78,
      size: 0.41,
      male: true,
      yaw: 0.2,
      hair: 'straight',
      hairColor: [0.72, 0.8, 0.88],
      outfit: 'cloak',
      cloth: [0.1, 0.2, 0.34],
      cloth2: [0.05, 0.08, 0.14],
      wears: 'crown',
      skin: [0.72, 0.62, 0.62],
      eyes: [0.35, 0.6, 0.85],
    },
    {
      x: -0.24,
      y: -0.14,
      size: 0.37,
      yaw: -0.3,
      headYaw: 0.2,
      hair: 'curls',
      hairColor: [0.5, 0.12, 0.03],
      outfit: 'cloak',
      cloth: [0.72, 0.78, 0.84],
      cloth2: [0.5, 0.5, 0.55],
      lips: [0.6, 0.1, 0.1],
      skin: [0.84, 0.62, 0.54],
    },
  ],
  front: `${`float s = flakes(p, .09, t * .14, .5) * .8 + flakes(p + 3., .2, t * .22, .4) + flakes(p + 8., .4, t * .34, .3) * .7;`} return vec4(1., 1., 1., min(s, 1.) * .9);`,
  light: {
    key: [-0.55, 0.6, 0.75],
    keyLight: [1.05, 1.12, 1.25],
    rim: [0.85, 0.5, -0.4],
    rimLight: [1.2, 2.0, 2.8],
    fill: [0.1, 0.15, 0.22],
  },
  shade: '#0a2748',
  lettering: {
    font: 'Cinzel',
    cyrillic: 'Playfair Display',
    upper: true,
    colors: ['#ffffff', '#bfe6ff'],
    from: -1.34,
    to: -0.72,
    glow: 'rgba(10,50,110,.95)',
  },
}
