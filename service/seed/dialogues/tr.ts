/*
 * Provides the Turkish dialogue as static data, one string per series key, ready to be looked up
 * without any setup or call order. Each string is a short script whose exchanges follow one
 * another in story order, and later ones lean on earlier ones: in trouble_wears_eleven_qnv the
 * opening "on bir numara" is what gives "On bir numarayı bıraktım" its weight at the end. An edit
 * to one line therefore has to be read against the whole entry. The annotation with SeriesLines
 * lets the compiler check the object against the shared type, but it cannot check wording, line
 * counts or blank lines inside the strings.
 */
import type { SeriesLines } from '../dialogues'

/**
 * Politeness sits in the verb endings, so a change of tone is easy to lose:
 * guarding_miss_ashford_qnv opens with the formal "kalın" and "gördünüz", then turns intimate with
 * "bana bak", and midnight_at_hotel_aurelia_qnv saves its informal "Patronun" for the last line.
 * The pronoun "o" has no gender, so "O başlattı" relies on context where Portuguese says "ela".
 * Changing case needs the Turkish locale, since plain toLowerCase turns "İ" into an i plus a
 * combining dot. Quotes and apostrophes can be typed as they are inside these strings, but a
 * backtick or a dollar sign followed by an opening brace must be escaped.
 */
