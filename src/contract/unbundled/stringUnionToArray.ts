/**
 * Returns members of a string union as a typed array, for example `stringUnionToArray<Platform>()('ios', 'android')`.
 */
export const stringUnionToArray =
  <T extends string>() =>
  <const Members extends readonly T[]>(...members: Members): Members =>
    members
