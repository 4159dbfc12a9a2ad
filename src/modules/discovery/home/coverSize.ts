export interface CoverSize {
  width: number
  height: number
}

export const defaultCoverSize: CoverSize = { width: 140, height: 200 }
