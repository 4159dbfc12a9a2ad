/*
 * Holds the rewards that viewers can earn coins with, and their texts. `insertRewards` writes each
 * entry of `seedRewards` as one reward plus one text row per supported language, and resolves the
 * texts with `translate`. The button label after a claim and the thank-you message are shared by
 * the rewards instead of being repeated in each. All of this data is part of the seed version, so
 * even a corrected word leads to a new version.
 */
import type { Translated } from './catalogue'

/**
 * One reward with its texts. `coins`, `autoClaim` and `icon` go into the reward row, while the
 * link and the texts go into the row of each language.
 */
type SeedReward = {
  /** The app has special actions for "turn-on-notifications" and "user-calls". */
  key: string
  /**
   * The amount belongs to the reward itself, so it is the same in all languages.
   */
  coins: number
  /**
   * Also decides about the thank-you texts: with false, `insertRewards` leaves the after-claim
   * title and body blank, because no coins have been granted at that point.
   */
  autoClaim: boolean
  /**
   * Stored as a plain name such as "bell" and not as a path. The seed doesn't check it, so a
   * misspelled name is inserted without an error.
   */
  icon: string
  /** A path in the local service, which redirects to the page in the setting `OUTSIDE_PAGES`. */
  link: string
  /**
   * English is the fallback for a missing language. None of the texts here has an `es-419` entry,
   * so Latin American viewers get the Spanish one.
   */
  headline: Translated
  /**
   * The label of the button before the claim; `rewardClaimedLabel` supplies the one for its
   * disabled state.
   */
  actionName: Translated
}

/**
 * Shared by the three social media rewards, so a change here alters the button of all of them.
 */
const follow: Translated = {
  en: 'Follow',
  de: 'Folgen',
  fr: 'Suivre',
  es: 'Seguir',
  it: 'Segui',
  nl: 'Volgen',
  pl: 'Obserwuj',
  'pt-BR': 'Seguir',
  ru: 'Подписаться',
  tr: 'Takip et',
}

/**
 * The order matters while seeding, because the texts are matched to the inserted ids by position.
 * Entries can be added or moved freely, as both steps of `insertRewards` read this same list.
 */