export const tr: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Düğünümüze bıçak getirmişsin.
    Sen de aileni.
    O zaman gülümse. Herkes bize bakıyor.
    Beyazın sana yakışmasından nefret ediyorum.

    O kurşun benim içindi.
    Biliyorum. Nişan aldığını gördüm.
    O zaman neden önüme geçtin?

    Seni korumaya yemin ettim.
    Yalan söylüyordun.
    Yalnızca senden nefret ettiğimi söylerken.

    Emri veren babamdı.
    Silahı dolduran da ağabeyim.
    O zaman birbirimizden başka kimsemiz kalmadı.`,
  the_wrong_groom_qnv: `
    Biz daha önce tanıştık.
    Hayır. Sizi hatırlardım.
    Gece treni. Atkım sende kaldı.
    Lütfen. Yarın kız kardeşinle evleniyorum.

    Bana adını hiç söylemedin.
    Sen daha önce indin.
    O peronda bir saat bekledim.

    Seni kaybettiğim için ona evet dedim.
    Şu anda çiçekleri seçiyor.
    Sus de, susayım.

    Kız kardeşim atkıyı buldu.
    Ona ne söyledin?
    Hiçbir şey. Kimin ona ağladığını sordu.`,
  signed_by_the_billionaire_qnv: `
    Yedinci madde: Âşık olmak yasak.
    Bay Crane, kendinizi fazla beğeniyorsunuz.
    Onu kendimi korumak için yazdım.
    Öyleyse elleriniz neden titriyor?

    On ikinci madde: Her cuma akşam yemeği.
    Geçen sefer şoförünüzle bir salata geldi.
    Bu akşam kendim geldim. Salatasız.

    Tiyatromun yanındaki binayı almışsınız.
    Çatısı sizinkine akıtıyordu.
    Bu sözleşmede yok.

    Yılımız gece yarısı bitiyor.
    O zaman kalemi verin.
    Sözleşmeyi yaktım, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Birinci gün. Sen solda yatıyorsun.
    Kocalar kapı tarafında yatar.
    Kim demiş?
    Büyükannen. Tam arkanda.

    Peki sana nasıl evlenme teklif etti, canım?
    Yağmurda, diz çökerek.
    Orası otobüs durağıydı, büyükanne.

    On dokuzuncu gün. Yastığımdasın.
    Yastığın bana geldi.
    Üçüncü kural, June.

    İki hafta önce imzaladım.
    Neden bir şey söylemedin?
    Rol yapmayı yeni bırakmıştınız.`,
  boyfriend_by_contract_qnv: `
    İkinci sayfa: Tanıksız öpüşmek yok.
    Kedi bakıyor.
    Kedi hiçbir şey imzalayamaz.
    O zaman ikinci sayfayı değiştirelim.

    Beşinci sayfa: Bir tatlı, iki kaşık.
    Ben beşinci sayfa yazmadım.
    Ben yazdım. Dün gece.

    Neden buradasın? Kimse bakmıyor.
    Biliyorum. Kontrol ettim.
    O zaman bu sözleşmede yok.

    Burada cuma günü biteceği yazıyor.
    Kendi yazımı okuyamıyorum.
    Güzel. Ben de okuyamıyorum.`,
  collateral_heart_qnv: `
    Sana borcu olan kardeşim, ben değilim.
    Korkaklardan hiçbir şey almam.
    Ya kaçarsam?
    O zaman umarım bana kaçarsın.

    Burada hiçbir kapı içeriden kilitlenmiyor.
    Dışarıdan da.
    Yani gidebilir miyim?

    Gece yarısından beri kapıdasın.
    Açıktı.
    Hep açıktı, Lena.

    Kardeşim yine masanda.
    Yine senin adını koydu ortaya.
    O zaman bana da kart ver.`,
  guarding_miss_ashford_qnv: `
    Arkamda kalın, Bayan Ashford.
    Celeste. Beni ağlarken gördünüz.
    Hiçbir şey görmedim. İşim bu.
    O zaman şimdi bana bak.

    Ateş sizin kendi balkonunuzdan açıldı.
    Anahtar yalnızca ailemde var.
    Beni endişelendiren de bu.

    Kurşunu kendin mi çıkardın?
    Alışkınım.
    Kıpırdama. Bu kez sıra bende.

    Babanız az önce beni kovdu.
    O zaman artık görevde değilsin.
    Hayır, Celeste. Artık değilim.`,
  last_summer_at_lake_wren_qnv: `
    Sana on dokuz mektup yazdım.
    Her birini yüz kere okudum.
    O zaman neden cevap vermeyi bıraktın?
    Göle sor. O biliyor.

    İskelenin altında teneke bir kutu var.
    Orada kalsın, Sadie.
    Üstünde benim adım yazıyor.

    Cevap vermişsin. On dokuz kere.
    Göndermeye hiç cesaret edemedim.
    Burada beni sevdiğin yazıyor.

    Yarın sen doğuya, ben batıya.
    O zaman bana yaz.
    Hayır. Üniversitemi değiştirdim.`,
  the_heiress_on_floor_nine_qnv: `
    Bir leke kalmış.
    Denetçiler de görmedi, efendim.
    Siz aslında kimsiniz?
    Maaşınızı imzalayan kişi.

    Öyleyse neden yerleri siliyorsunuz?
    Temizlikçinin yanında kimse fısıldamaz.
    Peki ne duydunuz?

    Dedemin son çayı burada demlendi.
    O akşam ben demledim.
    Biliyorum. Bu yüzden size soruyorum.

    Zehir benim içindi.
    Biri fincanları değiştirdi.
    Clara, kapı. Yalnız değiliz.`,
  midnight_at_hotel_aurelia_qnv: `
    Tek oda kaldı. Tek yatak.
    İsim yok. Pazartesi yok.
    Ya bir pazartesi istersem?
    O zaman konuşmayı bırakma.

    Yeni müdürünüz Bay Stone.
    Memnun oldum.
    Otelde bir küpe unutmuşsunuz.

    Dokuzuncu sayfada imzanız gerekiyor.
    Kapalı bir kapı gerekiyor.
    Bay Stone, duvarlar camdan.

    İstifa ettim.
    Üç haftadır buradasınız.
    Patronun olarak üç hafta fazla.`,
  objection_my_love_qnv: `
    İtiraz ediyorum. Karşı taraf bana bakıyor.
    Reddedildi. O başlattı.
    İçeride sizi mahvedeceğim.
    Önce yemek yiyelim mi?

    En sevdiğim şarabı ısmarlamışsınız.
    İnsan rakibini tanımalı.
    O zaman hep kazandığımı biliyorsunuz.

    Asansör kaldı.
    Düğmeye siz bastınız, Sterling.
    Susma hakkım var.

    Müvekkillerimiz yeniden evlenmek istiyor.
    Kiminle?
    Birbirleriyle. İkimiz de kaybettik.`,
  trouble_wears_eleven_qnv: `
    Bu benim buzum, on bir numara.
    O zaman bana düşmemeyi öğret.
    Birinci ders: Duvarı bırak.
    Ancak sana tutunabilirsem.

    Gece yarısı bir saat önceydi.
    Kakao getirdim. Bir de özür.
    Patenleri giy. Kakao bende kalıyor.

    Geçen kıştan beri atlamadın.
    Dokuz bin kişinin önünde düştüm.
    Bu gece yalnızca ben varım.

    Finalim senin maçınla aynı gün.
    Biliyorum. On bir numarayı bıraktım.
    Ne yaptın?`,
  the_christmas_boyfriend_qnv: `
    Lütfen benden hoşlanıyormuş gibi yap.
    Ne kadar süre?
    Kaz bitene kadar.
    Holly, bu çok büyük bir kaz.

    Annem bize tek oda verdi.
    Bir de çok küçük bir yatak.
    Sadece iki gece, Ben. Karnını içeri çek.

    Eski sevgilim kapıda.
    Eski sevgilin benim küçük kardeşim.
    Çabuk. Elimi tut.

    Trenin bir saat önce kalktı.
    Biliyorum. Duydum.
    Ve patates soymaya devam mı ettin?`,
  salt_on_your_skin_qnv: `
    Evimi yıkmaya geldin.
    Bir haftalığına geldim.
    Beş hafta oldu.
    Gelgit beni hep geri getiriyor.

    Teknen su alıyor.
    Tekne senin. Ben sadece kürek çekiyorum.
    O zaman yüz. Sona kalan yemek yapar.

    Bu koyu başka kimse bilmiyor mu?
    Annem. Bir de bir adam.
    Adı neydi?

    Fotoğraftaki benim babam.
    Annem onu otuz yıl sakladı.
    Evi de. Onun için.`,
  a_governess_for_the_duke_qnv: `
    Bu kanada girmeniz yasaktı.
    Piyanonuz çağırıyordu, Ekselansları.
    On yıldır kimse onu çalmadı.
    Öyleyse şimdi kim çalıyor?

    Çocuklar kahvaltıda şarkı söylüyor.
    Fransızca, Ekselansları.
    Anneleri öldüğünden beri söylemiyorlardı.

    Kimin portresi duvara dönük?
    Bana güvenen bir kadının.
    O zaman bırakın, odayı yeniden görsün.

    Kız kardeşim yarın gitmenizi istiyor.
    Peki siz ne istiyorsunuz?
    Çalın. Bütün evi uyandırın.`,
  moonbound_qnv: `
    Seni öldürmeye geldim, Alfa.
    Ayın başka planları var.
    Bu işaret ne?
    Benim. Ben de seninkini taşıyorum.

    Babam gümüşle gelecek.
    Gelsin. Artık bizden birisin.
    Ben kimseye ait değilim.

    Dün gece sürüyle koştun.
    Hiçbir şey hatırlamıyorum.
    Gülüyordun, Rhea.

    Avcılar nerede uyuduğumuzu biliyor.
    Onlara kim söyledi?
    Ben. Seni tanımadan önce.`,
  bride_of_the_winter_king_qnv: `
    Bana söz verilen gelin sen değilsin.
    Bana söz verilen canavar da sen değilsin.
    Meşaleyi söndür.
    Sen ısınmadan olmaz.

    Diğer gelinler nerede?
    Dağların ardında, sıcak ülkelerde.
    Gitmelerine izin mi verdin?

    Sarayımı yakmaya gelmiştin.
    Evet. Sonra titrediğini gördüm.
    Yüz yıldır kimse fark etmemişti.

    Kış biterse sen de bitersin.
    Meşaleyi yak, Wilda.
    Sensiz olmaz.`,
  someone_sleeps_upstairs_qnv: `
    Dinle. İşte yine.
    Orada altı yıldır kimse oturmuyor.
    O zaman ışığı az önce kim yaktı?
    Maya. Kapını kilitle.

    O dairenin anahtarı bende.
    Ne zamandan beri?
    Onun kaybolduğu geceden beri.

    Yukarıdaki yatak hâlâ sıcak.
    Hiçbir şeye dokunma.
    Daniel, bu fotoğraftaki benim.

    Saat 3.07. Neredesin?
    Merdivendeyim. İniyorum.
    O zaman yanımda duran kim?`,
  the_widow_wore_diamonds_qnv: `
    Başınız sağ olsun, Bayan Castellan.
    Oturun. Onun tatlısını yiyorsunuz.
    O elmaslar çalıntı.
    İçinizden biri kimden çalındığını söyleyecek.

    Kocanızın dört ortağı vardı.
    Üçü yemeğe geldi.
    Peki dördüncüsü nerede?

    Kanıtlar üzerimde, müfettiş.
    O taşlar camdan.
    Tam da öyle. Peki gerçekleri kimde?

    Tabutu açtık.
    Durun, tahmin edeyim. Boştu.
    Ne zamandır biliyorsunuz?`,
  seven_days_before_you_qnv: `
    Beni henüz tanımıyorsun.
    Bunu buradaki herkese mi söylüyorsun?
    Yalnızca pazar günü kaybedeceğim kişiye.
    O zaman pazara kadar vaktimiz var.

    Yarın 8.14 trenine binme.
    Trenimi nereden biliyorsun?
    Onu seninle daha önce de kaçırdım.

    Seni cuma günü öpeceğimi söylemiştin.
    Bugün daha perşembe.
    O zaman az önce geleceği değiştirdim.

    Bugün dördüncü perondan uzak dur.
    Peki sen nerede olacaksın?
    Senin yerinde.`,
  ember_and_oath_qnv: `
    Ejderha bir hırsızın önünde eğiliyor.
    Zincirlerimi çöz, prens.
    Bizi yakmayacağına yemin et.
    Yalnızca bana yalan söyleyeni yakarım.`,
}
