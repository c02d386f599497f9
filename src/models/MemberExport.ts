import { http } from '@/app/http'
import { BaseModel } from './BaseModel'

interface Selection {
  club: number
  club_member_status: string
  membership: number | ''
  is_admin: boolean
  is_trainer: boolean
}

/** The club's users as an Excel workbook, with the same filters as the list of users. */
export class MemberExport extends BaseModel {
  static resource = 'member_export'

  static async file(selection: Selection): Promise<Blob> {
    const query = MemberExport.query().custom(MemberExport.resource, 'file')
    for (const [key, value] of Object.entries(selection)) query.where(key, value)
    return (await http.get<Blob>(query.url(), { responseType: 'blob' })).data
  }
}
