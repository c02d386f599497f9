import type { ShopOrder } from '@/models/ShopOrder'
import type { JobStatus, WorkOrder } from '@/models/WorkOrder'

export const jobStatuses: readonly JobStatus[] = ['pending', 'completed', 'cancelled']

/** The colour class of badges and page headers for a job's status; "": the default blue. */
export const jobColours: Record<string, string | undefined> = { pending: '', completed: 'green', cancelled: 'is-red' }

/** The job whose status is the status of the order. */
export const jobOf = (order: Pick<ShopOrder, 'work_orders'>): WorkOrder | undefined => order.work_orders?.[0]

const excerptLength = 120

/** The beginning of a product's description, for lists. */
export const excerpt = (text: string) => (text.length > excerptLength ? `${text.slice(0, excerptLength)}...` : text)
