/**
 * Variants of the A/B test for e-mail verification. If a tester has chosen one in the app, the app sends it to the
 * service.
 */
export const emailVerificationVariants = ['control', 'with_delayed_icon', 'with_email_verification'] as const
