import { computed, shallowReactive, shallowRef } from 'vue'
import { useRights } from '@/composables/useRights'
import { useSave } from '@/composables/useSave'
import type { Equipment } from '@/models/Equipment'
import { ShopOrder } from '@/models/ShopOrder'
import type { ShopProduct } from '@/models/ShopProduct'
import type { Person } from '@/models/User'
import { WorkOrder, type JobStatus } from '@/models/WorkOrder'
import { useClubStore } from '@/store/club'

interface Wanted {
  /** An empty record until a buyer is chosen. */
  client: Partial<Person>
  quantity: number
  /** Of a stringing. */
  racquet: Partial<Equipment>
  clients_string: 0 | 1
  /** The club's string that it takes. */
  string: Partial<ShopProduct>
}

interface Job {
  assignee: Person
  status: JobStatus
  note: string
}

/** What is ordered: the product, and with a stringing the string, unless the buyer brings his own. */
export function itemsOf(product: ShopProduct, { quantity, racquet, clients_string, string }: Omit<Wanted, 'client'>) {
  if (product.special !== 'stringing') return [{ ...product, quantity, data: {} }]
  const service = { ...product, quantity, data: racquet, clients_string }
  return string.id && !clients_string ? [service, { ...string, quantity: 1, data: {} }] : [service]
}

/**
 * Takes an order and gives its job to somebody. When only the job fails, trying again makes only the job: `isTaken`
 * holds meanwhile, and the order can't be changed any more.
 */
export function useNewOrder(next: string) {
  const club = useClubStore()
  const { user } = useRights()
  const { busy, save } = useSave()
  const wanted: Wanted = shallowReactive({ client: {}, quantity: 1, racquet: {}, clients_string: 0, string: {} })
  const taken = shallowRef<ShopOrder>()

  async function take(order: ShopOrder) {
    let newest: ShopOrder | undefined
    const isTaken = await save(async () => (newest = await order.save()), {
      done: 'Uspješno ste izradili narudžbu',
      state: async () => {
        // Another desk may take an order of the same buyer.
        const orders = await ShopOrder.include('creator').where('club', club.id).where('buyer', wanted.client.id!).all()
        newest = orders.find(({ creator }) => creator?.id === user.value?.id)
        return newest?.id
      },
    })
    if (isTaken) taken.value = newest
  }

  async function send(product: ShopProduct, job: Job) {
    const { client, clients_string, racquet } = wanted
    if (!taken.value) await take(new ShopOrder({ client, items: itemsOf(product, wanted), note: job.note }))
    const order = taken.value
    if (!order) return
    const data = product.special === 'stringing' ? { clients_string, racquet } : { clients_string: 0, racquet: null }
    await save(() => new WorkOrder({ ...job, data }).for(order).save(), {
      done: 'Uspješno ste izradili radni nalog',
      state: async () => (await ShopOrder.include('work_orders').find(order.id)).work_orders?.length,
      next,
    })
  }

  return { wanted, hasBuyer: computed(() => wanted.client.id !== undefined), busy, send, isTaken: computed(() => taken.value !== undefined) }
}
