import { type Reader, record, truth } from '../readers'

export interface Accepted {
  success: boolean
}

export const readAccepted: Reader<Accepted> = record({ success: truth })
