import { boolean, object, type Reader } from '../readers'

export interface SuccessResponse {
  success: boolean
}

export const readSuccessResponse: Reader<SuccessResponse> = object({ success: boolean })
