/** Variants that the app also sends to the service, when a tester has chosen one. */
export const emailVerificationVariants = ['control', 'with_delayed_icon', 'with_email_verification'] as const
