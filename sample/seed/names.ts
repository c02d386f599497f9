/**
 * Derives a repeatable invented person from a numeric id without any random source, so the same id
 * gives the same gender and name on each run. `nameOf` picks one of the two first-name lists and
 * combines it with the shared surname list.
 */
const women = ['Ana', 'Marta', 'Lucija', 'Nika', 'Dora', 'Ema', 'Petra', 'Klara', 'Tena', 'Iris', 'Vesna', 'Jelena', 'Katja', 'Greta', 'Chiara', 'Élise', 'Mirela', 'Snježana', 'Lana', 'Helena', 'Ivana', 'Sofija', 'Tihana', 'Branka', 'Zrinka']
const men = ['Luka', 'Filip', 'Matej', 'Jakov', 'Karlo', 'Tin', 'Domagoj', 'Hrvoje', 'Zoran', 'Stjepan', 'Andrej', 'Jonas', 'Matteo', 'Étienne', 'Vedran', 'Krešimir', 'Nenad', 'Roko', 'Šimun', 'Tomislav', 'Emil', 'Gašper', 'Dražen', 'Borna', 'Igor']
const surnames = [
  'Posavac', 'Krznarić', 'Hribar', 'Lipovac', 'Zagorec', 'Brezovec', 'Dujmović', 'Šestan', 'Vrbanić', 'Jagar', 'Kolarić', 'Medvedec', 'Orešković', 'Lindner',
  'Tkalčec', 'Bukvić', 'Grbavac', 'Hajduković', 'Jelušić', 'Kamenar', 'Lončarek', 'Mesarić', 'Njegovec', 'Obradin', 'Pleše', 'Rakovac', 'Sertić', 'Škrlec',
  'Turković', 'Ugarković', 'Valentić', 'Zebec', 'Žagar', 'Aichinger', 'Bertolini', 'Cvetko', 'Čavlek', 'Drvodelić', 'Fabijanec', 'Golubar', 'Hrastić', 'Ivšić',
  'Jurinjak', 'Kovačec', 'Ladišić', 'Marchetto', 'Novosel', 'Osredečki', 'Pintarić', 'Roginek', 'Slamnig-Vukotić', 'Štefanac', 'Tomašek', 'Vidmar', 'Winkler', 'Zlatar',
  'Županić', 'Bogović', 'Cindrić', 'Delač', 'Dubreuil', 'Erceg', 'Filipan', 'Gregurek', 'Habek', 'Jambrek', 'Kušan', 'Lovrek', 'Mikulan', 'Nemčić', 'Palčec',
]

/** An invented name. Consecutive ids have different surnames. */
export function nameOf(id: number) {
  const gender = id % 5 < 2 ? 'F' : 'M'
  const first = gender === 'F' ? women : men
  // Ids must be non-negative whole numbers. For id 26 the index is (182 + 1 + 0) % 25 = 8, giving
  // `women[8]` and `surnames[26]`. Without the last term, ids 5 and 76 would both reach index 10
  // with the same surname.
  return {
    gender,
    first_name: first[(id * 7 + Math.floor(id / 25) + 2 * Math.floor(id / surnames.length)) % first.length]!,
    last_name: surnames[id % surnames.length]!,
  } as const
}
