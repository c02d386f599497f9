import { BaseModel } from './BaseModel'

/** A notification for the signed-in user. */
export class Notification extends BaseModel {
  static resource = 'notification'
  declare id: number
  /** The event, such as "App\Notifications\NewMessage". */
  declare type: string
  /** null: unread. */
  declare read_at: string | null
  declare data: {
    /** The user who caused the event. */
    user: { image: string | null; name: string }
    time: string
    message: string
    /** A path of the application, an external address, or empty. */
    link?: string | null
  }
}

/** Whether the user receives a type of notification. A POST with only the `key` toggles it. */
export class NotificationSetting extends BaseModel {
  static resource = 'notifications'
  declare key: string
  declare title: string
  declare value: boolean
}
