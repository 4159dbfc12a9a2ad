/** Lists all members of a string union: `stringUnionToArray<Platform>()('ios', 'android')`. */
export const stringUnionToArray =
  <T extends string>() =>
  <const Members extends readonly T[]>(...members: Members): Members =>
    members
