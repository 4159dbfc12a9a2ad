/*
 * Describes painted covers as plain data: GLSL text for the backdrop and sometimes for a layer in
 * front, actors with their poses and lights, and settings for the lettering. The GLSL strings are
 * function bodies that read the point p, and some also read t; a backdrop returns a vec3 and a
 * front layer a vec4 with its own alpha. Where shapes are easier to draw on a canvas, an actor
 * carries an extras callback that paints in scene units with y pointing up. One wolf actor and its
 * eye painter serve two scenes, and the second of these gets its backdrop by replacing colour text
 * in the first.
 */
import { placeOn } from '../people'
import type { Actor, Scene } from '../scene'

/**
 * The window is measured from w, so its arch, bars, moon and curtains move together. The arch
 * rises from .62 at the sides, where w.x is .42 and .1764 is its square, to .96 in the middle. The
 * light on the floor below p.y = -.42 repeats the bar spacing of .28 but computes it separately,
 * so a change to the panes has to be made in both places. The last glow, near (-.27, -.02),
 * belongs to the candle flame that extras paints at (-0.24, -0.01); move the two together.
 */
export const aGovernessForTheDuke: Scene = {
  back: `
    vec2 w = p - vec2(.12, .42); float top = .62 + .34 * sqrt(max(0., 1. - w.x * w.x / .1764)), pane = step(abs(w.x), .42) * step(-.82, w.y) * step(w.y, top);
    vec3 wall = mix(vec3(.10, .07, .05), vec3(.018, .014, .014), smoothstep(.3, 1.4, length(w))) * (.75 + .35 * cloth(p, 16., 1.));
    vec3 night = ramp((p.y + .4) / 1.7, vec3(.62, .74, .80), vec3(.24, .38, .50), vec3(.06, .12, .22)) * (.7 + .5 * fbm(p * vec2(1.3, 3.) + 4.));
    night += vec3(.9, .96, 1.) * (disc(w, vec2(.14, .42), .10) + .6 * glow(w, vec2(.14, .42), .36));
    night = mix(night, vec3(.05, .09, .13), firs(p, -.45, .55, .13, 8.) * .85);
    float bars = step(.009, abs(fract(w.x / .28 + .5) - .5) * .28) * step(.008, abs(fract(w.y / .30) - .5) * .30);
    vec3 c = mix(wall, night * mix(.06, 1., bars), pane);
    float drape = smoothstep(.02, -.02, abs(abs(w.x) - .53 - .05 * cos(w.y * 2.)) - .12) * step(-.85, w.y) * step(w.y, 1.05); c = mix(c, vec3(.20, .035, .03) * (.3 + cloth(p, 46., 2.)), drape * (1. - pane));
    float down = -.42 - p.y; if (down > 0.) { vec2 f = vec2((p.x - .12) / (1. + down * 1.1) - down * .10, down);
      c = vec3(.035, .024, .018) * (.7 + .6 * noise(vec2(f.x * 16., 1.))) + vec3(.42, .55, .64) * .75 * smoothstep(.03, -.03, abs(f.x) - .40) * mix(.35, 1., step(.02, abs(fract(f.x / .28 + .5) - .5) * .28)) * exp(-down * 1.7); }
    return c + vec3(1., .55, .18) * .30 * glow(p, vec2(-.27, -.02), .34);`,
  people: [
    {
      x: 0.3,
      y: 0.3,
      size: 0.051,
      male: true,
      yaw: 2.6,
      hair: 'tousled',
      outfit: 'cravat',
      cloth: [0.02, 0.02, 0.025],
    },
    {
      x: -0.36,
      y: 0.17,
      size: 0.049,
      yaw: 1.25,
      hair: 'updo',
      hairColor: [0.12, 0.05, 0.02],
      outfit: 'cravat',
      cloth: [0.09, 0.1, 0.05],
      // Paints the candle in scene coordinates, not relative to the actor, so a change to this
      // person's x or y does not carry the candle along. There is no save and restore here, which
      // is why the blend mode is set back by hand.
      extras: (context) => {
        const [x, y] = [-0.24, -0.01]
        const flame = context.createRadialGradient(x, y, 0, x, y, 0.22)
        flame.addColorStop(0, 'rgba(255,206,116,.95)')
        flame.addColorStop(0.2, 'rgba(255,150,50,.35)')
        flame.addColorStop(1, 'rgba(255,120,20,0)')
        context.globalCompositeOperation = 'lighter'
        context.fillStyle = flame
        // The square reaches 0.3 from the flame while the gradient ends at 0.22 with alpha 0, so
        // no edge of the square shows.
        context.fillRect(x - 0.3, y - 0.3, 0.6, 0.6)
        context.globalCompositeOperation = 'source-over'
        context.fillStyle = '#b9a57a'
        // With y upwards this stick runs from -0.10 to -0.025. The flame reaches down to -0.032,
        // so the two overlap slightly and leave no gap.
        context.fillRect(x - 0.008, y - 0.09, 0.016, 0.075)
        context.fillStyle = '#fff6d4'
        context.beginPath()
        // An end angle of 7 is more than a full turn of about 6.283, so the ellipse closes; the
        // same trick closes the pupils of the wolf.
        context.ellipse(x, y, 0.008, 0.022, 0, 0, 7)
        context.fill()
      },
      light: { key: [0.7, -0.1, 0.5], keyLight: [1.5, 0.75, 0.25] },
    },
  ],
  light: {
    key: [-0.8, 0.3, -0.5],
    keyLight: [1.3, 1.7, 2.0],
    rim: [0.8, 0.3, -0.5],
    rimLight: [1.3, 1.7, 2.0],
    fill: [0.02, 0.018, 0.016],
  },
  shade: '#0a0604',
  details: [
    { x: -0.32, y: 0.02, half: 0.3 },
    { x: 0.2, y: 0.1, half: 0.38 },
  ],
  lettering: { font: 'Playfair Italic', colors: ['#fff4d6', '#d3a95c'], from: -1.34, to: -0.76 },
}

