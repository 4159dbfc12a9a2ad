import type { Scene } from '../scene'

export const signedByTheBillionaire: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.4) / 2.8, vec3(.30, .15, .05), vec3(.05, .07, .16), vec3(.008, .012, .04));
    c += vec3(1., .62, .22) * .5 * glow(p, vec2(.35, -.25), .9);
    vec2 far = skyline(p, -.45, 1.25, .11, 3.), near = skyline(p + vec2(.03, 0.), -.8, 1.0, .17, 8.);
    c = mix(c, vec3(.045, .05, .095) + vec3(1., .70, .32) * far.x * .6, far.y * .85);
    c = mix(c, vec3(.02, .02, .045) + vec3(1., .74, .36) * near.x, near.y);
    return c + bokeh(p + vec2(0., .2), .36, .45, vec3(1., .62, .2), vec3(.9, .45, .15)) * .3 * smoothstep(1.2, -.6, p.y);`,
  people: [
    {
      x: -0.2,
      y: 0.5,
      size: 0.46,
      male: true,
      yaw: 0.3,
      hair: 'short',
      outfit: 'suit',
      beard: 0.4,
      cloth: [0.02, 0.024, 0.045],
      cloth2: [0.5, 0.52, 0.58],
      tie: [0.2, 0.12, 0.03],
      eyes: [0.1, 0.17, 0.24],
    },
    {
      x: 0.4,
      y: -0.12,
      size: 0.33,
      yaw: -0.7,
      headYaw: 0.3,
      hair: 'straight',
      hairColor: [0.16, 0.07, 0.03],
      outfit: 'dress',
      cloth: [0.55, 0.36, 0.09],
      lips: [0.5, 0.05, 0.07],
    },
  ],
  light: {
    key: [-0.9, 0.35, 0.3],
    keyLight: [1.25, 0.85, 0.5],
    rim: [0.95, 0.25, -0.35],
    rimLight: [2.2, 1.2, 0.4],
    fill: [0.035, 0.045, 0.1],
  },
  shade: '#04050d',
  lettering: {
    font: 'Cinzel',
    cyrillic: 'Playfair Display',
    upper: true,
    colors: ['#fff1c4', '#c98a2b'],
    from: -1.34,
    to: -0.7,
    tracking: 0.02,
  },
}

export const mrsHaleForThirtyDays: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.43) / 2.86, vec3(.10, .42, .42), vec3(.93, .55, .40), vec3(.98, .76, .56));
    float sun = smoothstep(.74, .73, length(p - vec2(0., -.12)));
    c = mix(c, vec3(1., .88, .68), sun * .85);
    float leaf = smoothstep(.52, .56, noise(vec2(atan(p.x + 1.2, p.y + .9) * 14., 2.)) * smoothstep(1.1, .2, length(p - vec2(-1.2, -.7))));
    return mix(c, vec3(.05, .30, .30), leaf * .5);`,
  people: [
    {
      x: 0.42,
      y: -0.08,
      size: 0.42,
      male: true,
      yaw: 0.5,
      headYaw: -0.75,
      headTilt: 0.12,
      hair: 'tousled',
      hairColor: [0.16, 0.08, 0.04],
      outfit: 'open shirt',
      cloth: [0.05, 0.22, 0.24],
      cloth2: [0.75, 0.72, 0.66],
      smile: 1,
    },
    {
      x: -0.36,
      y: -0.2,
      size: 0.4,
      yaw: -0.5,
      headYaw: 0.7,
      headTilt: -0.12,
      hair: 'curls',
      hairColor: [0.2, 0.07, 0.03],
      outfit: 'dress',
      cloth: [0.85, 0.62, 0.18],
      lips: [0.55, 0.08, 0.06],
      smile: 1,
    },
  ],
  light: {
    key: [-0.4, 0.6, 0.9],
    keyLight: [1.35, 1.1, 0.9],
    rim: [0.7, 0.5, -0.6],
    rimLight: [1.6, 1.0, 0.6],
    fill: [0.16, 0.14, 0.13],
  },
  shade: '#0d3a3c',
  lettering: {
    font: 'Fraunces',
    cyrillic: 'Playfair Display',
    colors: ['#fffdf4', '#fff0d8'],
    from: 0.62,
    to: 1.3,
    glow: 'rgba(150,50,20,.55)',
  },
}

