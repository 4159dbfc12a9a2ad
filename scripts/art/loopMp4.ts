/**
 * Makes an MP4 play its content several times without holding it more than once: the index may name the same
 * bytes again. That is what keeps hundreds of clips small enough for a repository.
 */
type Box = { type: string; content: Buffer; boxes?: Box[] }

const containers = new Set(['moov', 'trak', 'edts', 'mdia', 'minf', 'stbl'])
/** Sample groups count samples too, and players do without them. */
const dropped = new Set(['sgpd', 'sbgp', 'udta'])

const parse = (data: Buffer): Box[] => {
  const boxes: Box[] = []
  for (let at = 0; at < data.length; ) {
    const size = data.readUInt32BE(at)
    const type = data.toString('latin1', at + 4, at + 8)
    const content = data.subarray(at + 8, at + size)
    if (!dropped.has(type))
      boxes.push({ type, content, boxes: containers.has(type) ? parse(content) : undefined })
    at += size
  }
  return boxes
}

const write = (box: Box): Buffer => {
  const content = box.boxes ? Buffer.concat(box.boxes.map(write)) : box.content
  const head = Buffer.alloc(8)
  head.writeUInt32BE(content.length + 8)
  head.write(box.type, 4, 'latin1')
  return Buffer.concat([head, content])
}

const numbers = (content: Buffer, from: number) =>
  Array.from({ length: (content.length - from) / 4 }, (_, i) => content.readUInt32BE(from + i * 4))

/** A table with its version, an optional fixed part and the number of its rows in front. */
const table = (rows: number[], width: number, fixed: number[] = []) => {
  const all = [0, ...fixed, rows.length / width, ...rows]
  const content = Buffer.alloc(all.length * 4)
  for (const [i, value] of all.entries()) content.writeUInt32BE(value >>> 0, i * 4)
  return content
}

const repeat = (rows: number[], times: number, width: number, step: number) =>
  Array.from({ length: times }, (_, n) =>
    rows.map((value, i) => (i % width === 0 ? value + n * step : value)),
  ).flat()

const multiply = (content: Buffer, at: number, times: number) => {
  const changed = Buffer.from(content)
  changed.writeUInt32BE(content.readUInt32BE(at) * times, at)
  return changed
}

const loopSamples = (stbl: Box[], times: number) => {
  const rows = (type: string, from = 8) =>
    numbers(stbl.find((box) => box.type === type)?.content ?? Buffer.alloc(from), from)
  const samples = rows('stsz', 12).length
  const chunks = rows('stco').length
  const longer: Record<string, () => Buffer> = {
    stts: () => table(repeat(rows('stts'), times, 2, 0), 2),
    ctts: () => table(repeat(rows('ctts'), times, 2, 0), 2),
    stss: () => table(repeat(rows('stss'), times, 1, samples), 1),
    stsz: () => table(repeat(rows('stsz', 12), times, 1, 0), 1, [0]),
    stsc: () => table(repeat(rows('stsc'), times, 3, chunks), 3),
    stco: () => table(repeat(rows('stco'), times, 1, 0), 1),
  }
  for (const box of stbl) box.content = longer[box.type]?.() ?? box.content
}

const walk = (boxes: Box[], visit: (box: Box) => void) => {
  for (const box of boxes) {
    visit(box)
    walk(box.boxes ?? [], visit)
  }
}

/** Expects an index in front of the content, as `-movflags +faststart` writes it. */
export const loopMp4 = (file: Buffer, times: number) => {
  const boxes = parse(file)
  const before = file.indexOf('mdat')
  walk(boxes, (box) => {
    if (box.type === 'stbl') loopSamples(box.boxes ?? [], times)
    if (box.type === 'mvhd' || box.type === 'mdhd') box.content = multiply(box.content, 16, times)
    if (box.type === 'tkhd') box.content = multiply(box.content, 20, times)
    if (box.type === 'elst') box.content = multiply(box.content, 8, times)
  })
  // The longer index moves the content.
  const moved = Buffer.concat(boxes.map(write)).indexOf('mdat') - before
  walk(boxes, (box) => {
    if (box.type === 'stco')
      box.content = table(
        repeat(numbers(box.content, 8), 1, 1, 0).map((at) => at + moved),
        1,
      )
  })
  return Buffer.concat(boxes.map(write))
}
