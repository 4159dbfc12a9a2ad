// The places of features that aren't built yet. Each gives way to the component of its own feature.
const nothing = () => null

export const ManuallySetUserIdWarning = nothing
