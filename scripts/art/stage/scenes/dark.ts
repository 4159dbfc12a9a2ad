/*
 * Holds five cover scenes as data, with canvas callbacks for an umbrella and a necklace. The
 * shader strings of `back` return a colour, while those of `front` return a colour and an opacity,
 * which lets the layers below show through. `layersOf` paints the back once and repeats only the
 * front for each of its `times`, so movement written with `t` in a `back` does not follow those
 * times. The callbacks run after their person is drawn and use scene coordinates.
 */
import { placeOn } from '../people'
import type { Actor, Scene } from '../scene'
import { sparkle } from '../sparkle'

/**
 * The red disc is centred at y = .42, but its colour is measured from y = .30, so the brightest
 * part lies below the centre. The petals vanish towards y = -1.0, behind the title. `drawFront`
 * also thins them over both faces: for the man the cleared circle is centred at 0.52 - 0.42 * 0.25
 * = 0.415 and has a radius of 0.42 * 1.15 = 0.483.
 */
export const vowsForMyEnemy: Scene = {
  back: `
    float smoke = fbm(p * vec2(1.6, 1.1) + vec2(t * .04, -t * .06)), w = cloth(p, 9., 2.);
    vec3 c = mix(vec3(.05, .0, .008), vec3(.34, .012, .03), w * .7);
    c = mix(c, mix(vec3(1., .36, .16), vec3(.78, .05, .06), smoothstep(-.1, .8, length(p - vec2(0., .30)))), disc(p, vec2(0., .42), .78));
    c += vec3(.9, .12, .08) * .55 * glow(p, vec2(0., .42), 1.05);
    return c * (.55 + .75 * smoke);`,
  people: [
    {
      x: 0.33,
      y: 0.52,
      size: 0.42,
      male: true,
      yaw: 1.3,
      hair: 'slick',
      outfit: 'suit',
      cloth: [0.012, 0.012, 0.014],
      cloth2: [0.3, 0.25, 0.25],
    },
    {
      x: -0.34,
      y: 0.42,
      size: 0.4,
      yaw: -1.3,
      hair: 'updo',
      outfit: 'dress',
      cloth: [0.2, 0.12, 0.12],
    },
  ],
  front: `
    float petals = flakes(p * vec2(1., 1.3), .26, t * .12 + 3., .35);
    return vec4(vec3(.95, .10, .08), petals * .9 * smoothstep(-1.0, -.2, p.y));`,
  light: {
    key: [-0.8, 0.3, -0.75],
    keyLight: [2.8, 0.8, 0.45],
    rim: [0.8, 0.3, -0.75],
    rimLight: [2.8, 0.8, 0.45],
    fill: [0.035, 0.006, 0.01],
  },
  shade: '#120004',
  details: [
    { x: -0.4, y: 0.34, half: 0.38 },
    { x: 0.42, y: 0.46, half: 0.38 },
  ],
  lettering: {
    font: 'Playfair Display',
    upper: true,
    colors: ['#ffffff', '#f3c9b8'],
    from: -1.34,
    to: -0.7,
  },
}

/**
 * The door is drawn by the man's `inside`, so it shows only within his outline, and his nearly
 * black suit lets the screen blend bring it out. The door ends at -.29 - .27 = -.56, exactly where
 * `down` starts to count, so the light on the floor begins at the threshold. At `down` = .2 that
 * light is .225 wide to each side and has moved .07 to the left. The small woman must stay after
 * him in the list, or he would cover her.
 */
