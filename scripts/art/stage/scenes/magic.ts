import { placeOn } from '../people'
import type { Actor, Scene } from '../scene'

export const aGovernessForTheDuke: Scene = {
  back: `
    vec3 c = mix(vec3(.028, .026, .014), vec3(.10, .085, .045), cloth(p, 5., 1.) * .5 + .3 * fbm(p * 3.));
    vec2 w = p - vec2(-.42, .72); float pane = step(abs(w.x), .34) * step(-.62, w.y) * step(w.y, .42 + .30 * sqrt(max(0., 1. - w.x * w.x / .1156)));
    float bars = step(.012, abs(fract(w.x / .226 + .5) - .5) * .226) * step(.010, abs(fract(w.y / .28) - .5) * .28);
    c = mix(c, (vec3(.20, .27, .30) + .35 * halo(w, vec2(.08, .25), .09)) * (.55 + .45 * fbm(p * 2. + 4.)), pane * bars * .8);
    return c + vec3(1., .55, .15) * .22 * glow(p, vec2(-.15, -.45), .75);`,
  people: [
    {
      x: 0.42,
      y: 0.68,
      size: 0.4,
      male: true,
      yaw: -0.5,
      hair: 'tousled',
      hairColor: [0.03, 0.02, 0.015],
      outfit: 'cravat',
      cloth: [0.05, 0.035, 0.025],
      cloth2: [0.5, 0.46, 0.38],
      blur: 1.5,
    },
    {
      x: -0.22,
      y: 0.26,
      size: 0.43,
      yaw: 0.35,
      headYaw: 0.1,
      hair: 'updo',
      hairColor: [0.14, 0.06, 0.025],
      outfit: 'cravat',
      cloth: [0.06, 0.1, 0.055],
      cloth2: [0.6, 0.55, 0.42],
      lips: [0.5, 0.17, 0.14],
      gaze: [0.1, 0],
    },
  ],
  extras: (context) => {
    const flame = context.createRadialGradient(-0.02, -0.53, 0, -0.02, -0.53, 0.5)
    flame.addColorStop(0, 'rgba(255,196,96,.75)')
    flame.addColorStop(0.25, 'rgba(255,140,40,.25)')
    flame.addColorStop(1, 'rgba(255,120,20,0)')
    context.globalCompositeOperation = 'lighter'
    context.fillStyle = flame
    context.fillRect(-0.6, -1.1, 1.2, 1.2)
    context.globalCompositeOperation = 'source-over'
    context.fillStyle = '#d8c9a4'
    context.fillRect(-0.052, -1.2, 0.064, 0.6)
    context.fillStyle = '#fff3c4'
    context.beginPath()
    context.ellipse(-0.02, -0.52, 0.021, 0.062, 0, 0, 7)
    context.fill()
  },
  light: {
    key: [0.25, -0.45, 0.8],
    keyLight: [1.25, 0.74, 0.36],
    rim: [-0.9, 0.5, -0.3],
    rimLight: [0.5, 0.75, 0.85],
    fill: [0.03, 0.028, 0.02],
  },
  shade: '#0a0803',
  lettering: { font: 'Playfair Italic', colors: ['#fff4d6', '#d3a95c'], from: -1.34, to: -0.72 },
}

const wolf: Actor = {
  x: -0.08,
  y: 0.64,
  size: 0.8,
  hair: 'wolf',
  yaw: 0.24,
  pitch: 0.1,
  hairColor: [0.2, 0.22, 0.3],
  eyes: [2.4, 1.7, 0.4],
  fade: [-0.5, 0.2],
  light: { key: [-0.6, 0.4, 0.75], keyLight: [0.3, 0.4, 0.8], rim: [0.5, 0.8, -0.6] },
}

