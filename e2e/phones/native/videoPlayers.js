/** Of every clip, in ms. */
const LENGTH = 60_000
/** What an ExoPlayer calls a length that it doesn't know, in ms. */
const NO_LENGTH = -(2 ** 63)

/** Players that start, wait, fail and end as those of `expo-video` do, each with the system's own beneath it. */
module.exports = ({ fail, isIos, line, now, played, startTimer, stopTimer }, screen) => {
  const players = new Set()
  let inSmallWindow
  let lastHeard

  class Playback {
    clip = null
    status = 'idle'
    /** Whether it is to play as soon as it can. */
    isOn = false
    duration = 0
    isLooping = false
    interval = 0
    /** In ms; while it runs, where it was at `since`. */
    place = 0
    since = undefined
    request = 0

    constructor(player) {
      this.player = player
    }

    get isRunning() {
      return this.since !== undefined
    }

    get position() {
      return this.isRunning ? Math.min(this.place + now() - this.since, LENGTH) : this.place
    }

    tell(event, detail) {
      startTimer(() => players.has(this) && this.player.emit(event, detail))
    }

    /** Does what follows from a change, and tells of it in the package's order. */
    change(changes, error) {
      const { isRunning, status } = this
      Object.assign(this, { place: this.position }, changes)
      stopTimer(this.end)
      this.since = this.isOn && this.status === 'readyToPlay' ? now() : undefined
      if (this.isRunning) {
        lastHeard = this
        this.end = startTimer(() => this.finish(), LENGTH - this.place)
        if (!isRunning) played.push({ clip: this.clip, player: this.player.__expo_shared_object_id__ })
        // Its view may have come after the clip.
        screen.showFirstPicture(this.player)
      }
      if (status !== this.status) this.tell('statusChange', { status: this.status, error })
      if (isRunning !== this.isRunning) this.tell('playingChange', { isPlaying: this.isRunning })
      const isMoved = 'place' in changes || isRunning !== this.isRunning
      if (isIos && isMoved && this.interval > 0)
        this.tell('timeUpdate', { currentTime: this.position / 1000 })
    }

    finish() {
      this.tell('playToEnd')
      // Android still wants to play: whoever seeks then starts it.
      if (this.isLooping) this.change({ place: 0 })
      else this.change({ place: LENGTH, ...(isIos ? { isOn: false } : { status: 'idle' }) })
    }

    seek(place) {
      const hasEnded = this.status === 'idle' && this.duration > 0
      const isReady = hasEnded || this.status === 'readyToPlay'
      if (isIos || !isReady) return this.change({ place, status: isReady ? 'readyToPlay' : this.status })
      // An Android waits for data after each, if only for a moment.
      this.change({ place, status: 'loading' })
      void this.fill(this.request)
    }

    async replace(clip) {
      if (isIos && !(await this.prepare())) return
      // An Android reads it once more when it has dropped the clip before.
      const duration = !isIos && this.duration > 0 ? NO_LENGTH : 0
      this.change({ clip, place: 0, duration, status: 'loading' })
      void this.fill(++this.request)
    }

    /** iPhones look into a clip before they take it. Of two at a time the first one is given up, and the other forgotten. */
    async prepare() {
      this.change({ status: 'loading' })
      this.giveUp?.()
      const givenUp = new Promise((resolve) => {
        this.giveUp = () => startTimer(() => resolve(true))
      })
      const isGivenUp = await Promise.race([givenUp, line.carry().catch(() => {})])
      this.giveUp = undefined
      return !isGivenUp
    }

    async fill(request) {
      let changes = { status: 'readyToPlay', duration: LENGTH }
      let error
      await line.carry().catch(({ message }) => {
        changes = { status: 'error', duration: 0 }
        error = { message }
      })
      if (request !== this.request || !players.has(this)) return
      this.change(changes, error)
      if (!error) screen.showFirstPicture(this.player)
    }

    /** Android tells the time whatever the clip does. */
    tellTime() {
      if (!players.has(this) || this.interval === 0) return
      if (!isIos || this.isRunning) this.tell('timeUpdate', { currentTime: this.position / 1000 })
      this.clock = startTimer(() => this.tellTime(), this.interval)
    }
  }

  line.watch((quality) => {
    for (const playback of players) {
      if (quality === 'good' || !playback.isRunning) continue
      playback.change({ status: 'loading' })
      void playback.fill(playback.request)
    }
  })

  const answers = {
    create(player) {
      player.playback = new Playback(player)
      players.add(player.playback)
      // With nothing to play, an Android is at the end at once.
      if (!isIos) player.playback.tell('playToEnd')
    },
    release({ playback }) {
      playback.change({ isOn: false })
      players.delete(playback)
    },
    playing: ({ playback }) => playback.isRunning,
    status: ({ playback }) => playback.status,
    duration: ({ playback }) => playback.duration / 1000,
    currentTime: ({ playback }) => playback.position / 1000,
    bufferedPosition({ playback }) {
      if (!playback.clip) return -1
      return playback.status === 'loading' ? 0 : playback.duration / 1000
    },
    changes: {
      currentTime({ playback }, seconds) {
        if (seconds < 0)
          return fail(`A clip is sought at ${seconds} s, which an Android takes for anywhere in it`)
        playback.seek(seconds * 1000)
      },
      loop: ({ playback }, isLooping) => playback.change({ isLooping }),
      timeUpdateEventInterval({ playback }, seconds) {
        if (playback.interval === seconds * 1000) return
        stopTimer(playback.clock)
        playback.interval = seconds * 1000
        playback.tellTime()
      },
    },
    play() {
      this.playback.change({ isOn: true })
    },
    pause() {
      this.playback.change({ isOn: false })
    },
    replay() {
      this.playback.seek(0)
      this.playback.change({ isOn: true })
    },
    replaceAsync(source) {
      return this.playback.replace(source?.uri ?? source)
    },
  }

  return {
    answers,
    getSounding: () => [...players].filter(({ isRunning }) => isRunning).map(({ clip }) => clip),
    /** A call, another app's sound, or on iPhones headphones that are pulled out. */
    silence() {
      for (const playback of players) if (playback.isOn) playback.change({ isOn: false })
    },
    /** Their button goes to the player that was heard last, else to any that the app has. iPhones don't offer it theirs. */
    pressHeadphones() {
      const playback = players.has(lastHeard) ? lastHeard : [...players].at(-1)
      if (isIos || !playback) return
      if (playback.status === 'idle' && playback.duration > 0) playback.seek(0)
      playback.change({ isOn: !playback.isRunning })
    },
    /** With the small window's own button. */
    replay() {
      inSmallWindow.seek(0)
      inSmallWindow.change({ isOn: true })
    },
    /** The app is left. True when a clip goes on in the small window, which a locked phone hasn't. */
    leave(isLocked) {
      const going = [...players].filter(
        ({ isRunning, player }) =>
          isRunning && screen.findVideoView(player)?.props.startsPictureInPictureAutomatically,
      )
      const isWindowOpen = going.length > 0 && !isLocked
      inSmallWindow = going[0]
      for (const playback of players) {
        // Android takes it that the window comes, and pauses only what can be heard.
        const isSpared = going.includes(playback) && (isWindowOpen || !isIos)
        if (!isSpared && (isIos || playback.isRunning)) playback.change({ isOn: false })
      }
      return isWindowOpen
    },
  }
}
