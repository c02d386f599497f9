import type { ShopOrder } from '@/models/ShopOrder'
import type { JobStatus, WorkOrder } from '@/models/WorkOrder'

export const jobStatuses: readonly JobStatus[] = ['pending', 'completed', 'cancelled']

/** The class that colours marks and page heads by a job's status; none: the usual blue. */
export const jobColours: Record<string, string | undefined> = { pending: '', completed: 'green', cancelled: 'is-red' }

/** The job that tells how an order stands. */
export const jobOf = (order: Pick<ShopOrder, 'work_orders'>): WorkOrder | undefined => order.work_orders?.[0]

const excerptLength = 120

/** The beginning of a product's description, for where many stand together. */
export const excerpt = (text: string) => (text.length > excerptLength ? `${text.slice(0, excerptLength)}...` : text)