export const seedRewards: SeedReward[] = [
  {
    key: 'turn-on-notifications',
    coins: 20,
    autoClaim: true,
    icon: 'bell',
    link: '/',
    headline: {
      en: 'Turn on notifications and never miss a cliffhanger',
      de: 'Schalte Mitteilungen ein und verpasse keinen Cliffhanger',
      fr: 'Activez les notifications et ne ratez aucun rebondissement',
      es: 'Activa las notificaciones y no te pierdas ningún final de infarto',
      it: 'Attiva le notifiche e non perdere nessun colpo di scena',
      nl: 'Zet meldingen aan en mis geen enkele cliffhanger',
      pl: 'Włącz powiadomienia i nie przegap żadnego zwrotu akcji',
      'pt-BR': 'Ative as notificações e não perca nenhuma reviravolta',
      ru: 'Включите уведомления и не пропустите развязку',
      tr: 'Bildirimleri aç, heyecanlı hiçbir anı kaçırma',
    },
    actionName: {
      en: 'Turn on',
      de: 'Einschalten',
      fr: 'Activer',
      es: 'Activar',
      it: 'Attiva',
      nl: 'Aanzetten',
      pl: 'Włącz',
      'pt-BR': 'Ativar',
      ru: 'Включить',
      tr: 'Aç',
    },
  },
  {
    key: 'follow-instagram',
    coins: 10,
    autoClaim: true,
    icon: 'instagram',
    link: '/social/instagram',
    headline: {
      en: 'Follow us on Instagram',
      de: 'Folge uns auf Instagram',
      fr: 'Suivez-nous sur Instagram',
      es: 'Síguenos en Instagram',
      it: 'Seguici su Instagram',
      nl: 'Volg ons op Instagram',
      pl: 'Obserwuj nas na Instagramie',
      'pt-BR': 'Siga a gente no Instagram',
      ru: 'Подпишитесь на нас в Instagram',
      tr: 'Bizi Instagram’da takip et',
    },
    actionName: follow,
  },
  {
    key: 'follow-tiktok',
    coins: 10,
    autoClaim: true,
    icon: 'tiktok',
    link: '/social/tiktok',
    headline: {
      en: 'Follow us on TikTok',
      de: 'Folge uns auf TikTok',
      fr: 'Suivez-nous sur TikTok',
      es: 'Síguenos en TikTok',
      it: 'Seguici su TikTok',
      nl: 'Volg ons op TikTok',
      pl: 'Obserwuj nas na TikToku',
      'pt-BR': 'Siga a gente no TikTok',
      ru: 'Подпишитесь на нас в TikTok',
      tr: 'Bizi TikTok’ta takip et',
    },
    actionName: follow,
  },
  {
    key: 'follow-facebook',
    coins: 10,
    autoClaim: true,
    icon: 'facebook',
    link: '/social/facebook',
    headline: {
      en: 'Follow us on Facebook',
      de: 'Folge uns auf Facebook',
      fr: 'Suivez-nous sur Facebook',
      es: 'Síguenos en Facebook',
      it: 'Seguici su Facebook',
      nl: 'Volg ons op Facebook',
      pl: 'Obserwuj nas na Facebooku',
      'pt-BR': 'Siga a gente no Facebook',
      ru: 'Подпишитесь на нас в Facebook',
      tr: 'Bizi Facebook’ta takip et',
    },
    actionName: follow,
  },
  {
    key: 'user-calls',
    coins: 100,
    autoClaim: false,
    icon: 'phone-alt',
    link: '/calls',
    headline: {
      en: 'Tell us in a short call what you love, and what you don’t',
      de: 'Erzähl uns in einem kurzen Gespräch, was du liebst und was nicht',
      fr: 'Dites-nous lors d’un court appel ce que vous aimez, ou pas',
      es: 'Cuéntanos en una llamada corta qué te encanta y qué no',
      it: 'Raccontaci in una breve chiamata cosa ami e cosa no',
      nl: 'Vertel ons in een kort gesprek wat je leuk vindt en wat niet',
      pl: 'Opowiedz nam w krótkiej rozmowie, co lubisz, a czego nie',
      'pt-BR': 'Conte em uma ligação rápida o que você ama e o que não',
      ru: 'Расскажите в коротком звонке, что вам нравится, а что нет',
      tr: 'Kısa bir görüşmede neleri sevdiğini, neleri sevmediğini anlat',
    },
    actionName: {
      en: 'Book a call',
      de: 'Termin buchen',
      fr: 'Réserver',
      es: 'Reservar',
      it: 'Prenota',
      nl: 'Afspraak maken',
      pl: 'Umów się',
      'pt-BR': 'Agendar',
      ru: 'Записаться',
      tr: 'Randevu al',
    },
  },
]

/** Not listed in the app, because it has no texts. Viewers get it with the link `/claim-reward?id=welcome-gift`. */
export const seedGift = { humanReadableKey: 'welcome-gift', coins: 25 }

/**
 * Saved as `disabledActionName` for all entries of `seedRewards`, including "user-calls", which
 * isn't claimed automatically.
 */
export const rewardClaimedLabel: Translated = {
  en: 'Claimed',
  de: 'Erhalten',
  fr: 'Obtenu',
  es: 'Conseguido',
  it: 'Ottenuto',
  nl: 'Ontvangen',
  pl: 'Odebrano',
  'pt-BR': 'Resgatado',
  ru: 'Получено',
  tr: 'Alındı',
}

/**
 * Used only for rewards with `autoClaim`. The body says that the coins have arrived, which would
 * be untrue for a reward like "user-calls", where the tap just opens the task.
 */
export const rewardAfterClaim: { title: Translated; body: Translated } = {
  title: {
    en: 'Thank you!',
    de: 'Danke!',
    fr: 'Merci !',
    es: '¡Gracias!',
    it: 'Grazie!',
    nl: 'Dank je wel!',
    pl: 'Dziękujemy!',
    'pt-BR': 'Obrigado!',
    ru: 'Спасибо!',
    tr: 'Teşekkürler!',
  },
  body: {
    en: 'Your coins are in your wallet.',
    de: 'Deine Münzen sind gutgeschrieben.',
    fr: 'Vos pièces sont dans votre portefeuille.',
    es: 'Tus monedas ya están en tu monedero.',
    it: 'Le tue monete sono nel portafoglio.',
    nl: 'Je munten staan in je portemonnee.',
    pl: 'Twoje monety są już w portfelu.',
    'pt-BR': 'Suas moedas já estão na carteira.',
    ru: 'Монеты уже в вашем кошельке.',
    tr: 'Puanların cüzdanında.',
  },
}