export const collateralHeart: Scene = {
  back: `
    float smoke = fbm(p * 1.5 + vec2(t * .05, -t * .08)); vec3 c = mix(vec3(.003, .03, .026), vec3(.03, .45, .33), smoke * smoke * 1.7);
    return c * (.25 + 1.5 * glow(p, vec2(-.45, .65), .85)) + vec3(.25, .9, .65) * .45 * glow(p, vec2(-.55, .75), .5);`,
  people: [
    {
      x: 0.2,
      y: 0.62,
      size: 0.66,
      male: true,
      yaw: -1.25,
      pitch: 0.08,
      hair: 'tousled',
      outfit: 'suit',
      cloth: [0.008, 0.012, 0.012],
      cloth2: [0.05, 0.08, 0.07],
      // An open door, and its light on the floor.
      inside: `
        vec2 d = p - vec2(.34, -.29); float door = box(d, vec2(0.), vec2(.115, .27)), down = -.56 - p.y;
        float floorLight = step(0., down) * smoothstep(.02, -.02, abs(d.x + down * .35) - .115 - down * .55) * exp(-down * 4.);
        return vec3(1., .82, .50) * (door * 1.1 + floorLight * .8 + .28 * glow(d, vec2(0.), .38));`,
    },
    { x: 0.35, y: -0.165, size: 0.0245, yaw: 0.2, hair: 'long', outfit: 'dress', cloth: [0.02, 0.02, 0.02] },
  ],
  front: `
    float smoke = fbm(p * vec2(1.3, 1.9) + vec2(-t * .07, t * .03) + 5.);
    return vec4(.05, .34, .26, smoothstep(.45, .9, smoke) * .5 * smoothstep(.1, -.9, p.y));`,
  light: {
    key: [-0.85, 0.25, -0.6],
    keyLight: [0.9, 3.2, 2.2],
    rim: [0.8, 0.5, -0.8],
    rimLight: [0.1, 0.6, 0.42],
    fill: [0.003, 0.012, 0.01],
  },
  shade: '#000605',
  details: [
    { x: 0.34, y: -0.2, half: 0.3 },
    { x: -0.02, y: 0.6, half: 0.42 },
  ],
  lettering: {
    font: 'Playfair Display',
    upper: true,
    colors: ['#eafff5', '#6fd8b0'],
    from: -1.34,
    to: -0.76,
    tracking: 0.01,
  },
}

/**
 * Below the ground line at -.60 the shader looks up the lights at the mirrored height -1.2 - y, so
 * the lamps at -.36 appear again at -.84. Both people use the same height as their `floor`. Moving
 * the ground means changing the `step`, the -1.2 (twice the height) and both floors together.
 */
export const guardingMissAshford: Scene = {
  back: `
    vec3 c = mix(vec3(.10, .19, .30), vec3(.012, .025, .05), smoothstep(-.6, 1.3, p.y + .3 * fbm(p * 2.)));
    vec2 town = skyline(p, -.5, 1.5, .24, 4.); c = mix(c, vec3(.02, .035, .06) + vec3(1., .72, .4) * town.x * .35, town.y * .75);
    float ground = step(p.y, -.60); vec2 q = vec2(p.x, ground > .5 ? -1.2 - p.y : p.y);
    vec3 beams = vec3(.85, .94, 1.) * (halo(q, vec2(-.52, -.36), .10) + halo(q, vec2(.50, -.36), .10)) + vec3(.35, .55, .80) * .75 * glow(q, vec2(0., -.25), .72);
    if (ground > .5) { beams *= .55 + .5 * noise(vec2(p.x * 5., p.y * 60.)); c = vec3(.012, .02, .035); }
    return c + beams;`,
  people: [
    {
      x: 0.13,
      y: 0.219,
      size: 0.052,
      male: true,
      yaw: 0.5,
      hair: 'short',
      outfit: 'suit',
      floor: -0.6,
      // The umbrella is drawn before `drawActor` makes the reflection, so it is mirrored in the
      // ground along with the man. The woman comes later in the list and covers it where they
      // overlap.
      extras: (context) => {
        // An umbrella: seven ribs with cloth between them.
        const [x, top, width, rim] = [0.02, 0.68, 0.47, 0.42]
        context.fillStyle = '#04070d'
        context.beginPath()
        context.moveTo(x - width, rim)
        context.bezierCurveTo(x - width * 0.85, top - 0.02, x - width * 0.3, top, x, top)
        context.bezierCurveTo(x + width * 0.3, top, x + width * 0.85, top - 0.02, x + width, rim)
        // The path has reached the right end of the rim, so the loop runs back from rib 6 to rib 0
        // to close the shape. The sine spaces the ribs as on a circle seen from the side: x is
        // 0.49, 0.427, 0.255 and 0.02 for ribs 6 to 3, closer together towards the ends. `from` is
        // where the path already stands and serves only to find the middle of the panel.
        for (let i = 6; i > 0; i--) {
          const [from, to] = [i, i - 1].map((rib) => x + Math.sin(((rib - 3) / 6) * Math.PI) * width) as [
            number,
            number,
          ]
          // The control point lies 0.05 above the rim, which lifts the middle of each panel by
          // half of that, 0.025, and leaves points at the ribs.
          context.quadraticCurveTo((from + to) / 2, rim + 0.05, to, rim)
        }
        context.fill()
        // With y pointing up, the pole runs from -0.16 up to 0.74, so a tip of 0.06 stands out
        // above the cloth.
        context.fillRect(x - 0.006, -0.16, 0.012, 0.9)
        context.strokeStyle = 'rgba(190,222,255,.75)'
        context.lineWidth = 0.007
        // Drops the filled shape so that only the upper curve gets the light edge. The two curves
        // repeat those of the fill and must change with them.
        context.beginPath()
        context.moveTo(x - width, rim)
        context.bezierCurveTo(x - width * 0.85, top - 0.02, x - width * 0.3, top, x, top)
        context.bezierCurveTo(x + width * 0.3, top, x + width * 0.85, top - 0.02, x + width, rim)
        context.stroke()
      },
    },
    {
      x: -0.12,
      y: 0.157,
      size: 0.0485,
      yaw: -0.25,
      hair: 'updo',
      outfit: 'dress',
      cloth: [0.03, 0.07, 0.2],
      floor: -0.6,
    },
  ],
  front: `return vec4(.75, .88, 1., (rain(p, .035, t * 2.6, .55) * .30 + rain(p * .7 + 2., .05, t * 3.4, .4) * .4));`,
  light: {
    key: [-0.85, 0.05, -0.5],
    keyLight: [2.2, 2.7, 3.2],
    rim: [0.85, 0.05, -0.5],
    rimLight: [2.2, 2.7, 3.2],
    fill: [0.012, 0.018, 0.03],
  },
  shade: '#03070f',
  details: [
    { x: 0, y: 0.08, half: 0.36 },
    { x: 0, y: -0.35, half: 0.42 },
  ],
  lettering: {
    font: 'Oswald',
    upper: true,
    colors: ['#ffffff', '#a9c8e4'],
    from: -1.34,
    to: -0.74,
    tracking: 0.03,
  },
}

