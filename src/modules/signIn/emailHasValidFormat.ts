const run = '[^\\s@()[\\]\\\\<>.,;:"]+'
const local = `(?:${run}(?:\\.${run})*|".+")`
const domain = '(?:\\[\\d{1,3}(?:\\.\\d{1,3}){3}]|(?:[a-zA-Z\\d-]+\\.)+[a-zA-Z]{2,})'
const address = new RegExp(`^${local}@${domain}$`)

export const emailHasValidFormat = (email: string) => address.test(email)
