import { BaseModel } from './BaseModel'
import type { Equipment } from './Equipment'
import type { Person } from './User'

export type JobStatus = 'pending' | 'completed' | 'cancelled'

/** A job for a member of staff, on its own or for an order, under which it is then saved. */
export class WorkOrder extends BaseModel {
  static resource = 'work_order'
  declare id: number
  declare status: JobStatus
  declare note: string
  /** Of a stringing: whether the buyer brought the string, and the racquet. */
  declare data: { clients_string: 0 | 1; racquet: Partial<Equipment> | null } | null
  declare assignee?: Person | null
  declare assignee_id: number | null
  declare assigner?: Person | null
  declare assigner_id: number | null
  declare created_at: string
  declare completed_at: string | null
  /** The id of its order; 0 when it stands alone. */
  declare orderable_id: number
  declare orderable?: { id: number; total: number }
}
