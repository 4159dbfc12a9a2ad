import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake'
import { useEffect, useId } from 'react'

/** Not every browser can; then the screen goes dark as usual. */
const ignore = () => {}

/** The screen stays lit as long as the component is there. */
export function useKeepAwake() {
  const tag = useId()
  useEffect(() => {
    const lit = activateKeepAwakeAsync(tag).catch(ignore)
    // Only what has come on can be put out.
    return () => void lit.then(() => deactivateKeepAwake(tag)).catch(ignore)
  }, [tag])
}
