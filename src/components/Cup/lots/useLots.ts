import { reactive, watch } from 'vue'
import { toast } from '@/composables/toast'

/** A player in a bracket that is only tried out. */
export interface LotPlayer {
  id: number
  display_name: string
  image: string | null
  age?: number
  score?: number
}

/** The numbers of seeds to choose from, by bracket size. */
export const numOfSeeds: Record<number, number[]> = {
  4: [2], 8: [2, 4], 16: [2, 4, 8], 32: [2, 4, 8, 16], 64: [2, 4, 8, 16, 32], 128: [2, 4, 8, 16, 32, 64], 256: [2, 4, 8, 16, 32, 64],
}

type Places = (LotPlayer | null)[]

/** Places players in a bracket and its list of seeds. Nothing is saved. */
export function useLots(players: () => LotPlayer[], size: () => number, seeds = 0) {
  const lots = reactive({
    playerList: [...players()],
    bracket: [] as Places,
    seedsNumber: seeds,
    seeds: [] as Places,

    /** Moves a player from the list to a place. `clear` moves the player back to the end of the list. */
    seat(places: Places, index: number, player: LotPlayer) {
      places[index] = player
      lots.playerList = lots.playerList.filter(({ id }) => id !== player.id)
    },
    clear(places: Places, index: number) {
      const player = places[index]
      places[index] = null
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
