export type ABTestStatus<Payload> = {
  payload: Payload | null
  /** "disabled" whenever the test is off for this viewer. */
  variantName: string
  /** The viewer has any variant but a default one. */
  isTestEnabled: boolean
  isControl: boolean
  isVariant: boolean
  isUniversalControl: boolean
  /** The viewer is in the holdout, which takes no part in this test. */
  isRenewalsHoldout: boolean
  isReady: boolean
}

export const disabledABTest = {
  payload: null,
  variantName: 'disabled',
  isTestEnabled: false,
  isControl: false,
  isVariant: false,
}

export const isDefaultVariant = (variantName: string) => variantName.includes('default')
export const isControlVariant = (variantName: string) => variantName.includes('control')
