/** Writes the members of a set of texts out once: `stringUnionToArray<Platform>()('ios', 'android')`. */
export const stringUnionToArray =
  <T extends string>() =>
  <const Members extends readonly T[]>(...members: Members): Members =>
    members