export const moonbound: Scene = {
  back: `
    vec3 c = ramp((p.y + 1.43) / 2.86, vec3(.05, .07, .20), vec3(.10, .15, .42), vec3(.02, .03, .12)); c += stars(p, .4);
    vec2 m = p - vec2(.02, .62); float r = length(m) / .86, disc = smoothstep(1., .985, r); float craters = fbm(m * 2.6 + 4.) * .6 + .4 * fbm(m * 7.);
    c += vec3(.35, .48, 1.) * .7 * exp(-max(0., r - 1.) * 3.5) * (1. - disc);
    c = mix(c, vec3(.86, .92, 1.) * (.62 + .70 * craters) * (1. - .15 * r * r), disc);
    float cloud = fbm(vec2(p.x * 1.1 + t * .03, p.y * 3.6)); c = mix(c, vec3(.10, .14, .36), smoothstep(.56, .82, cloud) * .6);
    c = mix(c, vec3(.03, .045, .13), firs(p, -.75, .95, .17, 3.)); return mix(c, vec3(.012, .018, .06), firs(p + .05, -1.0, .85, .23, 7.));`,
  people: [
    wolf,
    {
      x: 0.02,
      y: -0.18,
      size: 0.4,
      yaw: -0.2,
      headYaw: 0.12,
      pitch: 0.05,
      hair: 'long',
      hairColor: [0.05, 0.045, 0.06],
      outfit: 'cloak',
      cloth: [0.16, 0.02, 0.05],
      cloth2: [0.03, 0.02, 0.04],
      eyes: [0.28, 0.36, 0.55],
      lips: [0.42, 0.03, 0.08],
      lids: 0.78,
    },
  ],
  light: {
    key: [-0.6, 0.5, 0.6],
    keyLight: [0.9, 0.98, 1.25],
    rim: [0.7, 0.6, -0.6],
    rimLight: [1.4, 1.8, 3.2],
    fill: [0.03, 0.04, 0.1],
  },
  front: `float fog = fbm(p * vec2(1.2, 2.4) + vec2(t * .05, 0.)); return vec4(.20, .28, .62, fog * .6 * smoothstep(-.3, -1.0, p.y));`,
  extras: (context) => {
    for (const side of [-0.205, 0.205]) {
      const [x, y] = placeOn(wolf, [side, 0.17, 0.53])
      const glow = context.createRadialGradient(x, y, 0, x, y, 0.2)
      glow.addColorStop(0, 'rgba(255,214,110,.55)')
      glow.addColorStop(1, 'rgba(255,190,60,0)')
      context.globalCompositeOperation = 'lighter'
      context.fillStyle = glow
      context.fillRect(x - 0.2, y - 0.2, 0.4, 0.4)
    }
  },
  shade: '#03040f',
  lettering: {
    font: 'Cinzel',
    cyrillic: 'Playfair Display',
    upper: true,
    colors: ['#ffffff', '#9db4ff'],
    from: -1.3,
    to: -0.86,
    tracking: 0.04,
    maxLines: 2,
    glow: 'rgba(60,90,255,.8)',
  },
}

/** A second cover: the wolf alone, under a red moon. */
export const moonboundWolf: Scene = {
  ...moonbound,
  back: moonbound.back
    .replace('vec3(.86, .92, 1.)', 'vec3(1., .34, .20)')
    .replace('vec3(.35, .48, 1.)', 'vec3(1., .18, .12)')
    .replace(
      'vec3(.05, .07, .20), vec3(.10, .15, .42), vec3(.02, .03, .12)',
      'vec3(.14, .02, .06), vec3(.30, .04, .08), vec3(.05, .01, .04)',
    ),
  people: [{ ...wolf, x: 0, y: 0.3, size: 0.95, yaw: -0.3, fade: [-1, -0.5] }],
  extras: undefined,
  front: undefined,
  light: { ...moonbound.light, rimLight: [3.4, 0.8, 0.5] },
  shade: '#0d0206',
  lettering: { ...moonbound.lettering, colors: ['#ffffff', '#ff9c86'], glow: 'rgba(255,50,20,.7)' },
}

export const sevenDaysBeforeYou: Scene = {
  back: `
    vec3 c = mix(vec3(.03, .13, .15), vec3(.34, .20, .07), smoothstep(1.3, .0, length(p - vec2(0., .42))));
    vec2 m = p - vec2(0., .42); float r = length(m), a = atan(m.x, m.y);
    float face = smoothstep(.875, .865, r); c = mix(c, vec3(.99, .83, .52) * (.72 + .34 * fbm(m * 3.)) * (1.05 - .45 * r), face);
    float rim = smoothstep(.03, .02, abs(r - .90)); c = mix(c, vec3(.26, .14, .05) * (1. + .8 * m.y), rim);
    float hour = abs(fract(a / 6.2832 * 12. + .5) - .5) * r * .52, minute = abs(fract(a / 6.2832 * 60. + .5) - .5) * r * .105;
    c = mix(c, vec3(.12, .06, .03), face * max(step(hour, .014) * step(.68, r) * step(r, .82), step(minute, .004) * step(.78, r) * step(r, .82)));
    float h = -t * .5; vec2 u = vec2(sin(1.05 + h / 12.), cos(1.05 + h / 12.)), v = vec2(sin(-.55 + h), cos(-.55 + h));
    float hands = min(max(abs(dot(m, vec2(u.y, -u.x))) - .022, max(-dot(m, u) - .1, dot(m, u) - .52)), max(abs(dot(m, vec2(v.y, -v.x))) - .014, max(-dot(m, v) - .12, dot(m, v) - .76)));
    c = mix(c, vec3(.09, .04, .02), smoothstep(.004, -.004, hands));
    return c;`,
  people: [
    {
      x: -0.42,
      y: 0.22,
      size: 0.41,
      yaw: 0.85,
      hair: 'bob',
      hairColor: [0.1, 0.04, 0.02],
      outfit: 'cloak',
      cloth: [0.5, 0.18, 0.05],
      cloth2: [0.6, 0.5, 0.35],
      lips: [0.55, 0.12, 0.1],
      gaze: [0.06, 0.04],
    },
    {
      x: 0.44,
      y: 0.36,
      size: 0.43,
      male: true,
      yaw: -0.85,
      hair: 'short',
      hairColor: [0.1, 0.055, 0.03],
      outfit: 'open shirt',
      cloth: [0.03, 0.12, 0.14],
      cloth2: [0.55, 0.5, 0.42],
      beard: 0.4,
      fade: [-0.55, 0.35],
    },
  ],
  front: `float s = flakes(p * vec2(1., .8) + 1., .06, -t * .10, .35) + flakes(p + 5., .13, -t * .16, .3); return vec4(1., .80, .42, s * smoothstep(-.6, .5, p.x + .2 * sin(p.y * 3.)) * .9);`,
  light: {
    key: [0, 0.55, 0.7],
    keyLight: [1.2, 0.85, 0.55],
    rim: [0, 0.6, -0.5],
    rimLight: [2.6, 1.7, 0.7],
    fill: [0.04, 0.07, 0.08],
  },
  shade: '#041416',
  lettering: {
    font: 'Fraunces',
    cyrillic: 'Playfair Display',
    colors: ['#fff6dd', '#f0b75a'],
    from: -1.34,
    to: -0.7,
  },
}

