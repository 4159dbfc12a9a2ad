/**
 * Makes an MP4 play its second half twice without storing it twice: its index refers to the same bytes again. This
 * keeps hundreds of clips small enough for the repository.
 */
type Box = { type: string; content: Buffer; boxes?: Box[] }

const containers = new Set(['moov', 'trak', 'edts', 'mdia', 'minf', 'stbl'])
/** Boxes to remove: sample groups would need the new number of samples, and players don't need them. */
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

/** Writes a table: version, an optional fixed part, the number of rows, and the rows. */
const table = (rows: number[], width: number, fixed: number[] = []) => {
  const all = [0, ...fixed, rows.length / width, ...rows]
  const content = Buffer.alloc(all.length * 4)
  for (const [i, value] of all.entries()) content.writeUInt32BE(value >>> 0, i * 4)
  return content
}

/** Converts between run-length rows (count, value) and one value for each sample. */
const spread = (rows: number[]) =>
  Array.from({ length: rows.length / 2 }, (_, i) => Array<number>(rows[2 * i]).fill(rows[2 * i + 1])).flat()
const gather = (values: number[]) => {
  const rows: number[] = []
  for (const value of values) {
    if (rows.at(-1) === value) rows[rows.length - 2]++
    else rows.push(1, value)
  }
  return rows
}

const halfMore = <Value>(values: Value[]) => [...values, ...values.slice(values.length / 2)]

/** Returns the file offset of each sample of a track. */
const placesOf = (chunks: number[], runs: number[], sizes: number[]) => {
  const places: number[] = []
  for (const [i, chunk] of chunks.entries()) {
    const run = runs.findLastIndex((first, at) => at % 3 === 0 && first <= i + 1)
    let at = chunk
    for (let sample = 0; sample < runs[run + 1]; sample++) {
      places.push(at)
      at += sizes[places.length - 1]
    }
  }
  return places
}

const repeatSamples = (stbl: Box[]) => {
  const rows = (type: string, from = 8) =>
    numbers(stbl.find((box) => box.type === type)?.content ?? Buffer.alloc(from), from)
  const sizes = halfMore(rows('stsz', 12))
  const places = halfMore(placesOf(rows('stco'), rows('stsc'), sizes))
  // Adjacent samples form a chunk.
  const starts = [...places.keys()].filter((i) => i === 0 || places[i] !== places[i - 1] + sizes[i - 1])
  const lengths = starts.map((start, i) => (starts[i + 1] ?? places.length) - start)
  const half = sizes.length / 3
  const keys = rows('stss')
  const longer: Record<string, () => Buffer> = {
    stts: () => table(gather(halfMore(spread(rows('stts')))), 2),
    ctts: () => table(gather(halfMore(spread(rows('ctts')))), 2),
    stss: () => table([...keys, ...keys.filter((key) => key > half).map((key) => key + half)], 1),
    stsz: () => table(sizes, 1, [0]),
    stsc: () =>
      table(
        lengths.flatMap((length, i) => (length === lengths[i - 1] ? [] : [i + 1, length, 1])),
        3,
      ),
    stco: () =>
      table(
        starts.map((start) => places[start]),
        1,
      ),
  }
  for (const box of stbl) box.content = longer[box.type]?.() ?? box.content
}

const walk = (boxes: Box[], visit: (box: Box) => void) => {
  for (const box of boxes) {
    visit(box)
    walk(box.boxes ?? [], visit)
  }
}

const lengthen = (content: Buffer, at: number) => {
  const changed = Buffer.from(content)
  changed.writeUInt32BE(content.readUInt32BE(at) * 1.5, at)
  return changed
}

/**
 * Makes a clip play its second half twice. The index must be at the start of the file, where ffmpeg's option
 * `-movflags +faststart` puts it.
 */
export const repeatSecondHalf = (file: Buffer) => {
  const boxes = parse(file)
  const before = file.indexOf('mdat')
  walk(boxes, (box) => {
    if (box.type === 'stbl') repeatSamples(box.boxes ?? [])
    if (box.type === 'mvhd' || box.type === 'mdhd') box.content = lengthen(box.content, 16)
    if (box.type === 'tkhd') box.content = lengthen(box.content, 20)
    if (box.type === 'elst') box.content = lengthen(box.content, 8)
  })
  // The index has become longer, so all offsets change.
  const moved = Buffer.concat(boxes.map(write)).indexOf('mdat') - before
  walk(boxes, (box) => {
    if (box.type !== 'stco') return
    const places = numbers(box.content, 8).map((at) => at + moved)
    box.content = table(places, 1)
  })
  return Buffer.concat(boxes.map(write))
}
