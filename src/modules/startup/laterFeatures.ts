// The places of features that aren't built yet. Each gives way to the component of its own feature.
const nothing = () => null

export const NotificationsHandlers = nothing
export const IterableInit = nothing
export const IterableActivityUpdater = nothing
export const ManuallySetUserIdWarning = nothing
export const InAppMessageModal = nothing