export const emberAndOath: Scene = {
  back: `
    vec2 m = p - vec2(.10, .62); vec2 g = p * 8. + .5 * vec2(fbm(p * 2.), fbm(p * 2. + 9.)); float near = 9.; vec2 cell;
    for (int k = 0; k < 9; k++) { vec2 i = floor(g) + vec2(k % 3 - 1, k / 3 - 1), o = i + .2 + .6 * hash2(i) - g; float d = dot(o, o); if (d < near) { near = d; cell = i; } }
    float scale = sqrt(near), lid = abs(m.y) - .46 * sqrt(max(0., 1. - m.x * m.x / .95)) + .05 * sin(m.x * 3.);
    vec3 c = mix(vec3(.34, .05, .015), vec3(.035, .008, .006), smoothstep(.1, .75, scale)) * (.5 + .8 * hash(cell)) * (.35 + 1.6 * exp(-max(lid, 0.) * 3.2));
    float r = length(m * vec2(1., .95)); float fibres = fbm(vec2(atan(m.x, m.y) * 9., r * 5.));
    vec3 iris = ramp(r / .52, vec3(1., .93, .35), vec3(1., .52, .06), vec3(.45, .06, .01)) * (.65 + .7 * fibres); iris *= smoothstep(.0, .035, abs(m.x) - .085 * sqrt(max(0., 1. - m.y * m.y / .2)));
    c = mix(c, iris, smoothstep(.012, -.012, lid) * smoothstep(.60, .56, r)); c = mix(c, vec3(.05, .008, .004), smoothstep(.012, -.012, lid) * smoothstep(.56, .60, r));
    return c * (1. - .7 * smoothstep(.05, .0, abs(lid)));`,
  people: [
    {
      x: -0.04,
      y: -0.3,
      size: 0.42,
      yaw: 0.32,
      headYaw: -0.2,
      hair: 'curls',
      hairColor: [0.05, 0.022, 0.015],
      outfit: 'cloak',
      cloth: [0.1, 0.05, 0.035],
      cloth2: [0.2, 0.1, 0.05],
      skin: [0.5, 0.3, 0.2],
      eyes: [0.45, 0.22, 0.04],
      lips: [0.42, 0.12, 0.09],
    },
  ],
  front: `float s = flakes(p + 2., .07, -t * .3, .4) + flakes(p, .15, -t * .42, .35) + .7 * flakes(p + 6., .3, -t * .6, .25); return vec4(1., .55 + .3 * s, .15, min(1., s * 1.1));`,
  light: {
    key: [0.45, 0.75, 0.35],
    keyLight: [2.6, 1.5, 0.7],
    rim: [-0.85, 0.4, -0.4],
    rimLight: [3.0, 0.9, 0.2],
    fill: [0.04, 0.012, 0.008],
  },
  shade: '#0c0201',
  lettering: {
    font: 'Cinzel',
    cyrillic: 'Playfair Display',
    upper: true,
    colors: ['#fff2b8', '#ff7a1f'],
    from: -1.34,
    to: -0.8,
    maxLines: 2,
    glow: 'rgba(255,80,0,.7)',
  },
}
