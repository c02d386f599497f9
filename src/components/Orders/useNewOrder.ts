import { computed, shallowReactive, shallowRef } from 'vue'
import { useRights } from '@/composables/useRights'
import { useSave } from '@/composables/useSave'
import type { Equipment } from '@/models/Equipment'
import { ShopOrder } from '@/models/ShopOrder'
import type { ShopProduct } from '@/models/ShopProduct'
import type { Person } from '@/models/User'
import { WorkOrder, type JobStatus } from '@/models/WorkOrder'
import { useClubStore } from '@/store/club'

interface OrderInput {
  /** The buyer; an empty object until one is selected. */
  client: Partial<Person>
  quantity: number
  /** Only for stringing orders, like the fields below. */
  racquet: Partial<Equipment>
  /** 1: the buyer brings their own string. */
  clients_string: 0 | 1
  /** One of the club's strings. */
  string: Partial<ShopProduct>
}

interface Job {
  assignee: Person
  status: JobStatus
  note: string
}

/** The items of an order: the product, and for a stringing also the string, unless buyers bring their own. */
export function itemsOf(product: ShopProduct, { quantity, racquet, clients_string, string }: Omit<OrderInput, 'client'>) {
  if (product.special !== 'stringing') return [{ ...product, quantity, data: {} }]
  const service = { ...product, quantity, data: racquet, clients_string }
  return string.id && !clients_string ? [service, { ...string, quantity: 1, data: {} }] : [service]
}

/**
 * Saves a new order, then its job. If only the job fails, the next attempt saves only the job. `isOrderSaved`: the
 * order can't be changed any more.
 */
export function useNewOrder(next: string) {
  const club = useClubStore()
  const { user } = useRights()
  const { busy, save } = useSave()
  const input: OrderInput = shallowReactive({ client: {}, quantity: 1, racquet: {}, clients_string: 0, string: {} })
  const savedOrder = shallowRef<ShopOrder>()

  async function saveOrder(order: ShopOrder) {
    let newest: ShopOrder | undefined
    const isSaved = await save(async () => {
      newest = await order.save()
    }, {
      done: 'Uspješno ste izradili narudžbu',
      state: async () => {
        // Other staff members may also save an order for this buyer.
        const orders = await ShopOrder.include('creator').where('club', club.id).where('buyer', input.client.id!).all()
        newest = orders.find(({ creator }) => creator?.id === user.value?.id)
        return newest?.id
      },
    })
    if (isSaved) savedOrder.value = newest
  }

  async function send(product: ShopProduct, job: Job) {
    const { client, clients_string, racquet } = input
    if (!savedOrder.value) await saveOrder(new ShopOrder({ client, items: itemsOf(product, input), note: job.note }))
    const order = savedOrder.value
    if (!order) return
    const data = product.special === 'stringing' ? { clients_string, racquet } : { clients_string: 0, racquet: null }
    await save(() => new WorkOrder({ ...job, data }).for(order).save(), {
      done: 'Uspješno ste izradili radni nalog',
      state: async () => (await ShopOrder.include('work_orders').find(order.id)).work_orders?.length,
      next,
    })
  }

  return {
    input,
    hasBuyer: computed(() => input.client.id !== undefined),
    busy,
    send,
    isOrderSaved: computed(() => savedOrder.value !== undefined),
  }
}
