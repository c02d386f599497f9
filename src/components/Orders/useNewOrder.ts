import { computed, shallowReactive, shallowRef } from 'vue'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'
import { useSendOnce } from '@/composables/useSendOnce'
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
export function useNewOrder(done: () => unknown) {
  const club = useClubStore()
  const { busy, save } = useSave()
  const sendOrder = useSendOnce()
  const sendJob = useSendOnce()
  const wanted: Wanted = shallowReactive({ client: {}, quantity: 1, racquet: {}, clients_string: 0, string: {} })
  const taken = shallowRef<ShopOrder>()
  /** The buyer's newest order before this one: a newer one is this one, though no answer came. */
  let last: { buyer: number; order: number } | undefined

  async function take(order: ShopOrder) {
    const buyer = wanted.client.id!
    const newest = async () => (await ShopOrder.where('club', club.id).where('buyer', buyer).limit(1).all())[0]
    if (last?.buyer !== buyer) last = { buyer, order: (await newest())?.id ?? 0 }
    await sendOrder(async () => (taken.value = await order.save()), async () => {
      const found = await newest()
      if (found && found.id > last!.order) taken.value = found
      return taken.value !== undefined
    })
    toast.success('Uspješno ste izradili narudžbu')
  }

  async function giveJob(job: WorkOrder) {
    const { id } = taken.value!
    await sendJob(() => job.for(taken.value!).save(), async () => Boolean((await ShopOrder.include('work_orders').find(id)).work_orders?.length))
    toast.success('Uspješno ste izradili radni nalog')
  }

  const send = (product: ShopProduct, job: Job) => save(async () => {
    const { client, clients_string, racquet } = wanted
    if (!taken.value) await take(new ShopOrder({ client, items: itemsOf(product, wanted), note: job.note }))
    await giveJob(new WorkOrder({ ...job, data: product.special === 'stringing' ? { clients_string, racquet } : { clients_string: 0, racquet: null } }))
    await done()
  })

  return { wanted, hasBuyer: computed(() => wanted.client.id !== undefined), busy, send, isTaken: computed(() => taken.value !== undefined) }
}
