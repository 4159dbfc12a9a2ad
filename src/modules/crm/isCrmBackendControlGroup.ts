const GROUP_PERCENTAGE = 5

/** Returns the CRC-32 checksum that zlib and PNG use, as a signed number. */
function crc32(text: string) {
  let checksum = -1
  for (const byte of new TextEncoder().encode(text)) {
    checksum ^= byte
    for (let bit = 0; bit < 8; bit++) checksum = (checksum >>> 1) ^ (checksum & 1 ? 0xedb88320 : 0)
  }
  return ~checksum
}

/**
 * Whether the viewer is in the CRM's control group. The service computes the group from the same string, so its
 * misspelling must stay.
 */
export const isCrmBackendControlGroup = (userId: string) =>
  Math.abs(crc32(`${userId}:BACKEND_CRM_CONTORL_GROUP_5`)) % 100 < GROUP_PERCENTAGE
