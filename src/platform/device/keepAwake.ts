import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake'
import { useEffect, useId } from 'react'

/** Ignores errors, because some browsers can't keep the screen on. */
const ignore = () => {}

/** Keeps the screen on while the component is mounted. */
export function useKeepAwake() {
  const tag = useId()
  useEffect(() => {
    const activation = activateKeepAwakeAsync(tag).catch(ignore)
    return () => void activation.then(() => deactivateKeepAwake(tag)).catch(ignore)
  }, [tag])
}
