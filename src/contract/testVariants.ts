/** The app sends the variant to the service if a tester has chosen one. */
export const emailVerificationVariants = ['control', 'with_delayed_icon', 'with_email_verification'] as const
