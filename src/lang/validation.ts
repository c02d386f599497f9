/*
 * Holds the texts that forms show when a field breaks a rule, by locale and then by rule. The
 * nested `Record` types make the table complete: a locale or rule without a text doesn't compile.
 * Placeholders in braces must survive translation unchanged, though each language may put them
 * elsewhere in the sentence: with the label "Password" and the length 8, the English `min` reads
 * "Password must have at least 8 characters". The Serbian and Macedonian texts are in Cyrillic.
 */
import type { LocaleCode } from '@/app/i18n'

/**
 * A name added here needs a text in all nine locales before the code compiles, and a text under a
 * name that isn't listed is rejected. Only `min` uses `{length}`. `amount` names no field and
 * shows a sample instead, written with the decimal sign of the language: 12.50 in English, 12,50
 * in the others.
 */
type Rule = 'amount' | 'required' | 'email' | 'min' | 'confirmed' | 'integer'

/** Messages of the form rules in use; `_field_` is the field's label. */
export const validationMessages: Record<LocaleCode, Record<Rule, string>> = {
  hr: {
    amount: 'Upišite iznos kao 12,50',
    required: 'Polje {_field_} je obavezno',
    email: '{_field_} mora biti važeća e-pošta',
    min: '{_field_} mora biti barem {length} znakova',
    confirmed: 'Potvrda {_field_} ne odgovara',
    integer: '{_field_} mora biti cijeli broj',
  },
  en: {
    amount: 'Type the amount as 12.50',
    required: '{_field_} is required',
    email: '{_field_} must be a valid e-mail address',
    min: '{_field_} must have at least {length} characters',
    confirmed: '{_field_} does not match',
    integer: '{_field_} must be a whole number',
  },
  sl: {
    amount: 'Vpišite znesek kot 12,50',
    required: 'Polje {_field_} je obvezno',
    email: '{_field_} mora biti veljaven e-poštni naslov',
    min: '{_field_} mora imeti vsaj {length} znakov',
    confirmed: '{_field_} se ne ujema',
    integer: '{_field_} mora biti celo število',
  },
  sr: {
    amount: 'Упишите износ као 12,50',
    required: 'Поље {_field_} је обавезно',
    email: '{_field_} мора бити исправна адреса е-поште',
    min: '{_field_} мора имати најмање {length} знакова',
    confirmed: '{_field_} се не поклапа',
    integer: '{_field_} мора бити цео број',
  },
  mk: {
    amount: 'Внесете го износот како 12,50',
    required: 'Полето {_field_} е задолжително',
    email: '{_field_} мора да биде важечка е-пошта',
    min: '{_field_} мора да има најмалку {length} знаци',
    confirmed: '{_field_} не се совпаѓа',
    integer: '{_field_} мора да биде цел број',
  },
  it: {
    amount: 'Scrivi l’importo come 12,50',
    required: 'Il campo {_field_} è obbligatorio',
    email: '{_field_} deve essere un indirizzo e-mail valido',
    min: '{_field_} deve avere almeno {length} caratteri',
    confirmed: '{_field_} non corrisponde',
    integer: '{_field_} deve essere un numero intero',
  },
  es: {
    amount: 'Escribe el importe como 12,50',
    required: 'El campo {_field_} es obligatorio',
    email: '{_field_} debe ser un correo electrónico válido',
    min: '{_field_} debe tener al menos {length} caracteres',
    confirmed: '{_field_} no coincide',
    integer: '{_field_} debe ser un número entero',
  },
  de: {
    amount: 'Betrag bitte als 12,50 eingeben',
    required: '{_field_} ist ein Pflichtfeld',
    email: '{_field_} muss eine gültige E-Mail-Adresse sein',
    min: '{_field_} muss mindestens {length} Zeichen lang sein',
    confirmed: '{_field_} stimmt nicht überein',
    integer: '{_field_} muss eine ganze Zahl sein',
  },
  fr: {
    amount: 'Saisissez le montant sous la forme 12,50',
    required: 'Le champ {_field_} est obligatoire',
    email: '{_field_} doit être une adresse e-mail valide',
    min: '{_field_} doit contenir au moins {length} caractères',
    confirmed: '{_field_} ne correspond pas',
    integer: '{_field_} doit être un nombre entier',
  },
}
