import { failureStatus, isRefusal, reasonOf } from '@/app/http'
import { toast } from './toast'
import { confirmLeaving } from './unsavedInput'

/** Says why something was refused, in the back end's words where it gives a reason, otherwise in these. */
export const showErrorOr = (otherwise: string) => (error: unknown) => void toast.danger(reasonOf(error, otherwise))
export const showError = showErrorOr('Došlo je do greške. Pokušajte ponovno.')

/** For what can be sent again without harm. */
export const showNoResponse = () => void toast.danger('nijeStigaoOdgovorPokuajtePonovnoNitaSeNeeSpremitiD')

/** For forms, in words that blame the input: only a refusal of the input may do that. */
const errorBlamingInput = (blame: string) => (error: unknown) => {
  const status = failureStatus(error)
  if (status === undefined) showNoResponse()
  else if (status === 400 || status === 422) showErrorOr(blame)(error)
  else showError(error)
}
export const showFormError = errorBlamingInput('Provjerite jesu li sva polja popunjena pa pokušajte ponovno')
export const showInputError = errorBlamingInput('Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno')

/** Why nobody was signed in; the back end's own words are for no user. */
export const showSignInError = (error: unknown) =>
  isRefusal(error) ? toast.danger('Došlo je do greške. Provjerite pristupne podatke i pokušajte ponovno') : showError(error)

/** A part of the application is missing, which comes when it is first needed: a new release has replaced it, and comes with the page. */
export function showMissingCode() {
  if (navigator.onLine) toast.danger('ovajDioAplikacijeNijeUitanDodirniOvdjeZaPonovnoUit', null, async () => await confirmLeaving() && location.reload())
  else toast.danger('nemaInternetskeVeze')
}