/**
 * Kept apart from the scenes because drawWolfEyes needs the same position and pose that the scenes
 * use. Each scene spreads this object and adds the eyes as extras. The eye dimensions are fixed
 * numbers that do not read size, so a larger or smaller wolf needs them adjusted too.
 */
const wolf: Actor = {
  x: 0,
  y: 0.52,
  size: 0.78,
  hair: 'wolf',
  yaw: 0.16,
  pitch: 0.2,
  hairColor: [0.1, 0.115, 0.17],
  fade: [-0.35, 0.2],
  light: { key: [-0.35, 0.75, 0.55], keyLight: [0.3, 0.4, 0.85], fill: [0.1, 0.13, 0.28] },
}

/**
 * Paints each eye from back to front: halo, dark lids, iris, pupil. The order matters, since the
 * lids must cover the halo and their clip must be in place before the iris is filled.
 */
const drawWolfEyes = (context: CanvasRenderingContext2D) => {
  for (const side of [-1, 1]) {
    // The point is given relative to the wolf's head, and side mirrors it to the left or right.
    // placeOn turns it into the canvas position that becomes the origin for this eye.
    const [x, y] = placeOn(wolf, [side * 0.2, 0.17, 0.53])
    context.save()
    context.translate(x, y)
    // Mirroring comes before the rotation in the call order, so the tilt is mirrored as well. Both
    // outer corners then point upwards; with the two calls swapped, both eyes would lean the same
    // way.
    context.scale(side, 1)
    context.rotate(0.42)

    const halo = context.createRadialGradient(0, 0, 0, 0, 0, 0.17)
    halo.addColorStop(0, 'rgba(255,150,40,.42)')
    halo.addColorStop(1, 'rgba(255,140,30,0)')
    context.globalCompositeOperation = 'lighter'
    context.fillStyle = halo
    context.fillRect(-0.2, -0.2, 0.4, 0.4)
    // The lids need normal blending: in the additive mode their near-black fill would hardly
    // change what lies beneath.
    context.globalCompositeOperation = 'source-over'

    // The almond shape of the lids: first a dark rim, then the area in which the eye is drawn.
    for (const [size, isRim] of [
      [0.078, true],
      [0.064, false],
    ] as const) {
      const lids = new Path2D()
      // The path starts at the inner corner, runs over the upper lid to the outer corner and
      // returns along the lower lid. At size 0.064 the outer corner lies at (0.064, 0.0128), which
      // leaves 0.014 of the larger dark shape beyond it.
      lids.moveTo(-size, -0.012)
      lids.quadraticCurveTo(-0.2 * size, 0.62 * size, size, 0.2 * size)
      lids.quadraticCurveTo(0.1 * size, -0.72 * size, -size, -0.012)
      context.fillStyle = '#05060c'
      context.fill(lids)
      // Only the smaller almond becomes the clip, so iris and pupil stay inside the rim. The
      // restore at the end of the pass lifts it again; without that, the second eye would be cut
      // off by the first.
      if (!isRim) context.clip(lids)
    }
    const iris = context.createRadialGradient(0, -0.002, 0, 0, -0.002, 0.045)
    iris.addColorStop(0, '#fff0a8')
    iris.addColorStop(0.45, '#ffb52e')
    iris.addColorStop(0.85, '#d9660c')
    iris.addColorStop(1, '#3a1503')
    context.fillStyle = iris
    // Beyond the radius of 0.045 a canvas gradient continues with its last colour, so the corners
    // of the eye turn dark brown. The square reaches 0.1 each way and thus covers the whole clip.
    context.fillRect(-0.1, -0.1, 0.2, 0.2)
    context.fillStyle = '#070403'
    context.beginPath()
    context.arc(0, 0, 0.012, 0, 7)
    context.fill()
    context.restore()
  }
}

