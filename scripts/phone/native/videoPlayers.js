/** Of every clip, in ms. */
const LENGTH = 60_000

/** Players that start, wait, fail and end as those of `expo-video` do, each with the system's own beneath it. */
module.exports = ({ isIos, line, now, played, startTimer, stopTimer }, screen) => {
  const players = new Set()
  let inSmallWindow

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
        this.end = startTimer(() => this.finish(), LENGTH - this.place)
        if (!isRunning) played.push({ clip: this.clip, player: this.player.__expo_shared_object_id__ })
        // Its view may have come after the clip.
        screen.showFirstPicture(this.player)
      }
      if (status !== this.status) this.tell('statusChange', { status: this.status, error })
      if (isRunning !== this.isRunning) this.tell('playingChange', { isPlaying: this.isRunning })
    }

    finish() {
      this.tell('playToEnd')
      // Android still wants to play: whoever seeks then starts it.
      if (this.isLooping) this.change({ place: 0 })
      else this.change({ place: LENGTH, ...(isIos ? { isOn: false } : { status: 'idle' }) })
    }

    seek(place) {
      const hasEnded = this.status === 'idle' && this.duration > 0
      this.change({ place, status: hasEnded ? 'readyToPlay' : this.status })
    }

    async replace(clip) {
      if (isIos && !(await this.prepare())) return
      this.change({ clip, place: 0, duration: 0, status: 'loading' })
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
    },
    release({ playback }) {
      playback.change({ isOn: false })
      players.delete(playback)
    },
    playing: ({ playback }) => playback.isRunning,
    status: ({ playback }) => playback.status,
    duration: ({ playback }) => playback.duration / 1000,
    currentTime: ({ playback }) => playback.position / 1000,
    bufferedPosition: ({ playback }) => (playback.status === 'loading' ? 0 : playback.duration / 1000),
    changes: {
      currentTime: ({ playback }, seconds) => playback.seek(seconds * 1000),
      loop: ({ playback }, isLooping) => playback.change({ isLooping }),
      timeUpdateEventInterval({ playback }, seconds) {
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
