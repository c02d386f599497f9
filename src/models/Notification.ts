import { BaseModel } from './BaseModel'

/** Something that happened and concerns the signed-in user. */
export class Notification extends BaseModel {
  static resource = 'notification'
  declare id: number
  /** What happened, such as "App\Notifications\NewMessage". */
  declare type: string
  /** null while it is unread. */
  declare read_at: string | null
  declare data: {
    /** Who caused it. */
    user: { image: string | null; name: string }
    time: string
    message: string
    /** A path of the application, an outside address, or empty. */
    link?: string | null
  }
}

/** A kind of notification, which the user receives or not. Posting its `key` alone turns it over. */
export class NotificationSetting extends BaseModel {
  static resource = 'notifications'
  declare key: string
  declare title: string
  declare value: boolean
}