export const boyfriendByContract: Scene = {
  back: `
    vec3 c = mix(vec3(.95, .22, .48), vec3(.99, .45, .60), smoothstep(-1.2, 1.2, p.y + p.x * .4));
    vec2 q = mat2(.97, .24, -.24, .97) * (p - vec2(.12, .35));
    float sheet = step(abs(q.x), .80) * step(abs(q.y), 1.02), lines = step(.62, fract(q.y * 9.)) * step(abs(q.x), .64 - .3 * step(.8, hash(vec2(floor(q.y * 9.), 3.))));
    c *= 1. - .35 * smoothstep(.12, 0., max(abs(q.x + .04) - .80, abs(q.y + .05) - 1.02));
    return mix(c, mix(vec3(1., .97, .93), vec3(.80, .72, .78), lines * .5), sheet);`,
  people: [
    {
      x: 0.26,
      y: 0.38,
      size: 0.43,
      male: true,
      yaw: -0.35,
      headTilt: -0.1,
      hair: 'short',
      hairColor: [0.03, 0.02, 0.02],
      outfit: 'suit',
      cloth: [0.07, 0.09, 0.2],
      cloth2: [0.85, 0.85, 0.88],
      tie: [0.8, 0.08, 0.25],
      smile: 0.8,
      skin: [0.6, 0.38, 0.26],
    },
    {
      x: -0.34,
      y: 0.16,
      size: 0.4,
      yaw: 0.35,
      headYaw: -0.2,
      headTilt: 0.16,
      hair: 'bob',
      hairColor: [0.05, 0.025, 0.02],
      outfit: 'pullover',
      cloth: [0.95, 0.7, 0.1],
      lips: [0.75, 0.04, 0.14],
      smile: 0.7,
      lids: 0.95,
    },
  ],
  light: {
    key: [-0.5, 0.5, 0.9],
    keyLight: [1.35, 1.2, 1.1],
    rim: [0.9, 0.3, -0.4],
    rimLight: [1.6, 0.5, 0.8],
    fill: [0.2, 0.15, 0.17],
  },
  shade: '#c3134f',
  lettering: {
    font: 'Jakarta',
    cyrillic: 'Oswald',
    upper: true,
    colors: ['#ffffff', '#fff3a8'],
    from: -1.34,
    to: -0.62,
    tracking: -0.02,
    glow: 'rgba(120,0,50,.6)',
  },
}

export const objectionMyLove: Scene = {
  back: `
    float side = p.x + p.y * .22; vec3 c = mix(vec3(.06, .16, .52), vec3(.78, .12, .13), smoothstep(-.012, .012, side));
    float column = abs(fract(p.x * 2.4) - .5); c *= .72 + .42 * smoothstep(.5, .1, column) + .10 * sin(p.x * 90.);
    c += vec3(1.) * .8 * smoothstep(.022, .0, abs(side)) ;
    return c * (.6 + .55 * glow(p, vec2(0., .1), 1.2));`,
  people: [
    {
      x: -0.52,
      y: 0.26,
      size: 0.47,
      yaw: 1.2,
      hair: 'updo',
      hairColor: [0.03, 0.02, 0.02],
      outfit: 'open shirt',
      cloth: [0.62, 0.6, 0.56],
      cloth2: [0.1, 0.2, 0.55],
      skin: [0.55, 0.34, 0.22],
      lips: [0.5, 0.06, 0.08],
    },
    {
      x: 0.54,
      y: 0.36,
      size: 0.48,
      male: true,
      yaw: -1.2,
      hair: 'slick',
      hairColor: [0.28, 0.15, 0.06],
      outfit: 'suit',
      cloth: [0.05, 0.055, 0.08],
      cloth2: [0.8, 0.8, 0.8],
      tie: [0.6, 0.05, 0.06],
    },
  ],
  light: {
    key: [0, 0.6, 0.85],
    keyLight: [1.2, 1.08, 1.0],
    rim: [0, 0.7, -0.6],
    rimLight: [1.6, 1.6, 1.8],
    fill: [0.1, 0.09, 0.12],
  },
  shade: '#0a0b22',
  lettering: { font: 'Oswald', upper: true, colors: ['#ffffff', '#f4e9d8'], from: -1.34, to: -0.72 },
}

const heiress = { hairColor: [0.09, 0.03, 0.02], lips: [0.55, 0.04, 0.14] } as const

export const theHeiressOnFloorNine: Scene = {
  back: `
    float s = p.y + p.x * .2; vec3 up = mix(vec3(.30, .14, .50), vec3(.07, .02, .16), smoothstep(.1, 1.5, p.y));
    vec3 down = mix(vec3(.42, .47, .56), vec3(.12, .14, .22), smoothstep(-.1, -1.5, p.y));
    vec3 c = s > 0. ? up + bokeh(p, .3, .5, vec3(.9, .7, 1.), vec3(1., .8, .5)) * .4 : down * (.85 + .15 * step(.06, abs(fract(p.x * 3.) - .5)) * step(.03, abs(fract(p.y * 3.) - .5)));
    return c;`,
  people: [
    {
      x: 0.02,
      y: 0.78,
      size: 0.38,
      yaw: 0.3,
      hair: 'curls',
      hairColor: [...heiress.hairColor],
      lips: [...heiress.lips],
      outfit: 'dress',
      cloth: [0.35, 0.1, 0.6],
      wears: 'crown',
      fade: [0.02, 0.3],
    },
    {
      x: -0.02,
      y: -0.78,
      size: 0.38,
      yaw: 0.3,
      roll: Math.PI,
      hair: 'updo',
      hairColor: [...heiress.hairColor],
      lips: [0.55, 0.3, 0.27],
      outfit: 'pullover',
      cloth: [0.16, 0.3, 0.42],
      fade: [-0.02, -0.3],
      light: { key: [0.5, -0.5, 0.8], rim: [-0.9, -0.3, -0.4], rimLight: [0.5, 0.9, 1.3] },
    },
  ],
  light: {
    key: [-0.6, 0.5, 0.7],
    keyLight: [1.25, 1.0, 0.95],
    rim: [0.9, 0.3, -0.4],
    rimLight: [1.4, 0.6, 2.2],
    fill: [0.07, 0.05, 0.12],
  },
  shade: '#1a0b33',
  lettering: {
    font: 'DM Serif Display',
    cyrillic: 'Playfair Display',
    colors: ['#ffffff', '#e3d2ff'],
    from: -0.3,
    to: 0.3,
    maxLines: 2,
    glow: 'rgba(30,5,60,.95)',
  },
}
