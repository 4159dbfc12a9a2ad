import type { VideoListeners } from './video.types'

export class ListenerSet {
  private readonly all = new Set<Partial<VideoListeners>>()

  add(listeners: Partial<VideoListeners>) {
    this.all.add(listeners)
    return () => void this.all.delete(listeners)
  }

  emit<Name extends keyof VideoListeners>(name: Name, ...values: Parameters<VideoListeners[Name]>) {
    for (const listeners of this.all) {
      const listener = listeners[name] as ((...values: Parameters<VideoListeners[Name]>) => void) | undefined
      listener?.(...values)
    }
  }
}
