const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Formats 75,000 ms as "1:15", or as "0:01:15" with the hour. */
export function formatMillisecondsToTimeString({ ms, includeHour }: { ms: number; includeHour?: boolean }) {
  const seconds = Math.floor(Math.max(ms, 0) / 1000)
  const minutes = Math.floor(seconds / 60)
  if (!includeHour) return `${minutes}:${twoDigits(seconds % 60)}`
  return `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}:${twoDigits(seconds % 60)}`
}
