import { failureStatus, isRefusal, reasonOf } from '@/app/http'
import { toast } from './toast'
import { confirmLeaving } from './unsavedInput'

/** Says why something was refused, in the back end's words where it gives a reason, otherwise in these. */
export const whyOr = (otherwise: string) => (error: unknown) => void toast.danger(reasonOf(error, otherwise))
export const sayWhy = whyOr('Došlo je do greške. Pokušajte ponovno.')

/** For what can be sent again without harm. */
export const sayNoAnswer = () => void toast.danger('nijeStigaoOdgovorPokuajtePonovnoNitaSeNeeSpremitiD')

/** For forms, in words that blame the input: only a refusal of the input may do that. */
const whyOrBlame = (blame: string) => (error: unknown) => {
  const status = failureStatus(error)
  if (status === undefined) sayNoAnswer()
  else if (status === 400 || status === 422) whyOr(blame)(error)
  else sayWhy(error)
}
export const sayWhyFields = whyOrBlame('Provjerite jesu li sva polja popunjena pa pokušajte ponovno')
export const sayWhyInput = whyOrBlame('Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno')

/** Why nobody was signed in; the back end's own words are for no user. */
export const sayWhySignIn = (error: unknown) =>
  isRefusal(error) ? toast.danger('Došlo je do greške. Provjerite pristupne podatke i pokušajte ponovno') : sayWhy(error)

/** A part of the application is missing, which comes when it is first needed: a new release has replaced it, and comes with the page. */
export function sayMissingCode() {
  if (navigator.onLine) toast.danger('ovajDioAplikacijeNijeUitanDodirniOvdjeZaPonovnoUit', null, async () => await confirmLeaving() && location.reload())
  else toast.danger('nemaInternetskeVeze')
}
