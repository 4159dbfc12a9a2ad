import { placeOn } from '../people'
import type { Actor, Scene } from '../scene'
import { sparkle } from '../sparkle'

export const vowsForMyEnemy: Scene = {
  back: `
    float w = cloth(p, 9., 2.), v = cloth(p * vec2(1., .7) + .3, 23., 5.);
    vec3 c = mix(vec3(.10, .004, .012), vec3(.62, .03, .05), w * .75 + v * .15) * (.35 + .9 * glow(p, vec2(0., .45), 1.2));
    return c + vec3(.9, .25, .10) * .18 * glow(p, vec2(.0, .75), .6);`,
  people: [
    {
      x: 0.32,
      y: 0.5,
      size: 0.4,
      male: true,
      yaw: 1.0,
      hair: 'slick',
      outfit: 'suit',
      cloth: [0.012, 0.012, 0.014],
      cloth2: [0.4, 0.38, 0.38],
      beard: 0.5,
    },
    {
      x: -0.3,
      y: 0.4,
      size: 0.38,
      yaw: -0.95,
      hair: 'updo',
      hairColor: [0.05, 0.025, 0.02],
      outfit: 'dress',
      cloth: [0.72, 0.66, 0.62],
      lips: [0.55, 0.02, 0.04],
    },
  ],
  front: `
    float petals = flakes(p * vec2(1., 1.2), .34, t * .12 + 3., .35);
    return vec4(vec3(.85, .05, .07), petals * .9 * smoothstep(-1.0, -.2, p.y));`,
  light: {
    key: [-0.6, 0.6, 0.65],
    keyLight: [1.3, 0.95, 0.8],
    rim: [0.5, 0.5, -0.7],
    rimLight: [2.6, 0.5, 0.3],
    fill: [0.08, 0.01, 0.015],
  },
  shade: '#120004',
  lettering: {
    font: 'Playfair Display',
    upper: true,
    colors: ['#ffffff', '#f3c9b8'],
    from: -1.34,
    to: -0.68,
  },
}

export const collateralHeart: Scene = {
  back: `
    float smoke = fbm(p * 1.7 + vec2(t * .05, -t * .08)); vec3 c = mix(vec3(.004, .018, .016), vec3(.02, .22, .17), smoke * smoke * 1.6);
    return c * (.3 + 1.1 * glow(p, vec2(.75, .6), 1.)) + vec3(.05, .5, .36) * .25 * glow(p, vec2(.95, .8), .5);`,
  people: [
    {
      x: 0.12,
      y: 0.3,
      size: 0.74,
      male: true,
      yaw: -0.42,
      pitch: 0.1,
      hair: 'tousled',
      outfit: 'open shirt',
      beard: 0.75,
      cloth: [0.01, 0.012, 0.012],
      cloth2: [0.03, 0.035, 0.035],
      eyes: [0.1, 0.26, 0.2],
      lids: 0.7,
    },
  ],
  front: `
    float smoke = fbm(p * vec2(1.3, 1.9) + vec2(-t * .07, t * .03) + 5.);
    return vec4(.05, .30, .24, smoothstep(.45, .9, smoke) * .5 * smoothstep(.3, -.7, p.y));`,
  light: {
    key: [-0.95, 0.25, 0.12],
    keyLight: [1.5, 1.15, 0.85],
    rim: [0.9, 0.35, -0.35],
    rimLight: [0.3, 2.2, 1.5],
    fill: [0.004, 0.015, 0.013],
  },
  shade: '#000605',
  lettering: {
    font: 'Playfair Display',
    upper: true,
    colors: ['#eafff5', '#6fd8b0'],
    from: -1.34,
    to: -0.74,
    tracking: 0.01,
  },
}

const celeste: Actor = {
  x: -0.2,
  y: 0.28,
  size: 0.42,
  yaw: 0.3,
  headYaw: -0.15,
  hair: 'updo',
  hairColor: [0.42, 0.25, 0.1],
  outfit: 'dress',
  cloth: [0.03, 0.07, 0.2],
  lips: [0.55, 0.08, 0.08],
  eyes: [0.1, 0.2, 0.3],
}

