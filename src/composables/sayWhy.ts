import { reasonOf } from '@/app/http'
import { toast } from './toast'
import { mayReload } from './useDialog'

/** Says why something was refused, in the back end's words where it gives a reason, otherwise in these. */
export const whyOr = (otherwise: string) => (error: unknown) => void toast.danger(reasonOf(error, otherwise))
export const sayWhy = whyOr('Došlo je do greške. Pokušajte ponovno.')

/** A part of the application is missing, which comes when it is first needed: a new release has replaced it, and comes with the page. */
export function sayMissingCode() {
  if (navigator.onLine) toast.danger('ovajDioAplikacijeNijeUitanDodirniOvdjeZaPonovnoUit', null, async () => await mayReload() && location.reload())
  else toast.danger('nemaInternetskeVeze')
}