/**
 * The moon has its centre at (0, .60) and a radius of .80, and r is scaled so that its edge is at
 * 1. The firs leave an opening in the middle: the far row starts at |x| = .10, the near one at
 * .34. The colour literals here are also search keys for moonboundWolf. If one is edited, even in
 * its spacing, its replacement there finds nothing and silently leaves the blue tone in place, so
 * change both together.
 */
export const moonbound: Scene = {
  back: `
    vec3 c = ramp((p.y + .9) / 2.2, vec3(.16, .24, .56), vec3(.07, .11, .34), vec3(.012, .02, .09)); c += stars(p, .4);
    vec2 m = p - vec2(.0, .60); float r = length(m) / .80, disc = smoothstep(1., .985, r); float craters = fbm(m * 2.6 + 4.) * .6 + .4 * fbm(m * 7.);
    c += vec3(.35, .48, 1.) * .8 * exp(-max(0., r - 1.) * 3.5) * (1. - disc);
    c = mix(c, vec3(.86, .92, 1.) * (.62 + .70 * craters) * (1. - .15 * r * r), disc);
    float cloud = fbm(vec2(p.x * 1.1 + t * .03, p.y * 3.6)); c = mix(c, vec3(.12, .17, .42), smoothstep(.56, .82, cloud) * .6);
    c = mix(c, vec3(.07, .10, .27), firs(p, -.62, .62, .15, 3.) * smoothstep(.02, .25, abs(p.x) - .08)); c = mix(c, vec3(.015, .022, .075), firs(p + .05, -.75, 1.15, .24, 7.) * smoothstep(.0, .1, abs(p.x) - .34));
    float ground = -.60 + .05 * p.x * p.x; c = mix(c, vec3(.02, .03, .09) + vec3(.25, .34, .7) * .55 * glow(p * vec2(1., 2.), vec2(0., -1.25), .5), smoothstep(.004, -.004, p.y - ground));
    return c + vec3(.40, .52, 1.) * .35 * glow(p * vec2(1., 1.6), vec2(0., -.75), .5);`,
  people: [
    { ...wolf, extras: drawWolfEyes },
    {
      x: 0,
      y: -0.04,
      size: 0.036,
      yaw: 3.14,
      hair: 'long',
      hairColor: [0.05, 0.03, 0.03],
      outfit: 'cloak',
      cloth: [0.75, 0.015, 0.035],
      light: { fill: [0.5, 0.4, 0.5] },
    },
  ],
  light: {
    key: [-0.75, 0.6, -0.45],
    keyLight: [1.3, 1.8, 3.2],
    rim: [0.75, 0.6, -0.45],
    rimLight: [1.3, 1.8, 3.2],
    fill: [0.02, 0.028, 0.07],
  },
  front: `float fog = fbm(p * vec2(1.2, 2.4) + vec2(t * .05, 0.)); return vec4(.26, .36, .78, fog * .7 * smoothstep(-.25, -.95, p.y));`,
  shade: '#03040f',
  details: [
    { x: 0, y: 0.5, half: 0.44 },
    { x: 0, y: -0.22, half: 0.32 },
  ],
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

/** A second cover: only the wolf, under a red moon. */
export const moonboundWolf: Scene = {
  ...moonbound,
  back: moonbound.back
    .replace('vec3(.86, .92, 1.)', 'vec3(1., .34, .20)')
    .replace('vec3(.35, .48, 1.)', 'vec3(1., .18, .12)')
    .replace(
      'vec3(.16, .24, .56), vec3(.07, .11, .34), vec3(.012, .02, .09)',
      'vec3(.30, .04, .08), vec3(.14, .02, .06), vec3(.05, .01, .04)',
    )
    .replaceAll('vec3(.07, .10, .27)', 'vec3(.12, .02, .04)')
    .replaceAll('vec3(.40, .52, 1.)', 'vec3(1., .3, .2)'),
  people: [{ ...wolf, extras: drawWolfEyes }],
  front: undefined,
  light: { ...moonbound.light, keyLight: [3.2, 0.8, 0.5], rimLight: [3.2, 0.8, 0.5] },
  shade: '#0d0206',
  lettering: { ...moonbound.lettering, colors: ['#ffffff', '#ff9c86'], glow: 'rgba(255,50,20,.7)' },
}

/**
 * Clock angles are measured clockwise from the top, because atan receives m.x first. The factors
 * .52 and .105 are about a twelfth and a sixtieth of a full turn in radians, which turns the
 * distance to the nearest mark into an arc length. At t = 0 the hour hand stands at 1.05, about
 * two o'clock, and the minute hand at -.55, about 55 minutes. h falls as t grows, so the hands run
 * backwards, the short one twelve times slower.
 */
export const sevenDaysBeforeYou: Scene = {
  back: `
    vec2 m = p - vec2(0., .72); float r = length(m) / .46, a = atan(m.x, m.y);
    // A station hall with glass ribs and a bright end.
    float end = length((p - vec2(0., -.05)) * vec2(1., .72)); vec3 c = mix(vec3(1., .74, .40), vec3(.03, .10, .13), smoothstep(.05, 1.15, end));
    float ribs = abs(fract(log(end + .05) * 3.2) - .5); c *= mix(1., mix(.45, 1., smoothstep(.05, .11, ribs)), smoothstep(.22, .5, end)); c *= 1. - .25 * smoothstep(.10, .03, abs(fract(atan(p.x, p.y + .05) * 4.456) - .5)) * smoothstep(.22, .5, end);
    c += vec3(1., .74, .38) * (.55 * glow(p, vec2(0., -.2), .50) + .25 * glow(m, vec2(0.), .85));
    float face = smoothstep(1., .985, r); c = mix(c, vec3(.10, .055, .03) * (1.3 + m.y), smoothstep(1.11, 1.09, r));
    c = mix(c, vec3(1., .90, .66) * (1.08 - .28 * r), smoothstep(.985, .965, r));
    float hour = abs(fract(a / 6.2832 * 12. + .5) - .5) * r * .52, minute = abs(fract(a / 6.2832 * 60. + .5) - .5) * r * .105;
    c = mix(c, vec3(.10, .05, .03), face * max(step(hour, .020) * step(.72, r) * step(r, .88), step(minute, .006) * step(.82, r) * step(r, .88)));
    float h = -t * .5; vec2 u = vec2(sin(1.05 + h / 12.), cos(1.05 + h / 12.)), v = vec2(sin(-.55 + h), cos(-.55 + h));
    float hands = min(max(abs(dot(m, vec2(u.y, -u.x))) - .017, max(-dot(m, u) - .06, dot(m, u) - .24)), max(abs(dot(m, vec2(v.y, -v.x))) - .011, max(-dot(m, v) - .07, dot(m, v) - .36)));
    c = mix(c, vec3(.08, .035, .02), smoothstep(.004, -.004, hands));
    float down = -.56 - p.y; if (down > 0.) c = vec3(.02, .045, .055) + vec3(1., .68, .34) * (.85 * glow(vec2(p.x / (1. + down * 1.5), 0.), vec2(0.), .26) * exp(-down * 1.8)) * (.7 + .3 * noise(vec2(p.x * 6., p.y * 50.)));
    return c;`,
  people: [
    {
      x: -0.27,
      y: 0.111,
      size: 0.044,
      yaw: 1.3,
      hair: 'bob',
      outfit: 'dress',
      cloth: [0.3, 0.08, 0.03],
      floor: -0.575,
    },
    { x: 0.28, y: 0.157, size: 0.0465, male: true, yaw: -1.3, hair: 'short', outfit: 'suit', floor: -0.575 },
  ],
  front: `float s = flakes(p * vec2(1., .8) + 1., .06, -t * .10, .35) + flakes(p + 5., .13, -t * .16, .3); return vec4(1., .82, .48, s * .7);`,
  light: {
    key: [-0.85, 0.2, -0.45],
    keyLight: [2.4, 1.5, 0.7],
    rim: [0.85, 0.2, -0.45],
    rimLight: [2.4, 1.5, 0.7],
    fill: [0.015, 0.025, 0.03],
  },
  shade: '#041416',
  details: [
    { x: 0, y: 0.05, half: 0.42 },
    { x: 0, y: 0.7, half: 0.48 },
  ],
  lettering: {
    font: 'Fraunces',
    cyrillic: 'Playfair Display',
    colors: ['#fff6dd', '#f0b75a'],
    from: -1.34,
    to: -0.74,
  },
}

/**
 * The scales are cells around scattered points. The loop checks the nine grid squares around g and
 * keeps the nearest point; near holds a squared distance until the root is taken. Its start of 9
 * exceeds the largest possible value of 6.48, so cell is set in the first pass. lid is negative
 * inside the opening of the eye, which confines the iris, while the slit pupil is .070 wide to
 * each side at the middle and closes near |m.y| = .45.
 */
export const emberAndOath: Scene = {
  back: `
    vec2 m = p - vec2(.0, .66); vec2 g = p * 8. + .5 * vec2(fbm(p * 2.), fbm(p * 2. + 9.)); float near = 9.; vec2 cell;
    for (int k = 0; k < 9; k++) { vec2 i = floor(g) + vec2(k % 3 - 1, k / 3 - 1), o = i + .2 + .6 * hash2(i) - g; float d = dot(o, o); if (d < near) { near = d; cell = i; } }
    float scale = sqrt(near), lid = abs(m.y) - .50 * sqrt(max(0., 1. - m.x * m.x / .85)) + .05 * sin(m.x * 3.);
    vec3 c = mix(vec3(.34, .05, .015), vec3(.035, .008, .006), smoothstep(.1, .75, scale)) * (.5 + .8 * hash(cell)) * (.25 + 1.9 * exp(-max(lid, 0.) * 3.2));
    float r = length(m * vec2(1., .95)); float fibres = fbm(vec2(atan(m.x, m.y) * 9., r * 5.));
    vec3 iris = ramp(r / .55, vec3(1., .93, .35), vec3(1., .52, .06), vec3(.45, .06, .01)) * (.65 + .7 * fibres); iris *= smoothstep(.0, .035, abs(m.x) - .070 * sqrt(max(0., 1. - m.y * m.y / .20)));
    c = mix(c, iris, smoothstep(.012, -.012, lid) * smoothstep(.63, .59, r)); c = mix(c, vec3(.05, .008, .004), smoothstep(.012, -.012, lid) * smoothstep(.59, .63, r));
    c *= 1. - .7 * smoothstep(.05, .0, abs(lid));
    c += vec3(1., .45, .10) * .8 * glow(p * vec2(1., .9), vec2(0., -.30), .34);
    float rock = -.56 - .9 * max(abs(p.x) - .13, 0.) - .06 * ridge(p * 3.); return mix(c, vec3(.012, .004, .003), smoothstep(.006, -.006, p.y - rock));`,
  people: [
    {
      x: 0,
      y: -0.02,
      size: 0.034,
      yaw: 3.0,
      hair: 'curls',
      hairColor: [0.08, 0.03, 0.02],
      outfit: 'cloak',
      cloth: [0.05, 0.02, 0.015],
      extras: (context) => {
        // A sword with a burning edge.
        context.save()
        // The origin moves to the guard, so the sword can be drawn upright with its blade down and
        // tilted as a whole. After the turn, the tip at (0, -0.27) lands near (-0.035, -0.52),
        // just above the rock, whose highest level is -.56.
        context.translate(0.075, -0.275)
        context.rotate(-0.42)
        context.fillStyle = '#120503'
        context.fillRect(-0.034, -0.008, 0.068, 0.014)
        context.fillStyle = '#ffb45c'
        context.beginPath()
        context.moveTo(-0.009, 0)
        context.lineTo(0.009, 0)
        context.lineTo(0, -0.27)
        // Filling closes the path by itself, so three points are enough for the blade.
        context.fill()
        context.restore()
      },
    },
  ],
  front: `float s = flakes(p + 2., .07, -t * .3, .4) + flakes(p, .15, -t * .42, .35) + .7 * flakes(p + 6., .3, -t * .6, .25); return vec4(1., .55 + .3 * s, .15, min(1., s * 1.1));`,
  light: {
    key: [-0.8, 0.4, -0.45],
    keyLight: [3, 1.3, 0.3],
    rim: [0.8, 0.4, -0.45],
    rimLight: [3, 1.3, 0.3],
    fill: [0.02, 0.006, 0.004],
  },
  shade: '#0c0201',
  details: [
    { x: 0, y: -0.12, half: 0.32 },
    { x: 0, y: 0.66, half: 0.5 },
  ],
  lettering: {
    font: 'Cinzel',
    cyrillic: 'Playfair Display',
    upper: true,
    colors: ['#fff2b8', '#ff7a1f'],
    from: -1.34,
    to: -0.84,
    maxLines: 2,
    glow: 'rgba(255,80,0,.7)',
  },
}
