import { reactive, watch } from 'vue'
import { toast } from '@/composables/toast'

/** Somebody to be placed in a bracket that no back end knows of. */
export interface LotPlayer {
  id: number
  display_name: string
  image: string | null
  age?: number
  score?: number
}

/** How many may be seeded in a bracket of that size. */
export const numOfSeeds: Record<number, number[]> = {
  4: [2], 8: [2, 4], 16: [2, 4, 8], 32: [2, 4, 8, 16], 64: [2, 4, 8, 16, 32], 128: [2, 4, 8, 16, 32, 64], 256: [2, 4, 8, 16, 32, 64],
}

type Places = (LotPlayer | null)[]

/** Places players in a bracket and on its seeds, on this screen alone. */
export function useLots(players: () => LotPlayer[], size: () => number, seeds = 0) {
  const lots = reactive({
    playerList: [...players()],
    bracket: [] as Places,
    seedsNumber: seeds,
    seeds: [] as Places,

    /** Whoever gets a place leaves the list, and comes back to its end with the place. */
    seat(places: Places, place: number, player: LotPlayer) {
      places[place] = player
      lots.playerList = lots.playerList.filter(({ id }) => id !== player.id)
    },
    clear(places: Places, place: number) {
      const player = places[place]
      places[place] = null
      if (player) lots.playerList.push(player)
    },
    chooseSeeds(count: number) {
      lots.seedsNumber = count
    },
    swap(from: number, to: number) {
      const { bracket } = lots
      toast.success('premjetenIgraSPozicijeNa', { name: bracket[from]?.display_name, from: from + 1, to: to + 1 })
      ;[bracket[from], bracket[to]] = [bracket[to]!, bracket[from]!]
    },
    randomOrder() {
      const drawn = players().map(player => ({ player, lot: Math.random() }))
      lots.bracket = drawn.sort((a, b) => a.lot - b.lot).map(({ player }) => player)
      lots.playerList = []
    },
  })
  const empty = (count: number): Places => Array.from({ length: count }, () => null)
  watch(size, count => (lots.bracket = empty(count)), { immediate: true })
  watch(() => lots.seedsNumber, count => (lots.seeds = empty(count)), { immediate: true })
  return lots
}

export type Lots = ReturnType<typeof useLots>
