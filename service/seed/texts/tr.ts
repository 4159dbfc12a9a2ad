/*
 * Holds the Turkish title and summary of each series listed here, as one constant object keyed by
 * the series slug. Nothing runs in this module: the object is plain data, and the type-only import
 * disappears when the code is compiled, so loading the texts doesn't load the catalogue module.
 * The `SeriesTexts` annotation makes the compiler check the entries against the shape declared
 * there, so a value of the wrong type shows up in the type check and not when a viewer opens a
 * series. The order of the entries carries no meaning for a lookup by key.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * The keys are identifiers and stay untranslated: `moonbound_qnv` is the slug that a request uses,
 * while 'Aya Bağlı' is the text to read. Renaming a key here would detach its texts from the
 * series. Turkish puts an apostrophe between a name and its suffix, as in `Viyana’ya` or `Hale’e`.
 * The strings use the typographic ’ for it, because a straight one would end the single-quoted
 * literal. Suffixes follow the sound of the name (`Hale’e`, but `Maya’nın`), so replacing a name
 * can also mean changing its ending. The texts contain no placeholders.
 */
export const tr: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Düşmanıma Yemin',
    summary:
      'İki aile, bir savaş, bir düğün. Isla kanı durdurmak için Dante Corvane ile evlenir; gelin buketinde bir bıçak vardır. Sonra Dante, ona sıkılan kurşunun önüne atlar.',
  },
  the_wrong_groom_qnv: {
    title: 'Yanlış Damat',
    summary:
      'Nora düğün planlar ama hiçbirinde ağlamaz. Bu kez gelin kız kardeşi, damat ise Viyana’ya giden gece treninde tanıştığı ve bir türlü unutamadığı yabancıdır.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Milyarderin İmzası',
    summary:
      'Ava, babasının tiyatrosunu kurtarmak için ona hayatının bir yılını satar. Sözleşmede kırk madde var. Sebastian Crane’e âşık olmak hepsini birden çiğner.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Otuz Günlüğüne Bayan Hale',
    summary:
      'Theo Hale’e, büyükannesi vasiyeti imzalayana kadar bir eş lazım. June’a ise kira parası. Kurallar basit: bir yatak, iki yastık ve otuzuncu günden önce âşık olmak yok.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Sözleşmeli Sevgili',
    summary:
      'Birinci sayfa: herkesin içinde el ele tutuşmak. İkinci sayfa: tanıksız öpüşmek yok. Sözleşmeyi Mia yazdı; şimdi onu bırakmamasını sağlayacak sayfayı arıyor.',
  },
  collateral_heart_qnv: {
    title: 'Rehin Kalp',
    summary:
      'Kardeşi yanlış masada iki milyon kaybetti. Valerio Greco para istemiyor. Hiçbir kapının içeriden kilitlenmediği bir evde, bir mevsim boyunca Lena’yı yanında istiyor.',
  },
  guarding_miss_ashford_qnv: {
    title: 'Bayan Ashford’un Koruması',
    summary:
      'Birinci kural: müşterine, onun sana baktığı gibi bakma. Biri senatörün kızını öldürmek istiyor ve Cole’un silah sesini kaçırmasına yalnızca bir öpücük kaldı.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'Wren Gölü’nde Son Yaz',
    summary:
      'Sekiz hafta, bir iskele ve mektuplara cevap vermeyi bırakan çocuk. Üniversite onları iki ayrı kıyıya savurmadan Wyatt’ın Sadie’ye bir cevap borcu var ve o cevabı göl saklıyor.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'Dokuzuncu Katın Varisi',
    summary:
      'Clara her gece, aslında kendisine ait olan şirketin toplantı odasını siliyor. Yukarıda biri dedesini zehirledi. Temizlikçiye selam veren tek kişi, en çok şüphelendiği adam.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Aurelia Oteli’nde Gece Yarısı',
    summary:
      'Bir anahtar, iki konuk ve sahil yolunu kapatan bir fırtına. İsimsiz tek bir gecede anlaşırlar. Pazartesi günü adam, kadının yeni patronu olarak tanıtılır.',
  },
  objection_my_love_qnv: {
    title: 'İtirazım Var Aşkım',
    summary:
      'Mahkemede birbirlerini paramparça ederler. Asansörde gözlerini alamazlar. Priya ve Grant, on yılın boşanma davasında karşı karşıya; aralarında yalnızca bir otel barı var.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Belanın Numarası On Bir',
    summary:
      'Buz patencisi Skye, pist saatlerini hokey takımına, sabrını da kaptanına kaptırdı. Kaptan bir anlaşma öneriyor: ona düşmemeyi öğretirse gece yarısı pist onun.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'Noel’lik Sevgili',
    summary:
      'Holly bütün köye yanında birini getireceğini söyledi. Kuzeye giden son trende yalnızca eski sevgilisinin ağabeyi var ve kendisi kaz kesmekte şaşırtıcı derecede iyi.',
  },
  salt_on_your_skin_qnv: {
    title: 'Tenindeki Tuz',
    summary:
      'Kadın adaya annesinin evini satmaya geldi. Adam ise yıkmaya. Aralarında kavurucu bir ağustos, su alan bir tekne ve başka kimsenin bulamadığı bir koy var.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Dük’ün Mürebbiyesi',
    summary:
      'Bayan Hartley iki yaramaz çocuğa Fransızca öğretecek. Doğu kanadına girmeyecek ve Ravensmere Dükü gecenin üçünde piyano çaldığında ona karşılık vermeyecek.',
  },
  moonbound_qnv: {
    title: 'Aya Bağlı',
    summary:
      'Rhea kurt avlamak için yetiştirildi. Yirminci yaş gününde ay onu kurtlardan biri olarak, üstelik sürüsünü yakmaya yemin ettiği alfanın eşi olarak damgalar.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'Kış Kralının Gelini',
    summary:
      'Vadi her yüzüncü kışta buz sarayına bir gelin gönderir, hiçbiri geri dönmez. Wilda kız kardeşinin yerine gider; pelerininin altında bir meşale, aklında kışı bitirecek bir plan vardır.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Yukarıda Biri Uyuyor',
    summary:
      'Maya’nın üst katındaki daire altı yıldır boş. Her gece 3.07’de biri orada yürüyor, yatağının tam üstünde durup bekliyor. Ona inanan komşunun ise bir anahtarı var.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'Dul Kadının Elmasları',
    summary:
      'Cuma günü Vera’nın kocasını, cumartesi günü adını gömdüler. Pazar günü Vera, kocasının çaldığı elmasları taktı ve bütün ortaklarını akşam yemeğine davet etti.',
  },
  seven_days_before_you_qnv: {
    title: 'Senden Yedi Gün Önce',
    summary:
      'Iris pazar günü dördüncü peronda hayatının aşkıyla tanışır. Pazar günü adam ölür. Sonra garın saati geri işler: onu henüz tanımayan bir adamı kurtarmak için yedi gün.',
  },
  ember_and_oath_qnv: {
    title: 'Kor ve Yemin',
    summary:
      'Son ejderha binicisini seçti: zincire vurulmuş bir hırsız. Onu yakalayan prens ona uçmayı öğretmeli ve köyünü kimin yaktığını hiç öğrenmemesi için dua etmeli.',
  },
}