export const guardingMissAshford: Scene = {
  back: `
    vec3 c = mix(vec3(.03, .06, .11), vec3(.14, .24, .34), smoothstep(-.8, 1.2, p.y + .3 * fbm(p * 2.)));
    c += bokeh(p + 3., .42, .5, vec3(.6, .8, 1.), vec3(1., .7, .35)) * .5;
    return c + vec3(.9, .95, 1.) * (.8 * halo(p, vec2(-.85, .95), .10) + .6 * halo(p, vec2(.9, 1.2), .08) + .5 * halo(p, vec2(-.4, 1.3), .05));`,
  people: [
    {
      x: 0.42,
      y: 0.62,
      size: 0.42,
      male: true,
      yaw: 0.75,
      hair: 'short',
      hairColor: [0.03, 0.02, 0.015],
      outfit: 'suit',
      beard: 0.4,
      cloth: [0.012, 0.014, 0.02],
      cloth2: [0.4, 0.42, 0.45],
      blur: 1.2,
    },
    celeste,
  ],
  extras: (context) => {
    for (const side of [-0.78, 0.78]) {
      for (const drop of [0.34, 0.42, 0.52]) {
        const [x, y] = placeOn(celeste, [side, -drop, -0.05])
        if (side < 0) sparkle(context, x, y, 0.02 + drop * 0.03, '#dff0ff')
      }
    }
  },
  front: `return vec4(.75, .86, 1., (rain(p, .045, t * 2.6, .55) * .28 + rain(p * .7 + 2., .05, t * 3.4, .35) * .35));`,
  light: {
    key: [-0.7, 0.45, 0.6],
    keyLight: [1.15, 1.12, 1.15],
    rim: [0.9, 0.35, -0.45],
    rimLight: [2.3, 1.3, 0.5],
    fill: [0.04, 0.06, 0.1],
  },
  shade: '#050a12',
  lettering: {
    font: 'Oswald',
    upper: true,
    colors: ['#ffffff', '#a9c8e4'],
    from: -1.34,
    to: -0.7,
    tracking: 0.03,
  },
}

export const someoneSleepsUpstairs: Scene = {
  back: `
    vec2 g = vec2(p.x / .42, (p.y + .1) / .50), i = floor(g), f = fract(g); vec3 wall = vec3(.016, .052, .058) * (.7 + .5 * fbm(p * 5.));
    float pane = step(.20, f.x) * step(f.x, .80) * step(.16, f.y) * step(f.y, .84), bar = step(.03, abs(f.x - .5)) * step(.015, abs(f.y - .55));
    bool lit = i == vec2(0., 1.); vec3 light = vec3(1., .80, .22);
    float man = smoothstep(.012, 0., min(length((f - vec2(.52, .56)) * vec2(.42, .50)) - .062, max(abs((f.x - .52) * .42) - .10 + .06 * smoothstep(.25, .48, f.y), f.y - .48)));
    vec3 c = mix(wall, lit ? light * (1. - .97 * man) * (.75 + .25 * f.y) : vec3(.025, .08, .09) + .04 * hash(i), pane * bar);
    return c + light * .20 * glow(p, vec2(.21, .64), .42) * (lit ? 0. : 1.);`,
  people: [
    {
      x: -0.12,
      y: -0.2,
      size: 0.46,
      yaw: 0.45,
      pitch: -0.38,
      hair: 'long',
      hairColor: [0.05, 0.03, 0.02],
      outfit: 'pullover',
      cloth: [0.1, 0.16, 0.17],
      lips: [0.45, 0.16, 0.14],
      lids: 1,
      gaze: [0.08, 0.14],
    },
  ],
  light: {
    key: [0.35, 0.9, 0.3],
    keyLight: [1.7, 1.25, 0.4],
    rim: [-0.9, 0.2, -0.3],
    rimLight: [0.15, 0.7, 0.75],
    fill: [0.01, 0.035, 0.04],
  },
  shade: '#010808',
  lettering: { font: 'Oswald', upper: true, colors: ['#ffe46b', '#e8b41f'], from: -1.34, to: -0.8 },
}

const vera: Actor = {
  x: 0.04,
  y: 0.36,
  size: 0.54,
  yaw: 0.24,
  headYaw: -0.1,
  hair: 'bob',
  hairColor: [0.015, 0.012, 0.012],
  outfit: 'dress',
  cloth: [0.008, 0.008, 0.01],
  lips: [0.62, 0.01, 0.03],
  wears: 'hat',
  tie: [0.012, 0.012, 0.014],
  skin: [0.82, 0.62, 0.52],
  lids: 0.75,
}

export const theWidowWoreDiamonds: Scene = {
  back: `float s = fbm(p * 1.4 + vec2(t * .03, 0.)); return mix(vec3(.012), vec3(.16, .17, .19), s * s * 1.3) * (.25 + glow(p, vec2(-.5, .6), .9));`,
  people: [vera],
  extras: (context) => {
    for (let row = 0; row < 2; row++) {
      for (let i = -9 + row; i <= 9 - row; i++) {
        const a = i / (10.5 - row * 0.4)
        const at = placeOn(vera, [
          Math.sin(a * 1.35) * 0.62,
          -1.66 - row * 0.17 - (0.2 + row * 0.1) * Math.cos(a * 1.5),
          0.2,
        ])
        sparkle(context, at[0], at[1], 0.013 + 0.011 * ((i * 7 + row * 5 + 90) % 3), '#f2f8ff')
      }
    }
  },
  light: {
    key: [-0.75, 0.3, 0.55],
    keyLight: [1.7, 1.55, 1.45],
    rim: [0.95, 0.2, -0.4],
    rimLight: [0.7, 0.8, 1.0],
    fill: [0.01, 0.01, 0.013],
  },
  shade: '#000000',
  lettering: {
    font: 'DM Serif Display',
    cyrillic: 'Playfair Display',
    colors: ['#ffffff', '#b9c6d4'],
    from: -1.34,
    to: -0.76,
  },
}
