import { reasonOf } from '@/app/http'
import { toast } from './toast'

/** Says why something was refused, in the back end's words where it gives a reason. */
export const sayWhy = (error: unknown) => toast.danger(reasonOf(error, 'Došlo je do greške. Pokušajte ponovno.'))
