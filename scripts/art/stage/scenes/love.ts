import type { Scene } from '../scene'

export const theWrongGroom: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.43) / 2.86, vec3(.45, .20, .24), vec3(.86, .62, .62), vec3(.97, .86, .83));
    c *= .92 + .10 * cloth(p, 7., 3.);
    return c + bokeh(p, .30, .5, vec3(1., .85, .65), vec3(1., .7, .7)) * .28;`,
  people: [
    {
      x: 0.5,
      y: 0.62,
      size: 0.33,
      male: true,
      yaw: -0.5,
      hair: 'short',
      hairColor: [0.1, 0.05, 0.03],
      outfit: 'suit',
      cloth: [0.1, 0.07, 0.08],
      cloth2: [0.8, 0.78, 0.76],
      tie: [0.5, 0.2, 0.24],
      blur: 5,
      opacity: 0.95,
    },
    {
      x: -0.16,
      y: 0.3,
      size: 0.52,
      yaw: 0.42,
      headYaw: -0.3,
      headTilt: 0.06,
      hair: 'long',
      hairColor: [0.2, 0.1, 0.045],
      outfit: 'dress',
      cloth: [0.6, 0.3, 0.34],
      lips: [0.5, 0.07, 0.09],
      eyes: [0.12, 0.2, 0.16],
    },
  ],
  front: `
    float petals = flakes(p + 4., .42, t * .08, .4); return vec4(vec3(1., .84, .84), petals * .75);`,
  light: {
    key: [-0.5, 0.55, 0.85],
    keyLight: [1.15, 0.95, 0.88],
    rim: [0.9, 0.4, -0.4],
    rimLight: [1.6, 1.1, 0.9],
    fill: [0.16, 0.11, 0.11],
  },
  shade: '#4a1620',
  lettering: {
    font: 'Marck Script',
    contrast: 1.1,
    colors: ['#ffffff', '#ffe3df'],
    from: -1.36,
    to: -0.62,
    maxLines: 3,
    glow: 'rgba(70,10,25,.85)',
  },
}

export const lastSummerAtLakeWren: Scene = {
  back: `
    float water = step(p.y, -.42); vec2 q = water > .5 ? vec2(p.x + .015 * sin(p.y * 60. + t) / (1. + 2. * abs(p.y + .42)), -.84 - p.y) : p;
    vec3 c = ramp((q.y + .5) / 1.9, vec3(1., .62, .25), vec3(.86, .32, .34), vec3(.20, .13, .36));
    c += vec3(1., .72, .35) * (.9 * glow(q, vec2(0., -.12), .42) + smoothstep(.205, .195, length(q - vec2(0., -.12))));
    float clouds = smoothstep(.52, .75, fbm(q * vec2(1.1, 4.) + 7.)); c = mix(c, vec3(1., .55, .42), clouds * .45 * smoothstep(-.2, .6, q.y));
    float hills = -.40 + .20 * mountains(q.x, 3., 1.3) - .10; c = mix(c, vec3(.28, .10, .22), smoothstep(.004, -.004, q.y - hills) * .92);
    c = mix(c, vec3(.10, .035, .10), firs(q, -.44, .20, .06, 4.));
    if (water > .5) c = c * vec3(.72, .62, .74) + vec3(1., .6, .3) * .5 * smoothstep(.6, 1., noise(vec2(p.x * 6., p.y * 70. + t * .5))) * glow(p, vec2(0., -.8), .5);
    return c;`,
  people: [
    {
      x: -0.5,
      y: 0.42,
      size: 0.42,
      yaw: 1.05,
      hair: 'long',
      hairColor: [0.16, 0.075, 0.03],
      outfit: 'none',
      fade: [-0.5, 0.05],
      lids: 0.8,
      lips: [0.55, 0.2, 0.17],
      smile: 0.4,
    },
    {
      x: 0.52,
      y: 0.5,
      size: 0.42,
      male: true,
      yaw: -1.05,
      hair: 'tousled',
      hairColor: [0.2, 0.1, 0.04],
      outfit: 'none',
      fade: [-0.5, 0.05],
      smile: 0.4,
    },
  ],
  extras: (context) => {
    context.fillStyle = '#140712'
    context.beginPath()
    context.moveTo(-0.6, -2.5)
    context.lineTo(-0.07, -0.62)
    context.lineTo(0.07, -0.62)
    context.lineTo(0.6, -2.5)
    context.fill()
    const sitting = (x: number, hair: number, lean: number) => {
      context.beginPath()
      context.ellipse(x, -0.58, 0.045, 0.07, lean, 0, 7)
      context.fill()
      context.beginPath()
      context.ellipse(x + lean * 0.1, -0.478, 0.024 + hair, 0.032 + hair, 0, 0, 7)
      context.fill()
    }
    sitting(-0.035, 0.006, -0.1)
    sitting(0.042, 0, 0.12)
  },
  light: {
    key: [0, -0.1, 0.5],
    keyLight: [0.55, 0.26, 0.22],
    rim: [0, 0.05, -0.6],
    rimLight: [4, 1.9, 0.7],
    fill: [0.13, 0.07, 0.13],
  },
  shade: '#1a0716',
  lettering: {
    font: 'Marck Script',
    contrast: 1.1,
    colors: ['#fff8e6', '#ffd28a'],
    from: -1.36,
    to: -0.68,
    glow: 'rgba(50,5,30,.9)',
  },
}

export const midnightAtHotelAurelia: Scene = {
  back: `
    vec3 c = mix(vec3(.05, .004, .03), vec3(.30, .02, .13), cloth(p, 12., 4.) * .7);
    c += vec3(1., .12, .42) * (.85 * glow(p, vec2(.0, .55), .34) + .25 * glow(p, vec2(.0, .55), .95));
    c += vec3(1., .3, .6) * 1.1 * smoothstep(.02, .004, abs(length((p - vec2(0., .55)) * vec2(1., .80)) - .80));
    return c;`,
  people: [
    {
      x: -0.43,
      y: 0.5,
      size: 0.44,
      yaw: 1.22,
      headTilt: -0.08,
      hair: 'long',
      hairColor: [0.05, 0.02, 0.02],
      outfit: 'dress',
      cloth: [0.5, 0.02, 0.1],
      lids: 0.12,
      lips: [0.6, 0.03, 0.08],
    },
    {
      x: 0.46,
      y: 0.58,
      size: 0.45,
      male: true,
      yaw: -1.22,
      roll: 0.07,
      hair: 'short',
      outfit: 'open shirt',
      cloth: [0.012, 0.01, 0.015],
      cloth2: [0.5, 0.4, 0.45],
      beard: 0.55,
      lids: 0.12,
    },
  ],
  light: {
    key: [0.0, 0.35, 0.75],
    keyLight: [1.15, 0.6, 0.62],
    rim: [0, 0.35, -0.5],
    rimLight: [3.4, 0.5, 1.3],
    fill: [0.05, 0.012, 0.04],
  },
  shade: '#16010c',
  lettering: {
    font: 'Playfair Italic',
    colors: ['#ffffff', '#ffc3dc'],
    from: -1.34,
    to: -0.66,
    glow: '#ff1f78',
  },
}

export const saltOnYourSkin: Scene = {
  back: `
    float h = -.18; vec3 sky = ramp((p.y - h) / 1.7, vec3(1., .72, .55), vec3(.98, .52, .46), vec3(.30, .45, .62));
    sky += vec3(1., .8, .55) * .8 * glow(p, vec2(.72, -.08), .35);
    float d = h - p.y, wave = fbm(vec2(p.x * 3. / (d + .25), 9. * log(d + .08) + t * .3)); vec3 sea = mix(vec3(.03, .34, .38), vec3(.25, .75, .70), wave);
    sea += vec3(1., .7, .5) * smoothstep(.55, .8, noise(vec2(p.x * 9. / (d + .2), 26. * log(d + .06) + t))) * glow(p, vec2(.6, -.5), .7) * .8;
    return mix(sky, sea, smoothstep(-.004, .004, d));`,
  people: [
    {
      x: 0.3,
      y: 0.53,
      size: 0.44,
      male: true,
      yaw: -1.0,
      pitch: 0.28,
      roll: 0.2,
      hair: 'slick',
      hairColor: [0.03, 0.02, 0.015],
      outfit: 'none',
      skin: [0.58, 0.36, 0.24],
      beard: 0.55,
      lids: 0.05,
    },
    {
      x: -0.24,
      y: 0.42,
      size: 0.45,
      yaw: 0.55,
      pitch: -0.3,
      roll: 0.12,
      hair: 'long',
      hairColor: [0.12, 0.05, 0.025],
      outfit: 'none',
      lids: 0,
      lips: [0.6, 0.2, 0.17],
    },
  ],
  light: {
    key: [0.75, 0.4, 0.55],
    keyLight: [1.5, 1.0, 0.72],
    rim: [-0.9, 0.4, -0.3],
    rimLight: [0.5, 1.2, 1.25],
    fill: [0.09, 0.13, 0.15],
  },
  shade: '#04282d',
  lettering: {
    font: 'Playfair Italic',
    colors: ['#ffffff', '#d6fff6'],
    from: -1.34,
    to: -0.62,
    glow: 'rgba(0,40,50,.75)',
  },
}
