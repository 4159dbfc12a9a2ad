/** Draws a small highlight with four rays, as on gems and metal. */
export const sparkle = (
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  size: number,
  color: string,
) => {
  context.save()
  context.translate(x, y)
  context.globalCompositeOperation = 'lighter'
  const light = context.createRadialGradient(0, 0, 0, 0, 0, size)
  light.addColorStop(0, '#ffffff')
  light.addColorStop(0.25, color)
  light.addColorStop(1, 'transparent')
  context.fillStyle = light
  context.globalAlpha = 0.9
  context.fillRect(-size, -size, 2 * size, 2 * size)
  context.fillStyle = color
  context.globalAlpha = 0.55
  const ray = size * 2.1
  const thin = size * 0.07
  context.beginPath()
  // Eight corners, 45 degrees apart, alternate between a far and a near radius, which gives a star
  // with four points. For size 10 they lie 21 and 0.7 from the centre. The first lineTo on an
  // empty path only sets the starting point.
  for (let i = 0; i < 8; i++) {
    const far = i % 2 === 0 ? ray : thin
    context.lineTo(Math.cos((i * Math.PI) / 4) * far, Math.sin((i * Math.PI) / 4) * far)
  }
  context.fill()
  context.restore()
}
