import { reasonOf } from '@/app/http'
import { toast } from './toast'

/** Says why something was refused, in the back end's words where it gives a reason. */
export const sayWhy = (error: unknown) => toast.danger(reasonOf(error, 'Došlo je do greške. Pokušajte ponovno.'))

/** A part of the application is missing: it comes when it is first needed. */
export const sayMissingCode = () => toast.danger(navigator.onLine ? 'Došlo je do greške, pokušajte ponovno' : 'nemaInternetskeVeze')