/**
 * The loop sets six dark windows in two rows through integer division: `i` = 4 gives x = 0 and y =
 * -.22. The lit window is centred at (0, .70), and `man` cuts its light to 3% where the figure
 * stands. Its glow is added after the house and multiplied by `1. - pane`, otherwise it would wash
 * out that figure. The lawn comes last because the wall reaches down to -.64 and the grass, near
 * -.60, has to hide its lower edge.
 */
export const someoneSleepsUpstairs: Scene = {
  back: `
    vec3 c = mix(vec3(.13, .38, .38), vec3(.012, .05, .065), smoothstep(-.5, 1.5, p.y)) * (.45 + 1.1 * fbm(p * vec2(1.5, 3.) + 2.));
    c += vec3(.22, .50, .46) * .7 * glow(p, vec2(-.55, .75), .6);
    float house = max(box(p, vec2(0., -.02), vec2(.52, .62)), step(.55, p.y) * step(p.y, 1.12 - abs(p.x) * .92));
    house = max(house, box(p, vec2(.30, .92), vec2(.055, .22)));
    vec3 wall = vec3(.004, .015, .018) * (1. + .5 * step(.85, fract(p.y * 22.)));
    for (int i = 0; i < 6; i++) { vec2 w = vec2(-.30 + .30 * float(i % 3), .28 - .50 * float(i / 3)); wall = mix(wall, vec3(.012, .04, .045), box(p, w, vec2(.075, .12))); }
    vec2 w = p - vec2(0., .70); float pane = box(w, vec2(0.), vec2(.095, .135));
    vec2 body = (w - vec2(.006, -.135)) / vec2(.070, .088); float man = max(disc(w * vec2(1.2, 1.), vec2(.007, .002), .030), smoothstep(1.05, .95, length(body)));
    man = max(man, box(w, vec2(.006, -.035), vec2(.012, .02)));
    float bars = step(.006, abs(w.y - .058)) * step(.005, abs(w.x));
    wall = mix(wall, vec3(1., .80, .24) * mix(1., .03, man) * bars, pane);
    wall = mix(wall, vec3(.16, .42, .40), smoothstep(.05, -.62, p.y) * .8);
    c = mix(c, wall, house);
    c += vec3(1., .72, .18) * (.35 * glow(w, vec2(0.), .30) + .16 * glow(w, vec2(0.), .75)) * (1. - pane);
    float lawn = -.60 + .015 * noise(vec2(p.x * 90., 1.)) - .05 * p.x * p.x; c = mix(c, vec3(.006, .025, .024) + vec3(.9, .65, .15) * .22 * glow(p * vec2(1., 2.2), vec2(0., -1.45), .35), smoothstep(.004, -.004, p.y - lawn));
    return c;`,
  people: [
    {
      x: 0,
      y: -0.2,
      size: 0.0325,
      yaw: 3.1,
      hair: 'long',
      outfit: 'pullover',
      cloth: [0.15, 0.11, 0.04],
      cloth2: [0.1, 0.1, 0.1],
    },
  ],
  front: `float fog = fbm(p * vec2(1.1, 2.6) + vec2(t * .05, 0.)); return vec4(.10, .24, .24, fog * .6 * smoothstep(-.45, -.9, p.y));`,
  light: {
    key: [-0.6, 0.6, -0.5],
    keyLight: [1.8, 1.35, 0.35],
    rim: [0.6, 0.6, -0.5],
    rimLight: [1.8, 1.35, 0.35],
    fill: [0.01, 0.03, 0.03],
  },
  shade: '#010808',
  details: [
    { x: 0, y: 0.6, half: 0.3 },
    { x: 0, y: -0.25, half: 0.34 },
  ],
  lettering: { font: 'Oswald', upper: true, colors: ['#ffe46b', '#e8b41f'], from: -1.34, to: -0.82 },
}

