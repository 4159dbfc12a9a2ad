/** Nothing that a browser could have shown opens the app. */
export function forgetNotificationTap() {}
