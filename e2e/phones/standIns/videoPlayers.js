/** The length of every clip. */
const CLIP_MS = 60_000
/** ExoPlayer's value for an unknown length. */
const UNKNOWN_DURATION_MS = -(2 ** 63)

/** Replaces `expo-video`. Emits the same events as the real package, in the same order. */
module.exports = ({ connection, fail, isIos, now, startedClips, startTimer, stopTimer }, screen) => {
  const players = new Set()
  let inPictureInPicture
  let lastHeard

  class Playback {
    clip = null
    status = 'idle'
    /** True between `play()` and `pause()`, also while the clip is loading. */
    isPlayRequested = false
    durationMs = 0
    isLooping = false
    updateIntervalMs = 0
    /** The position at the time `runningSince`, or the current position if the clip is not running. */
    positionMs = 0
    runningSince = undefined
    loadId = 0

    constructor(player) {
      this.player = player
    }

    get isRunning() {
      return this.runningSince !== undefined
    }

    get currentMs() {
      return this.isRunning ? Math.min(this.positionMs + now() - this.runningSince, CLIP_MS) : this.positionMs
    }

    emit(event, detail) {
      startTimer(() => players.has(this) && this.player.emit(event, detail))
    }

    /** Applies changes, starts or stops the clip accordingly, and emits events in the same order as `expo-video`. */
    update(changes, error) {
      const { isRunning, status } = this
      Object.assign(this, { positionMs: this.currentMs }, changes)
      stopTimer(this.endTimer)
      this.runningSince = this.isPlayRequested && this.status === 'readyToPlay' ? now() : undefined
      if (this.isRunning) {
        lastHeard = this
        this.endTimer = startTimer(() => this.finish(), CLIP_MS - this.positionMs)
        if (!isRunning) startedClips.push({ clip: this.clip, player: this.player.__expo_shared_object_id__ })
        // Report the first frame again, for video views that appeared after the clip had loaded.
        screen.renderFirstFrame(this.player)
      }
      if (status !== this.status) this.emit('statusChange', { status: this.status, error })
      if (isRunning !== this.isRunning) this.emit('playingChange', { isPlaying: this.isRunning })
      const hasMoved = 'positionMs' in changes || isRunning !== this.isRunning
      if (isIos && hasMoved && this.updateIntervalMs > 0)
        this.emit('timeUpdate', { currentTime: this.currentMs / 1000 })
    }

    finish() {
      this.emit('playToEnd')
      if (this.isLooping) this.update({ positionMs: 0 })
      // Android remembers the play request after the end of a clip, so a later seek resumes playback.
      else this.update({ positionMs: CLIP_MS, ...(isIos ? { isPlayRequested: false } : { status: 'idle' }) })
    }

    seek(positionMs) {
      const hasEnded = this.status === 'idle' && this.durationMs > 0
      const isReady = hasEnded || this.status === 'readyToPlay'
      if (isIos || !isReady) return this.update({ positionMs, status: isReady ? 'readyToPlay' : this.status })
      // Android buffers after each seek, if only for a moment.
      this.update({ positionMs, status: 'loading' })
      void this.load(this.loadId)
    }

    async replace(clip, positionMs = 0) {
      if (isIos && !(await this.inspect())) return
      // On Android, a player that has played another clip reports an unknown length until the new clip has loaded.
      const durationMs = !isIos && this.durationMs > 0 ? UNKNOWN_DURATION_MS : 0
      this.update({ clip, positionMs, durationMs, status: 'loading' })
      void this.load(++this.loadId)
    }

    /** iOS inspects a new clip before playing it. If the app sets another clip meanwhile, iOS drops the first one. */
    async inspect() {
      this.update({ status: 'loading' })
      this.cancelInspection?.()
      const cancelation = new Promise((resolve) => {
        this.cancelInspection = () => startTimer(() => resolve(true))
      })
      const isCanceled = await Promise.race([cancelation, connection.transfer().catch(() => {})])
      this.cancelInspection = undefined
      return !isCanceled
    }

    async load(loadId) {
      let changes = { status: 'readyToPlay', durationMs: CLIP_MS }
      let error
      await connection.transfer().catch(({ message }) => {
        changes = { status: 'error', durationMs: 0 }
        error = { message }
      })
      if (loadId !== this.loadId || !players.has(this)) return
      this.update(changes, error)
      if (!error) screen.renderFirstFrame(this.player)
    }

    /** Android emits time updates even while the clip is paused. */
    emitTime() {
      if (!players.has(this) || this.updateIntervalMs === 0) return
      if (!isIos || this.isRunning) this.emit('timeUpdate', { currentTime: this.currentMs / 1000 })
      this.updateTimer = startTimer(() => this.emitTime(), this.updateIntervalMs)
    }
  }

  connection.onChange((quality) => {
    if (quality === 'good' || quality === 'slow') return
    for (const playback of players) {
      if (!playback.isRunning) continue
      playback.update({ status: 'loading' })
      void playback.load(playback.loadId)
    }
  })

  const VideoPlayer = {
    create(player) {
      player.playback = new Playback(player)
      players.add(player.playback)
      // On Android, a new player immediately reports that playback has ended, although it has no clip yet.
      if (!isIos) player.playback.emit('playToEnd')
    },
    release({ playback }) {
      playback.update({ isPlayRequested: false })
      players.delete(playback)
    },
    playing: ({ playback }) => playback.isRunning,
    status: ({ playback }) => playback.status,
    duration: ({ playback }) => playback.durationMs / 1000,
    currentTime: ({ playback }) => playback.currentMs / 1000,
    bufferedPosition({ playback }) {
      if (!playback.clip) return -1
      return playback.status === 'loading' ? 0 : playback.durationMs / 1000
    },
    setters: {
      currentTime({ playback }, seconds) {
        if (seconds < 0) return fail(`A seek to ${seconds} s, which leads to a random position on Android`)
        playback.seek(seconds * 1000)
      },
      loop: ({ playback }, isLooping) => playback.update({ isLooping }),
      timeUpdateEventInterval({ playback }, seconds) {
        if (playback.updateIntervalMs === seconds * 1000) return
        stopTimer(playback.updateTimer)
        playback.updateIntervalMs = seconds * 1000
        playback.emitTime()
      },
    },
    play() {
      this.playback.update({ isPlayRequested: true })
    },
    pause() {
      this.playback.update({ isPlayRequested: false })
    },
    replay() {
      this.playback.seek(0)
      this.playback.update({ isPlayRequested: true })
    },
    replaceAsync(source) {
      return this.playback.replace(source?.uri ?? source)
    },
  }

  return {
    VideoPlayer,
    getPlayers() {
      const inFront = new Set(screen.listInFront({ withHidden: true }).map(({ props }) => props.player))
      return [...players].map((playback) => ({
        clip: playback.clip,
        status: playback.status,
        isRunning: playback.isRunning,
        isPlayRequested: playback.isPlayRequested,
        positionMs: playback.currentMs,
        isVisible: inFront.has(playback.player.__expo_shared_object_id__),
      }))
    },
    getPlayingClips: () => [...players].filter(({ isRunning }) => isRunning).map(({ clip }) => clip),
    pauseAll() {
      for (const playback of players)
        if (playback.isPlayRequested) playback.update({ isPlayRequested: false })
    },
    /**
     * Android sends a press of this button to the player that was heard last or, if that was released, to another one.
     * On iOS nothing happens, because the app has no remote controls there.
     */
    pressHeadphoneButton() {
      const playback = players.has(lastHeard) ? lastHeard : [...players].at(-1)
      if (isIos || !playback) return
      if (playback.status === 'idle' && playback.durationMs > 0) playback.seek(0)
      playback.update({ isPlayRequested: !playback.isRunning })
    },
    replayInPictureInPicture() {
      inPictureInPicture.seek(0)
      inPictureInPicture.update({ isPlayRequested: true })
    },
    /** Returns true if a clip continues in a picture-in-picture window. A locked phone never shows one. */
    leaveApp(isLocked) {
      const eligible = [...players].filter(
        ({ isRunning, player }) =>
          isRunning && screen.findVideoView(player)?.props.startsPictureInPictureAutomatically,
      )
      const isWindowOpen = eligible.length > 0 && !isLocked
      inPictureInPicture = eligible[0]
      for (const playback of players) {
        // Android doesn't pause clips that are loading or may use picture-in-picture, even if the phone is locked.
        const continues = eligible.includes(playback) && (isWindowOpen || !isIos)
        if (!continues && (isIos || playback.isRunning)) playback.update({ isPlayRequested: false })
      }
      return isWindowOpen
    },
    /** On iOS, `expo-video` reloads failed clips when the app returns to the foreground. */
    returnToApp() {
      if (!isIos) return
      for (const playback of players)
        if (playback.status === 'error') void playback.replace(playback.clip, playback.currentMs)
    },
  }
}
