import { BaseModel } from './BaseModel'
import type { Equipment } from './Equipment'
import type { Person } from './User'

export type JobStatus = 'pending' | 'completed' | 'cancelled'

/** A job for a member of staff. If it belongs to an order, its path is below that order. */
export class WorkOrder extends BaseModel {
  static resource = 'work_order'
  declare id: number
  declare status: JobStatus
  declare note: string
  /** Only for stringing. `clients_string` 1: the buyer brings the string. */
  declare data: { clients_string: 0 | 1; racquet: Partial<Equipment> | null } | null
  declare assignee?: Person | null
  declare assignee_id: number | null
  declare assigner?: Person | null
  declare assigner_id: number | null
  declare created_at: string
  declare completed_at: string | null
  /** The id of its order; 0: no order. */
  declare orderable_id: number
  declare orderable?: { id: number; total: number }
}
