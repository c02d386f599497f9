import { failureStatus, isTemporary, reasonOf } from '@/app/http'
import { toast } from './toast'
import { confirmLeaving } from './unsavedInput'

/** Returns an error handler that shows the back end's reason, or this message key if there is none. */
export const showErrorOr = (otherwise: string) => (error: unknown) => void toast.danger(reasonOf(error, otherwise))
/** Shows the back end's reason, or a general message. */
export const showError = showErrorOr('Došlo je do greške. Pokušajte ponovno.')

/** Shows that no response has arrived, and asks the user to try again. Only for requests that can safely be sent twice. */
export const showNoResponse = () => void toast.danger('nijeStigaoOdgovorPokuajtePonovnoNitaSeNeeSpremitiD')

/** For forms. `checkInput` is the message key for refused input, if the back end gives no reason. */
const formErrorOr = (checkInput: string) => (error: unknown) => {
  const status = failureStatus(error)
  if (status === undefined) showNoResponse()
  else if (status === 400 || status === 422) showErrorOr(checkInput)(error)
  else showError(error)
}
export const showFormError = formErrorOr('Provjerite jesu li sva polja popunjena pa pokušajte ponovno')
export const showInputError = formErrorOr('Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno')

/** For a failed sign-in. The back end's reason isn't meant for users. */
export const showSignInError = (error: unknown) =>
  void toast.danger(isTemporary(failureStatus(error))
    ? 'Došlo je do greške. Pokušajte ponovno.'
    : 'Došlo je do greške. Provjerite pristupne podatke i pokušajte ponovno')

/** For code that can't be loaded, such as after a new release. A tap on the message reloads the page. */
export function showMissingCode() {
  async function reload() {
    if (await confirmLeaving()) location.reload()
  }
  if (navigator.onLine) toast.danger('ovajDioAplikacijeNijeUitanDodirniOvdjeZaPonovnoUit', null, reload)
  else toast.danger('nemaInternetskeVeze')
}
