import type { LanguageCode } from '@/contract/languages'

type MailPageText = 'verifiedBefore' | 'brokenLink' | 'askForAnother' | 'passwordChanged'

/** Texts that only the pages in `mailPages.ts` use. Texts that the app uses as well are in `src/texts`. */
export const mailPageTexts: Record<Exclude<LanguageCode, 'es-419'>, Record<MailPageText, string>> = {
  en: {
    verifiedBefore: 'Your email address is already verified',
    brokenLink: 'This link no longer works',
    askForAnother: 'It has been used, or it is too old. Ask for a new one in the app.',
    passwordChanged: 'Your new password is set',
  },
  de: {
    verifiedBefore: 'Deine E-Mail-Adresse ist schon bestätigt',
    brokenLink: 'Dieser Link funktioniert nicht mehr',
    askForAnother: 'Er wurde schon benutzt oder ist zu alt. Fordere in der App einen neuen an.',
    passwordChanged: 'Dein neues Passwort gilt jetzt',
  },
  fr: {
    verifiedBefore: 'Ton adresse e-mail est déjà vérifiée',
    brokenLink: 'Ce lien ne fonctionne plus',
    askForAnother: 'Il a déjà servi ou il est trop ancien. Demandes-en un nouveau dans l’application.',
    passwordChanged: 'Ton nouveau mot de passe est enregistré',
  },
  es: {
    verifiedBefore: 'Tu correo electrónico ya está verificado',
    brokenLink: 'Este enlace ya no funciona',
    askForAnother: 'Ya se ha usado o es demasiado antiguo. Pide uno nuevo en la aplicación.',
    passwordChanged: 'Tu nueva contraseña está guardada',
  },
  it: {
    verifiedBefore: 'Il tuo indirizzo e-mail è già verificato',
    brokenLink: 'Questo link non funziona più',
    askForAnother: 'È già stato usato o è troppo vecchio. Richiedine uno nuovo nell’app.',
    passwordChanged: 'La tua nuova password è stata salvata',
  },
  'pt-BR': {
    verifiedBefore: 'Seu e-mail já está verificado',
    brokenLink: 'Este link não funciona mais',
    askForAnother: 'Ele já foi usado ou é antigo demais. Peça um novo no aplicativo.',
    passwordChanged: 'Sua nova senha foi salva',
  },
  tr: {
    verifiedBefore: 'E-posta adresin zaten doğrulanmış',
    brokenLink: 'Bu bağlantı artık çalışmıyor',
    askForAnother: 'Daha önce kullanılmış ya da çok eski. Uygulamadan yeni bir tane iste.',
    passwordChanged: 'Yeni şifren kaydedildi',
  },
  pl: {
    verifiedBefore: 'Twój adres e-mail jest już zweryfikowany',
    brokenLink: 'Ten link już nie działa',
    askForAnother: 'Został już użyty albo jest za stary. Poproś o nowy w aplikacji.',
    passwordChanged: 'Twoje nowe hasło jest zapisane',
  },
  ru: {
    verifiedBefore: 'Твой адрес электронной почты уже подтверждён',
    brokenLink: 'Эта ссылка больше не работает',
    askForAnother: 'Она уже использована или устарела. Запроси новую в приложении.',
    passwordChanged: 'Новый пароль сохранён',
  },
  nl: {
    verifiedBefore: 'Je e-mailadres is al bevestigd',
    brokenLink: 'Deze link werkt niet meer',
    askForAnother: 'Hij is al gebruikt of te oud. Vraag in de app een nieuwe aan.',
    passwordChanged: 'Je nieuwe wachtwoord is opgeslagen',
  },
}