/**
 * Kept apart from the scene because `diamonds` passes the same object to `placeOn` to find where
 * the stones go.
 */
const vera: Actor = {
  x: 0.04,
  y: 0.42,
  size: 0.54,
  yaw: 0.5,
  headYaw: -0.15,
  pitch: 0.16,
  hair: 'bob',
  hairColor: [0.015, 0.012, 0.012],
  outfit: 'dress',
  cloth: [0.008, 0.008, 0.01],
  lips: [0.85, 0.01, 0.03],
  wears: 'hat',
  tie: [0.006, 0.006, 0.007],
  skin: [0.7, 0.52, 0.44],
  lids: 0.4,
}

/**
 * Draws two rows of 19 and 17 stones. The middle of the upper row is at -1.86 in the coordinates
 * given to `placeOn`, and its ends are at about -1.72; the lower row hangs to -2.13. The sine sets
 * the stones closer together towards the ends.
 */
const diamonds = (context: CanvasRenderingContext2D) => {
  for (let row = 0; row < 2; row++) {
    for (let i = -9 + row; i <= 9 - row; i++) {
      const a = i / (10.5 - row * 0.4)
      const at = placeOn(vera, [
        Math.sin(a * 1.35) * 0.62,
        -1.66 - row * 0.17 - (0.2 + row * 0.1) * Math.cos(a * 1.5),
        0.2,
      ])
      // Cycles through the sizes 0.013, 0.024 and 0.035, so neighbours differ but each drawing
      // comes out the same. The 90 keeps the sum positive (27 at the least), since `%` in
      // JavaScript would give a negative remainder for a negative sum.
      sparkle(context, at[0], at[1], 0.013 + 0.011 * ((i * 7 + row * 5 + 90) % 3), '#f2f8ff')
    }
  }
}

/**
 * Change the pose in `vera`, not beside the spread here: an `x` added here would move the woman,
 * while the stones would still be placed by `vera`.
 */
export const theWidowWoreDiamonds: Scene = {
  back: `float s = fbm(p * 1.4 + vec2(t * .03, 0.)); return mix(vec3(.012), vec3(.34, .36, .42), s * s * 1.5) * (.15 + 1.5 * glow(p, vec2(.45, .75), .85));`,
  people: [{ ...vera, extras: diamonds }],
  light: {
    key: [-0.9, -0.12, 0.22],
    keyLight: [0.55, 0.5, 0.48],
    rim: [0.75, 0.35, -0.85],
    rimLight: [0.8, 0.92, 1.15],
    fill: [0.006, 0.006, 0.008],
  },
  shade: '#000000',
  details: [
    { x: 0.1, y: 0.16, half: 0.42 },
    { x: 0, y: 0.7, half: 0.5 },
  ],
  lettering: {
    font: 'DM Serif Display',
    cyrillic: 'Playfair Display',
    colors: ['#ffffff', '#b9c6d4'],
    from: -1.34,
    to: -0.78,
  },
}
