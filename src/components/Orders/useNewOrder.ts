import { computed, shallowReactive, shallowRef } from 'vue'
import { isRefusal } from '@/app/http'
import { toast } from '@/composables/toast'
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

const hasJob = async ({ id }: ShopOrder) => Boolean((await ShopOrder.include('work_orders').find(id)).work_orders?.length)

/**
 * Takes an order and gives its job to somebody. When only the job fails, trying again makes only the job: `isTaken`
 * holds meanwhile, and the order can't be changed any more.
 */
export function useNewOrder(done: () => void) {
  const club = useClubStore()
  const { busy, save } = useSave()
  const wanted: Wanted = shallowReactive({ client: {}, quantity: 1, racquet: {}, clients_string: 0, string: {} })
  const taken = shallowRef<ShopOrder>()
  /** An order that no answer came for, known by what was the buyer's newest one before it. */
  let unanswered: { buyer: number; before: number } | undefined

  const newestOf = async (buyer: number) => Math.max(0, ...(await ShopOrder.where('club', club.id).where('buyer', buyer).limit(1).all()).map(({ id }) => id))

  async function take(product: ShopProduct, note: string) {
    const buyer = wanted.client.id!
    if (unanswered?.buyer === buyer) {
      const newest = await newestOf(buyer)
      if (newest > unanswered.before) return new ShopOrder({ id: newest })
    }
    unanswered = { buyer, before: await newestOf(buyer) }
    try {
      return await new ShopOrder({ client: wanted.client, items: itemsOf(product, wanted), note }).save()
    } catch (error) {
      if (isRefusal(error)) unanswered = undefined
      throw error
    }
  }

  const send = (product: ShopProduct, job: Job) => save(async () => {
    const isAgain = taken.value !== undefined
    if (!isAgain) {
      taken.value = await take(product, job.note)
      toast.success('Uspješno ste izradili narudžbu')
    }
    const order = taken.value!
    const { clients_string, racquet } = wanted
    const data = product.special === 'stringing' ? { clients_string, racquet } : { clients_string: 0, racquet: null }
    if (!isAgain || !await hasJob(order)) await new WorkOrder({ ...job, data }).for(order).save()
    toast.success('Uspješno ste izradili radni nalog')
    done()
  })

  return { wanted, hasBuyer: computed(() => wanted.client.id !== undefined), busy, send, isTaken: computed(() => taken.value !== undefined) }
}
