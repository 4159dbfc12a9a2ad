const GROUP_PERCENTAGE = 5

/** The CRC-32 of zlib and PNG, as a signed number. */
function crc32(text: string) {
  let checksum = -1
  for (const byte of new TextEncoder().encode(text)) {
    checksum ^= byte
    for (let bit = 0; bit < 8; bit++) checksum = (checksum >>> 1) ^ (checksum & 1 ? 0xedb88320 : 0)
  }
  return ~checksum
}

/** The service computes its control group in the same way, so the misspelling must stay. */
export const isCrmBackendControlGroup = (userId: string) =>
  Math.abs(crc32(`${userId}:BACKEND_CRM_CONTORL_GROUP_5`)) % 100 < GROUP_PERCENTAGE
